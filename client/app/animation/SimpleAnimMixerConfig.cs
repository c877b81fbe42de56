using Engine;

namespace Q7B3.Animation;

/// <summary>The clips of a character, by the names under which the game logic plays them.</summary>
public class SimpleAnimMixerConfig : Component
{
    public List<SimpleAnimKVConfig> animationConfigs = [];
}

[Stored]
public class SimpleAnimKVConfig
{
    public string animKey = "";
    [Stored] AnimationClip? m_Clip;

    /// <summary>The game logic loads it.</summary>
    public string clipPath = "";
    public Vector2 animTransitionTime = new(0.1f, 0.9f);

    public AnimationClip? GetClip() => m_Clip;

    public void SetClip(AnimationClip? clip) => m_Clip = clip;

    public void ReleaseClip() => m_Clip = null;
}
