namespace Interpreter;

/// <summary>A host object that stands for a script object. Script code gets to see the script object instead.</summary>
public interface IScriptBacked
{
    IScriptObject ILInstance { get; }
}
