namespace Engine;

/// <summary>A clip on its way on one object. What the clip names and the object lacks is left out.</summary>
sealed class ClipRun
{
    readonly List<MovedField> _fields = [];
    readonly List<(Transform Bone, BoneTrack Track)> _bones = [];
    readonly int _startedIn = Clock.Frame;

    /// <summary>One that the frames move on by themselves. Shows the clip's beginning at once.</summary>
    internal static ClipRun Start(Component player, AnimationClip clip)
    {
        var run = new ClipRun(player, clip);
        run.Show();
        MotionFrame.Add(run);
        return run;
    }

    /// <summary>One whose owner keeps the time.</summary>
    internal ClipRun(Component player, AnimationClip clip)
    {
        (Player, Clip, Length) = (player, clip, clip.Length);
        foreach (AnimationClip.MovedNumber number in clip.Numbers)
        {
            if (player.Transform.Find(number.Path)?.Owner.GetComponent(number.Component) is { } target) FieldOf(target, number.Field).Numbers.Add((number.Field.Part, number.Curve));
        }

        foreach (BoneTrack track in clip.Bones)
        {
            if (player.Transform.FindBelow(track.Bone) is { } bone) _bones.Add((bone, track));
        }
    }

    MovedField FieldOf(Component target, ClipField field)
    {
        MovedField? known = _fields.Find(f => f.Target == target && f.Property == field.Property);
        if (known == null) _fields.Add(known = MovedField.Of(target, field.Property));
        return known;
    }

    internal Component Player { get; }
    internal AnimationClip Clip { get; }
    internal float Length { get; }

    /// <summary>Seconds from the beginning, which go on beyond the end.</summary>
    internal double Time { get; set; }

    /// <summary>1 is the end of the clip.</summary>
    internal float Progress => Length > 0 ? (float)(Time / Length) : 1;

    bool Loops => Clip.Loop && Length > 0;

    internal bool HasEnded => !Loops && Time >= Length;

    /// <summary>The place in the clip.</summary>
    internal float Moment => MomentOf(Time);

    internal float MomentOf(double time) => (float)(Loops ? time % Length : Math.Min(time, Length));

    internal int RoundOf(double time) => Loops ? (int)(time / Length) : 0;

    internal bool Playing { get; private set; } = true;

    internal void Stop() => Playing = false;

    internal void Advance()
    {
        // The time of this frame passed before the clip began.
        if (!Playing || !Player.ActiveAndEnabled || _startedIn == Clock.Frame) return;

        double before = Time;
        Time += Clock.Delta;
        Playing = !HasEnded;
        Show();
        CallEventsSince(before);
    }

    /// <summary>Without events.</summary>
    internal void ShowAt(float time)
    {
        Time = time;
        Show();
    }

    /// <param name="share">How far bones go from where they are to where the clip has them. Numbers follow the larger share.</param>
    internal void Show(float share = 1)
    {
        float moment = Moment;
        foreach (MovedField field in _fields)
            if (share >= 0.5f && field.Target != null) field.Set(moment);
        foreach ((Transform bone, BoneTrack track) in _bones)
            if (bone != null) track.Show(bone, moment, share);
    }

    /// <summary>A frame that is longer than a loop calls each event once on either side of the loop's end.</summary>
    internal void CallEventsSince(double before)
    {
        if (Clip.Events.Count == 0 || (!Loops && before >= Length && before > 0)) return;

        bool again = RoundOf(Time) > RoundOf(before);
        float now = Moment;
        CallEvents(MomentOf(before), again || HasEnded ? float.PositiveInfinity : now);
        if (again) CallEvents(0, now);
    }

    void CallEvents(float from, float to)
    {
        foreach (AnimationClip.Event call in Clip.Events)
            if (call.Time >= from && call.Time < to) Mailbox.Call(Player.Owner, call.Method, call.Told);
    }

    /// <summary>Takes the way of that bone out of the pose just shown, and tells what it has gone since then, in its parent's space.</summary>
    internal Vector3 TakeTravel(string name, double before)
    {
        foreach ((Transform bone, BoneTrack track) in _bones)
        {
            if (track.Bone != name || track.Positions.Length == 0 || bone == null) continue;

            bone.LocalPosition = track.Positions[0];
            Vector3 round = track.Positions[^1] - track.Positions[0];
            return track.PositionAt(Moment) - track.PositionAt(MomentOf(before)) + round * (RoundOf(Time) - RoundOf(before));
        }
        return Vector3.zero;
    }
}
