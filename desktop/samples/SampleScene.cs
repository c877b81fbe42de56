using Engine;
using Q7B3.Res;

namespace Desktop.Samples;

/// <summary>Opens a scene for people and for CI. A class here with the scene's name, if there is one, fills it with life.</summary>
static class SampleScene
{
    internal static void Open(string name)
    {
        Type? code = typeof(SampleScene).Assembly.GetType($"{typeof(SampleScene).Namespace}.{name}");
        if (code != null) Scene.Loaded += _ => new SceneObject(name).AddComponent(code);
        if (ResManager.Instance.LoadAB("Scene/" + name, isStatic: false).ab == null) Launch.Fail($"There is no sample scene {name}");
        else ResManager.Instance.sceneLoader.LoadScene(name);
    }
}
