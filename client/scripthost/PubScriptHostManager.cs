using Engine;
using Interpreter;

namespace VTPublic;

/// <summary>The library's way into the hot-update module: calls its classes by name once the module is ready.</summary>
public class PubScriptHostManager : Component
{
    static readonly PubLog m_logger = new("ilinterface");
    static ScriptDomain? m_appdomain;
    static bool isLoadFinished;

    public static void InvokeStaticMethod(string clsName, string methodName, object?[] args)
    {
        if (IsReady(2)) m_appdomain!.Invoke(clsName, methodName, null, args);
    }

    /// <exception cref="NullReferenceException">There is no such method, and the result is a value.</exception>
    public static T InvokeStaticMethod<T>(string clsName, string methodName, object?[] args) =>
        IsReady(3) ? (T)m_appdomain!.Invoke(clsName, methodName, null, args)! : default!;

    static bool IsReady(int operation)
    {
        if (!isLoadFinished) m_logger.Error("ScriptHost 尚未加载 或 尚未加载完成" + operation);
        return isLoadFinished;
    }
}
