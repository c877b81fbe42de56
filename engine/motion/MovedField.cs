using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A property of one component while a clip moves numbers in it.</summary>
abstract class MovedField(Component target, PropertyInfo property)
{
    internal Component Target { get; } = target;
    internal PropertyInfo Property { get; } = property;
    internal List<(int Part, Curve Curve)> Numbers { get; } = [];

    internal static MovedField Of(Component target, PropertyInfo property) =>
        (MovedField)Activator.CreateInstance(typeof(MovedField<>).MakeGenericType(property.PropertyType), target, property)!;

    internal abstract void Set(float time);
}

sealed class MovedField<T>(Component target, PropertyInfo property) : MovedField(target, property) where T : struct
{
    readonly Func<T> _read = property.GetMethod!.CreateDelegate<Func<T>>(target);
    readonly Action<T> _write = property.SetMethod!.CreateDelegate<Action<T>>(target);
    readonly T? _start = property.Name == nameof(Transform.LocalEulerAngles) ? (T)property.GetValue(target)! : null;

    internal override void Set(float time)
    {
        // Angles read back may be others for the same rotation, to which a single new one does not fit.
        T value = _start ?? _read();
        Span<float> numbers = MemoryMarshal.Cast<T, float>(new Span<T>(ref value));
        foreach ((int part, Curve curve) in Numbers) numbers[part] = curve.Evaluate(time);
        _write(value);
    }
}
