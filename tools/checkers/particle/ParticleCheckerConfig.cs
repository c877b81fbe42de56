/*
 * Describes the particle checker's configuration: a list of entries, each joining limits for the
 * static check, limits for the running effects and settings for the starter.
 * RuntimeParticleProfiler picks an entry by its index and uses just its m_DynamicCheckConfigInfo.
 */
using GameTool;

namespace ResourceTool.Particle;

public class ParticleCheckerConfig : XmlConfigBase
{
    /// <summary>A group of effects names its entry by its place here.</summary>
    public List<ParticleCheckerElementConfig> ConfigElementList = [];
}

public class ParticleCheckerElementConfig
{
    public string? Name;
    public StaticCheckConfig m_StaticCheckConfigInfo = new();
    public DynamicCheckConfig m_DynamicCheckConfigInfo = new();
    public ParticleCheckerGlobalConfig m_GlobalConfig = new();
}

/// <summary>For the starter.</summary>
public class ParticleCheckerGlobalConfig
{
    public bool m_bIsEnableStaticCheck = true;
    public bool m_bIsEnableDynamicCheck = true;
    public List<string> m_ParticleFilePathList = [];
}

/// <summary>
/// Not the class of the same name in ResourceTool.Dynamic, which is that checker's whole
/// configuration.
/// </summary>
public class DynamicCheckConfig
{
    /// <summary>
    /// On by default: 200 particles pass, 201 fail.
    /// </summary>
    public SettingData<int> m_MaxParticleCount = new(true, 200);
    public SettingData<int> m_MaxTransparentParticleCount = new(false, 100);

    /// <summary>Per cent.</summary>
    public SettingData<int> m_MaxTransparentParticleRate = new(false, 70);
}
