namespace Engine;

/// <summary>Events that are loaded and unloaded together, with their clips.</summary>
public sealed class SoundBank : DataAsset
{
    public List<SoundEvent> events = [];
}

/// <summary>What is heard when the game says that something has happened.</summary>
[Stored]
public sealed class SoundEvent
{
    public string name = "";

    /// <summary>Several take turns.</summary>
    public List<AudioClip?> clips = [];

    /// <summary>With a group, it holds only while the emitter's switch or else the state of that name has this value. The first that holds is heard.</summary>
    public string group = "", value = "";

    public bool loop;
    public float volume = 1;

    /// <summary>Up to this distance it has its full volume. With 0 it comes from nowhere.</summary>
    public float reach;

    /// <summary>A parameter of the game, and the factor for the volume at each of its values.</summary>
    public string parameter = "";
    public Curve volumeByParameter = new();

    int _turn;

    internal AudioClip? NextClip() => clips.Count == 0 ? null : clips[_turn++ % clips.Count];
}
