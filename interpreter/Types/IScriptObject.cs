namespace Interpreter;

/// <summary>
/// An object of a module class. Every module class implements this, so host generics can treat all of them alike:
/// a callback signature or a converter for <see cref="IScriptObject"/> holds for each module class in its place.
/// </summary>
public interface IScriptObject
{
    ScriptType Type => ScriptType.Of(this);

    /// <summary>The adaptor's object that stands for this one in host code, or null if it has none.</summary>
    object? HostInstance
    {
        get => HostLink.Get(this);
        set => HostLink.Set(this, value);
    }
}
