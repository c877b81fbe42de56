/*
 * Counts the particles of one effect and passes the counts on each frame. RuntimeParticleProfiler
 * adds the sampler and gives it the callback and the limits through Init. OnStarted collects the
 * particle systems once, so systems added later are not counted; OnFrame sums them and invokes the
 * callback with the owner's name.
 */
using GameTool;

namespace ResourceTool.Particle;

/// <summary>The counts of one frame.</summary>
public class RuntimeParticleSampleInfo
{
    public int CurrentParticleCount, CurrentTransparentParticleCount;
}

public class ParticleSystemInfo(ParticleSystem particleInfo)
{
    public readonly ParticleSystem ParticleInfo = particleInfo;
    /// <summary>
    /// Decided once, for the owner, so a system's particles count as transparent all together or
    /// not at all.
    /// </summary>
    public readonly bool IsTransparent = EngineAssetUtils.IsObjectIncludeTransparentMaterial(particleInfo.Owner);
}

/// <summary>Counts the particles of one effect, each frame.</summary>
public class RuntimeParticleSampler : Component
{
    readonly RuntimeParticleSampleInfo m_SampleInfo = new();
    List<ParticleSystemInfo> m_AllParticleSystem = [];
    Action<string, RuntimeParticleSampleInfo, DynamicCheckConfig>? m_SampleHandler;
    DynamicCheckConfig m_Config = null!;

    /// <param name="callback">Gets the effect's name, and the same sample object each time.</param>
    public void Init(Action<string, RuntimeParticleSampleInfo, DynamicCheckConfig> callback, DynamicCheckConfig config) => (m_SampleHandler, m_Config) = (callback, config);

    protected override void OnStarted() => m_AllParticleSystem = Owner.FindAllBelow<ParticleSystem>().ConvertAll(system => new ParticleSystemInfo(system));

    protected override void OnFrame()
    {
        // An effect without particle systems sends nothing, and so gets no entry in the profiler's
        // report.
        if (m_AllParticleSystem.Count == 0) return;

        m_SampleInfo.CurrentParticleCount = m_AllParticleSystem.Sum(system => system.ParticleInfo.Count);
        // An opaque system with 30 particles and a transparent one with 20 give 50 above and 20
        // here.
        m_SampleInfo.CurrentTransparentParticleCount = m_AllParticleSystem.Sum(system => system.IsTransparent ? system.ParticleInfo.Count : 0);
        m_SampleHandler?.Invoke(Owner.Name, m_SampleInfo, m_Config);
    }
}
