using System.Diagnostics.CodeAnalysis;

namespace Engine;

public abstract class EngineObject
{
    public string Name { get; set; } = default!;
    // a component has its object's name; as text: "name (Kind)"
    public int Id { get; } = default!;
    public static bool IsAlive([NotNullWhen(true)] object? o) => throw new NotImplementedException();
    public static void Destroy(EngineObject? o) => throw new NotImplementedException();
    public static void DestroyNow(EngineObject? o) => throw new NotImplementedException();
    // object, component or asset; keeps its local place
    public static T Copy<T>(T original, Transform? parent = null) where T : EngineObject => throw new NotImplementedException();
    public static bool operator ==(EngineObject? a, EngineObject? b) => throw new NotImplementedException();
    public static bool operator !=(EngineObject? a, EngineObject? b) => throw new NotImplementedException();
    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => throw new NotImplementedException();
}
