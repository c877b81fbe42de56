/*
 * Pairs an asset, or a scene load, with the path given for it.
 */
namespace GameTool;

public class EngineAssetsInfo<T>(T assetsObject, string path)
{
    public T AssetsObject = assetsObject;
    public string AssetsPath = path;
}

public class SceneAssetsInfo(SceneLoad scene, string path)
{
    public SceneLoad SceneObject = scene;
    public string ScenePath = path;
}
