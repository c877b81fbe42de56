namespace Engine;

/// <summary>When a stroke meets what it strikes, in seconds, and where, counted from the object that plays.</summary>
public readonly record struct ClipContact(float Time, Vector3 Point);

/// <summary>Curves for numbers of an object, its components and what is below it, tracks for its bones, and methods to call on the way.</summary>
public sealed class AnimationClip : EngineObject
{
    internal sealed record MovedNumber(string Path, Type Component, ClipField Field, Curve Curve);
    internal readonly record struct Event(float Time, string Method, object[] Told);

    internal List<MovedNumber> Numbers { get; private init; } = [];
    internal List<Event> Events { get; private init; } = [];

    /// <summary>Bones are found by name, anywhere below the object that plays.</summary>
    public List<BoneTrack> Bones { get; private init; } = [];

    public ClipContact? Contact { get; set; }

    /// <summary>In seconds, up to the last key or event.</summary>
    public float Length =>
        Numbers.Select(static n => n.Curve[^1].Time).Concat(Bones.Select(static b => b.Times[^1])).Concat(Events.Select(static e => e.Time)).Append(0).Max();

    public bool Loop { get; set; }

    /// <summary>The path leads down from the object that plays. The field is one that a template knows: color.a, at.x.</summary>
    public void SetCurve(string path, Type component, string field, Curve curve)
    {
        ClipField number = ClipField.Find(component, field) ?? throw new ArgumentException($"{component.Name} has no number {field} to move", nameof(field));
        if (curve.Count == 0) throw new ArgumentException($"The curve for {field} has no keys", nameof(curve));

        Numbers.RemoveAll(n => n.Path == path && n.Component == component && n.Field == number);
        Numbers.Add(new MovedNumber(path, component, number, curve));
    }

    /// <summary>Calls the method, by name, on each component that has it on the object that plays. With a text it has to take one.</summary>
    public void AddEvent(float time, string method, string? text = null) => Events.Add(new Event(time, method, text == null ? [] : [text]));

    internal override EngineObject CopyAsset() =>
        new AnimationClip { Name = Name, Loop = Loop, Numbers = [.. Numbers.Select(n => n with { Curve = n.Curve.Copy() })], Events = [.. Events], Bones = [.. Bones], Contact = Contact };
}
