/*
 * Turns posted event ids into sounds on the sources of an emitter. Load flattens banks into one
 * list, in which Post takes the first entry whose id and condition fit, and it notes the started
 * sound in _sounds. OnFrame then keeps volumes up to date, and once a source has ended it gives
 * that back to its emitter and calls the callback. Execute and Unload only change or stop sources
 * and leave this clearing up to OnFrame, while StopAll clears up itself, without callbacks.
 */
namespace Engine;

public enum SoundAction { Stop, Pause, Resume, Break, ReleaseEnvelope }
public enum SoundNotice { EndOfEvent = 1 }

public sealed record SoundEventInfo(uint PlayingId, uint EventId);

/// <summary>
/// OnFrame passes null as the cookie and a SoundEventInfo as the info.
/// </summary>
public delegate void SoundCallback(object? cookie, SoundNotice type, object? info);

/// <summary>Plays the events of the banks that it has been given. Events, groups, values and parameters go by <see cref="IdOf"/> their names.</summary>
public sealed class SoundEngine : Component
{
    const float ReleaseSeconds = 0.25f;

    /// <summary>Those that are there from the start.</summary>
    [Stored] List<SoundBank?> banks = [];

    /// <summary>The same in any case of letters.</summary>
    public static uint IdOf(string name)
    {
        uint id = 2166136261;
        // The invariant lower case makes "Door" and "door" equal under any system language.
        // Constants and order of steps shape each id, so changing them changes the ids.
        foreach (char letter in name) id = (id * 16777619) ^ char.ToLowerInvariant(letter);
        return id;
    }

    // Banks

    readonly List<(uint Id, SoundEvent Event, SoundBank Bank)> _events = [];

    protected internal override void OnCreated()
    {
        foreach (SoundBank? bank in banks)
            if (bank != null) Load(bank);
    }

    /// <summary>
    /// The order of loading counts, since Post takes the first entry that holds. Ids are worked out
    /// here, so a later change of name goes unnoticed.
    /// </summary>
    public void Load(SoundBank bank) => _events.AddRange(bank.events.Select(e => (IdOf(e.name), e, bank)));

    /// <summary>Its sounds end.</summary>
    public void Unload(SoundBank bank)
    {
        _events.RemoveAll(known => ReferenceEquals(known.Bank, bank));
        // The sounds stay listed; the next OnFrame finds them silent, frees them and tells of
        // their end.
        foreach (Sound sound in _sounds)
            if (bank.events.Contains(sound.Event)) sound.Source.Stop();
    }

    // What shapes the sounds

    readonly Dictionary<uint, uint> _states = [];
    readonly Dictionary<uint, float> _parameters = [];

    public void SetState(uint group, uint value) => _states[group] = value;

    public static void SetSwitch(uint group, uint value, SceneObject on) => SoundEmitter.Of(on).Switches[group] = value;

    /// <summary>Without an object, for all that have no value of their own.</summary>
    public void SetParameter(uint parameter, float value, SceneObject? on) => (on != null ? SoundEmitter.Of(on).Parameters : _parameters)[parameter] = value;

    bool Holds(SoundEvent choice, SoundEmitter emitter)
    {
        uint group = IdOf(choice.group);
        // A switch on the emitter hides the state even if it does not match: with switch "grass"
        // and state "stone", a choice for "stone" fails. If neither is set, it fails too.
        return choice.group == "" || ((emitter.Switches.TryGetValue(group, out uint value) || _states.TryGetValue(group, out value)) && value == IdOf(choice.value));
    }

    float VolumeOf(SoundEvent sound, SoundEmitter emitter)
    {
        uint parameter = IdOf(sound.parameter);
        // The emitter's own value goes before the common one. With neither, the curve is left out
        // and the plain volume holds.
        bool isSet = emitter.Parameters.TryGetValue(parameter, out float value) || _parameters.TryGetValue(parameter, out value);
        return sound.volume * (isSet ? sound.volumeByParameter.Evaluate(value) : 1);
    }

    // Sounds

    sealed record Sound(uint PlayingId, uint EventId, SoundEvent Event, SoundEmitter Emitter, AudioSource Source, SoundCallback? Ended)
    {
        public bool IsReleased;
        /// <summary>
        /// The fade's factor, from 1 down to 0; OnFrame lowers it once the sound is released.
        /// </summary>
        public float Level = 1;
    }

    readonly List<Sound> _sounds = [];
    /// <summary>
    /// Raised before use, so the first sound gets 1 and 0 stays free for "nothing".
    /// </summary>
    uint _lastId;

    /// <summary>The answer names this sound until it ends; it is 0 if nothing plays.</summary>
    public uint Post(uint eventId, SceneObject on, SoundCallback? ended = null)
    {
        if (on == null || !on.ActiveInScene) return 0;

        var emitter = SoundEmitter.Of(on);
        foreach ((uint id, SoundEvent choice, _) in _events)
        {
            if (id != eventId || !Holds(choice, emitter)) continue;

            // A reused source still has the settings of its last sound, so all that may differ is
            // set anew, the pause included. This happens before Play, which takes the clip as it
            // is then.
            AudioSource source = emitter.TakeSource();
            (source.Clip, source.Loop, source.Volume, source.Bus!.Paused) = (choice.NextClip(), choice.loop, VolumeOf(choice, emitter), false);
            (source.Spatial, source.Reach) = choice.reach > 0 ? (1, choice.reach) : (0, 1);
            source.Play();
            // Noted even if Play started nothing, for instance without a clip; the next OnFrame
            // then ends it like any other.
            _sounds.Add(new Sound(++_lastId, id, choice, emitter, source, ended));
            return _lastId;
        }
        return 0;
    }

    /// <summary>On all sounds of the event. A break lets a loop play to its end, a release fades out.</summary>
    public void Execute(uint eventId, SoundAction action)
    {
        foreach (Sound sound in _sounds)
        {
            if (sound.EventId != eventId) continue;

            switch (action)
            {
                case SoundAction.Stop: sound.Source.Stop(); break;
                // Each source has a bus of its own, so only this sound halts. A paused one still
                // counts as playing and is not cleared away.
                case SoundAction.Pause or SoundAction.Resume: sound.Source.Bus!.Paused = action == SoundAction.Pause; break;
                case SoundAction.Break: sound.Source.Loop = false; break;
                case SoundAction.ReleaseEnvelope: sound.IsReleased = true; break;
            }
        }
    }

    /// <summary>Nobody is told of their end.</summary>
    public void StopAll()
    {
        foreach (Sound sound in _sounds) Free(sound);
        _sounds.Clear();
    }

    /// <summary>
    /// Call it once per sound and take the sound off the list as well; a source pushed twice would
    /// be shared by two later posts.
    /// </summary>
    static void Free(Sound sound)
    {
        sound.Source.Stop();
        sound.Emitter.Idle.Push(sound.Source);
    }

    protected internal override void OnFrame()
    {
        // Counted by index because a callback may post, which adds to the list and would break a
        // foreach.
        for (int i = 0; i < _sounds.Count; i++)
        {
            Sound sound = _sounds[i];
            // A frame of 0.05 seconds takes off 0.05 / 0.25 = 0.2, so five such frames reach
            // silence.
            if (sound.IsReleased) sound.Level = Math.Max(0, sound.Level - Clock.RealDelta / ReleaseSeconds);
            sound.Source.Volume = VolumeOf(sound.Event, sound.Emitter) * sound.Level;
            if (sound.Source.Playing && sound.Level > 0) continue;

            // Taken out before the callback runs, which thus sees a list without this sound and
            // may reuse its source. Stepping back keeps the next one from being skipped.
            _sounds.RemoveAt(i--);
            Free(sound);
            sound.Ended?.Invoke(null, SoundNotice.EndOfEvent, new SoundEventInfo(sound.PlayingId, sound.EventId));
        }
    }
}
