namespace Engine;

/// <summary>
/// A listener that plugins call: its public methods carry the names of the Java interface.
/// They run on the plugin's thread, so they hand over to the main one.
/// </summary>
public abstract class JavaProxy
{
    /// <summary>What a plugin calls. A method that fails is logged here, since the plugin could do nothing about it.</summary>
    public object? Call(string method, params object?[] args)
    {
        try
        {
            return JavaMembers.Of(GetType()).Call(method, this, args);
        }
        catch (JavaException error) when (error.InnerException is { } cause)
        {
            EngineLog.LogException(cause);
            return null;
        }
    }
}
