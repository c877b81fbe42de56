using GameTool;

namespace ResourceTool.Particle;

// For whoever builds the tool scene.

public static class DynamicCheck
{
    public static void BeginCheck() => EngineAssetUtils.Play();
}

/// <summary>The objects directly below it are effects that one entry of the configuration judges.</summary>
public class RuntimeParticleGroupInfo : Component
{
    public int ConfigIndex;
}

public class ParticleAssetInfo(SceneObject assetObject, string path)
{
    public SceneObject AssetObject = assetObject;
    public string AssetPath = path;
}

public class ParticleCheckerReport
{
    public CheckReport? StaticCheckReport, DynamicCheckReport;
}
