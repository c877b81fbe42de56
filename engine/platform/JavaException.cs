namespace Engine;

/// <summary>A class, method or field that is not there, or whatever the called method threw.</summary>
public class JavaException : Exception
{
    public JavaException(string message, Exception? inner = null) : base(message, inner) { }
}
