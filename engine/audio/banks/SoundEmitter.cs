namespace Engine;

/// <summary>An object that events are posted on, with its own switches and parameters. Its sounds end when it is switched off.</summary>
public sealed class SoundEmitter : Component
{
    internal readonly Dictionary<uint, uint> Switches = [];
    internal readonly Dictionary<uint, float> Parameters = [];
    internal readonly Stack<AudioSource> Idle = [];

    internal static SoundEmitter Of(SceneObject owner) => owner.GetOrAdd<SoundEmitter>();

    internal AudioSource TakeSource()
    {
        if (Idle.TryPop(out AudioSource? source)) return source;

        source = Owner.AddComponent<AudioSource>();
        source.Bus = new AudioBus();    // so that it can pause alone
        return source;
    }
}

/// <summary>Where sounds with a place are heard from.</summary>
public sealed class SoundListener : Component
{
    public void MakeDefault() => AudioOutput.Listener = Transform;
}
