namespace Engine;

/// <summary>A clip on its way on one object. What the clip names and the object lacks is left out.</summary>
sealed class ClipRun
{
    readonly AnimationClip _clip;
    readonly float _length;
    readonly List<MovedField> _fields = [];
    readonly List<(Transform Bone, BoneTrack Track)> _bones = [];
    readonly int _startedIn = Clock.Frame;
    float _time;

    /// <summary>Shows the clip's beginning at once.</summary>
    internal ClipRun(Component player, AnimationClip clip)
    {
        (Player, _clip, _length) = (player, clip, clip.Length);
        foreach (AnimationClip.MovedNumber number in clip.Numbers)
        {
            Transform? at = player.Transform.Find(number.Path);
            Component? target = at == null ? null : at.Owner.GetComponent(number.Component);
            if (target != null) FieldOf(target, number.Field).Numbers.Add((number.Field.Part, number.Curve));
        }

        foreach (BoneTrack track in clip.Bones)
        {
            Transform? bone = player.Transform.FindBelow(track.Bone);
            if (bone != null) _bones.Add((bone, track));
        }

        Show();
        MotionFrame.Add(this);
    }

    MovedField FieldOf(Component target, ClipField field)
    {
        MovedField? known = _fields.Find(f => f.Target == target && f.Property == field.Property);
        if (known == null) _fields.Add(known = MovedField.Of(target, field.Property));
        return known;
    }

    internal Component Player { get; }

    internal bool Playing { get; private set; } = true;

    internal void Stop() => Playing = false;

    internal void Advance()
    {
        // The time of this frame passed before the clip began.
        if (Player.ActiveAndEnabled && _startedIn != Clock.Frame) Advance(Clock.Delta);
    }

    /// <summary>Shows this moment and stays there, without events.</summary>
    internal void Hold(float time)
    {
        (_time, Playing) = (_clip.Loop && _length > 0 ? time % _length : Math.Min(time, _length), false);
        Show();
    }

    internal void Advance(float seconds)
    {
        if (!Playing) return;

        float before = _time;
        _time += seconds;
        bool atEnd = _time >= _length;
        bool again = atEnd && _clip.Loop && _length > 0;
        if (again) _time %= _length;
        else if (atEnd) (_time, Playing) = (_length, false);

        Show();
        CallEvents(before, atEnd ? float.PositiveInfinity : _time);
        if (again) CallEvents(0, _time);
    }

    /// <summary>For a timeline, which keeps the time itself.</summary>
    internal void ShowAt(float time)
    {
        _time = _clip.Loop && _length > 0 ? time % _length : time;
        Show();
    }

    void Show()
    {
        foreach (MovedField field in _fields)
            if (field.Target != null) field.Set(_time);
        foreach ((Transform bone, BoneTrack track) in _bones)
            if (bone != null) track.Show(bone, _time);
    }

    void CallEvents(float from, float to)
    {
        foreach (AnimationClip.Event call in _clip.Events)
            if (call.Time >= from && call.Time < to) Mailbox.Call(Player.Owner, call.Method, call.Told);
    }
}
