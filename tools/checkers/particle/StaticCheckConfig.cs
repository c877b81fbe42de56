/*
 * Holds the limits and switches for the effects' static check, as one part of a
 * ParticleCheckerElementConfig entry. Nothing is judged here: the class carries what the
 * configuration says, with defaults for what it leaves out.
 */
using GameTool;

namespace ResourceTool.Particle;

/// <summary>
/// Members are numbered by their place, so Off is 0 and the default value; inserting one in the
/// middle shifts the rest.
/// </summary>
public enum LightProbeUsage { Off, BlendProbes, UseVolume, Custom }

public enum ReflectionProbeUsage { Off, BlendProbes, BlendProbesAndSky, Simple }

/// <summary>The limits for the effects' files, which another tool checks. They share the configuration.</summary>
public class StaticCheckConfig
{
    public bool m_IsEnableNameCheck;
    public bool m_IsCheckReferenceMissing;
    public SettingData<int> m_SingleRendererMaxTransparentMaterialCount = new();
    public SettingData<int> m_SingleRenderMaxMaterialCount = new();
    public SettingData<int> m_TotalMaxTransparentMaterialCount = new();
    public SettingData<int> m_TotalMaxMaterialCount = new();
    public SettingData<int> m_TotalMaxTransparentMaterialTypeCount = new();
    public SettingData<int> m_TotalMaxMaterialTypeCount = new();
    public List<string> m_ShaderBlackList = [];
    public SettingData<int> SingleRenderMaxTextureCount = new();
    public SettingData<int> SingleRenderMaxTextureTotalResolutionCount = new();
    public SettingData<int> MaxTextureTotalResolutionCount = new();
    /// <summary>
    /// One of three limits here that start switched on, with MaxTextureTypeCount and MaxTrisCount.
    /// No number is given, so the configuration has to supply it.
    /// </summary>
    public SettingData<int> MaxTextureResolutionCount = new(isEnable: true);
    public SettingData<int> MaxTextureTypeCount = new(isEnable: true);
    public SettingData<int> SingleRenderMaxTrisCount = new();
    public SettingData<int> MaxTrisCount = new(isEnable: true);
    public SettingData<int> MaxTrisCountOfDependencyMeshFBX = new();
    public SettingData<int> MaxVertexCountOfDependencyMeshFBX = new();
    public SettingData<bool> ParticleSystemCollision = new();
    public SettingData<LightProbeUsage> ParticleSystemLightProbes = new();
    public SettingData<ReflectionProbeUsage> ParticleSystemReflectionProbes = new();
}
