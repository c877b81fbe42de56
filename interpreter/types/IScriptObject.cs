namespace Interpreter;

/// <summary>
/// An object of a module class. Every module class implements this, so host generics can treat all of them alike:
/// a callback signature or a converter for <see cref="IScriptObject"/> holds for each module class in its place.
/// </summary>
public interface IScriptObject
{
    ScriptType Type => ScriptType.Of(this);

    /// <summary>The adaptor's object that stands for this one in host code, or null if it has none.</summary>
    object? HostInstance => HostLink.Get(this);
}

/// <summary>
/// An object whose host base is an object of its own, made by an adaptor. What this one has inherited from the host is an
/// empty shell, so host code must never get hold of it.
/// </summary>
interface ISplitObject : IScriptObject;

/// <summary>What <see cref="ShellWriter"/> puts between a split class and its host base.</summary>
interface IShell
{
    ref HostLink? Link { get; }
}
