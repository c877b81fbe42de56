namespace Engine;

/// <summary>Curves for numbers of an object, its components and what is below it, and methods to call on the way.</summary>
public sealed class AnimationClip : EngineObject
{
    internal sealed record MovedNumber(string Path, Type Component, ClipField Field, Curve Curve);
    internal readonly record struct Event(float Time, string Method, object[] Told);

    internal List<MovedNumber> Numbers { get; private init; } = [];
    internal List<Event> Events { get; private init; } = [];

    /// <summary>In seconds, up to the last key or event.</summary>
    public float Length => Math.Max(
        Numbers.Count == 0 ? 0 : Numbers.Max(static n => n.Curve[^1].Time),
        Events.Count == 0 ? 0 : Events.Max(static e => e.Time));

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
        new AnimationClip { Name = Name, Loop = Loop, Numbers = [.. Numbers.Select(n => n with { Curve = n.Curve.Copy() })], Events = [.. Events] };
}
