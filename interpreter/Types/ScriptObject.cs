namespace Interpreter;

/// <summary>An object of a script class. Host generics see every script class as this type.</summary>
public abstract class ScriptObject
{
    public ScriptType Type => throw new NotImplementedException();

    /// <summary>The adaptor's object that stands for this one in host code, or null if no host type is involved.</summary>
    public object? HostInstance { get; set; }
}
