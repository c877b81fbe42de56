/*
 * Makes a domain's registrations for adaptors, value types and redirected calls.
 * InitializeScriptHost calls these methods before it assigns PubScriptHostManager.appdomain,
 * because that assignment can run OnFinishILInit, whose handlers may already call into the module.
 */
using Interpreter;

namespace ScriptHost;

// What the module may take from the host and hand to it. All of it belongs to one domain, so a reload makes it again.
public static partial class ScriptHostManager
{
    /// <summary>
    /// ComponentAdaptor also matters to GameObjectRedirect, which finds script components by the
    /// ILComponentAdaptor that wraps them.
    /// </summary>
    static void RegistAdaptor(ScriptDomain domain)
    {
        domain.RegisterAdaptor(new IMessageAdaptor());
        domain.RegisterAdaptor(new ComponentAdaptor());
        domain.RegisterAdaptor(new CoroutineAdaptor());
        domain.RegisterAdaptor(new IniFileAdaptor());
        domain.RegisterAdaptor(new RichTextItemAdaptor());
        domain.RegisterAdaptor(new IAsyncStateMachineAdaptor());
        domain.RegisterAdaptor(new IUIAnimationLogicAdaptor());
        domain.RegisterAdaptor(new IComparerAdaptor());
        domain.RegisterAdaptor(new IShareAdaptor());
        domain.RegisterAdaptor(new ILogicMainAdaptor());
    }

    /// <summary>
    /// Each binder serves one engine struct; another struct needs a binder class of its own and a
    /// line here.
    /// </summary>
    static void RegistValueTypeBinder(ScriptDomain domain)
    {
        domain.RegisterValueTypeBinder(new Vector2Binder());
        domain.RegisterValueTypeBinder(new Vector3Binder());
        domain.RegisterValueTypeBinder(new Vector4Binder());
        domain.RegisterValueTypeBinder(new QuaternionBinder());
        domain.RegisterValueTypeBinder(new ColorBinder());
        domain.RegisterValueTypeBinder(new RectBinder());
    }

    /// <summary>
    /// The redirections hold for calls made by script code; host code still reaches the real
    /// methods.
    /// </summary>
    static void CustomRedirect(ScriptDomain domain)
    {
        DebugRedirect.RegisterScriptHostRedirection(domain);
        GameObjectRedirect.RegisterScriptHostRedirection(domain);
    }
}
