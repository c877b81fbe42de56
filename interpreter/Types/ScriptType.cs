namespace Interpreter;

/// <summary>A type of the module. Generic types have a record for each set of arguments.</summary>
public sealed class ScriptType : TypeRecord
{
    /// <summary>The script class it extends, or null.</summary>
    public ScriptType? BaseType => throw new NotImplementedException();

    /// <summary>The first host class up the line that is not object, or null.</summary>
    public Type? FirstHostBase => throw new NotImplementedException();

    /// <summary>The first host interface that the class or a script base of it names, or null.</summary>
    public Type? FirstHostInterface => throw new NotImplementedException();

    /// <summary>
    /// The method of this name and number of parameters: own ones in the order of declaration, then those of script bases.
    /// The search ends at the host base. Constructors are named ".ctor".
    /// </summary>
    public ScriptMethod? GetMethod(string name, int parameterCount) => throw new NotImplementedException();

    /// <summary>The script method that answers a virtual host method such as <c>object.ToString</c>, or null.</summary>
    public ScriptMethod? GetOverride(System.Reflection.MethodInfo hostMethod) => throw new NotImplementedException();
}
