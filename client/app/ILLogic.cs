/*
 * Connects the engine's main object to the game logic that runs in the script host. Init starts
 * the host, runs the module's own start and looks up the methods that are called often. Frames,
 * pauses and match-logic responses then go through an Invocation on those methods, while rarer
 * calls and queries go by name. Init has to succeed before any of the others is used.
 */
using Engine;
using Interpreter;
using LogicGame;
using Q7B3.UI;
using ScriptHost;

namespace Q7B3;

/// <summary>The game logic in the hot-update module. Calls that come each frame go through methods found once.</summary>
public class ILLogic : ILogicMain
{
    const string MainType = "Q7B3.Middleware.HotfixMiddleware";

    ScriptType middlewareType = null!;
    ScriptMethod logicUpdateMethod = null!;
    ScriptMethod engineUpdateMethod = null!;
    ScriptMethod fixedUpdateMethod = null!;
    ScriptMethod applicationPause = null!;
    ScriptMethod recvL2CCmd = null!;
    ScriptMethod recvL2SCmd = null!;

    /// <summary>
    /// May run again on the same object: AppMain does so after giving up a patched module. The
    /// methods found before belong to that module, so each field must be looked up anew here.
    /// </summary>
    public void Init()
    {
        ScriptHostManager.Init();
        ScriptHostManager.InvokeStaticMethod(MainType, "HotFixInit");
        Q7B3PubInterface.Instance.RegistVTPackageResPathAC?.Invoke();

        middlewareType = ScriptHostManager.appdomain!.GetType(MainType) ?? throw new TypeLoadException("Not Find Main Type!");
        logicUpdateMethod = Find("OnLogicUpdate", 0);
        engineUpdateMethod = Find("OnEngineUpdate", 0);
        fixedUpdateMethod = Find("OnFixedUpdate", 0);
        applicationPause = Find("OnApplicationPause", 1);
        recvL2CCmd = Find("RecvL2CCmd", 1);
        recvL2SCmd = Find("RecvL2SCmd", 1);
        // Set last, when the methods that the two receivers use have been found.
        PyRecvL2CCmdJob.SetL2CCmdFunc(RecvL2CCmd);
        PyRecvL2SCmdJob.SetL2SCmdFunc(RecvL2SCmd);
    }

    /// <summary>
    /// Throws at once, so a module that lacks a method fails in Init and not in the middle of a
    /// frame.
    /// </summary>
    ScriptMethod Find(string name, int parameterCount) =>
        middlewareType.GetMethod(name, parameterCount) ?? throw new MissingMethodException(MainType, name);

    public void EngineUpdate() => Call(engineUpdateMethod);

    public void LogicUpdate() => Call(logicUpdateMethod);

    public void FixedUpdate() => Call(fixedUpdateMethod);

    /// <summary>
    /// The using declaration ends the invocation even when the script throws.
    /// </summary>
    static void Call(ScriptMethod method)
    {
        using Invocation call = ScriptHostManager.appdomain!.BeginInvoke(method);
        call.Invoke();
    }

    public void OnApplicationPause(bool pause)
    {
        using Invocation call = ScriptHostManager.appdomain!.BeginInvoke(applicationPause);
        // Arguments are pushed before the call, as many as Init named when it looked the method
        // up.
        call.Push(pause);
        call.Invoke();
    }

    /// <summary>Takes a match-logic response for the client.</summary>
    public void RecvL2CCmd(MemoryStream response) => Receive(recvL2CCmd, response);

    /// <summary>Takes a match-logic response for the game server.</summary>
    public void RecvL2SCmd(MemoryStream response) => Receive(recvL2SCmd, response);

    static void Receive(ScriptMethod method, MemoryStream response)
    {
        using Invocation call = ScriptHostManager.appdomain!.BeginInvoke(method);
        // With the type written out the stream is pushed as an object; inference would pick
        // MemoryStream.
        call.Push<object>(response);
        call.Invoke();
    }

    public void OnInitGameFinished() => ScriptHostManager.InvokeStaticMethod(MainType, "OnInitGameFinished");

    public void OnApplicationQuit() => ScriptHostManager.InvokeStaticMethod(MainType, "OnGameQuit");

    public int GetNetLatency() => ScriptHostManager.InvokeStaticMethod<int>(MainType, "GetNetLatencyByScriptHost", []);

    public string? GetGSTime() => ScriptHostManager.InvokeStaticMethod<string>(MainType, "GetGSTime", []);

    /// <summary>
    /// TagInfo goes in as one element, so the script method gets two arguments however many entries
    /// the array has.
    /// </summary>
    public RichTextItem? GetRichTextItem(RichTextTagType tagType, object[] TagInfo) =>
        ScriptHostManager.InvokeStaticMethod<RichTextItem>(MainType, "GetRichTextItem", [tagType, TagInfo]);

    /// <summary>
    /// The script returns an int that is widened here, so the result never has a fraction.
    /// </summary>
    public float GetMePropValue(int dropTypeEnumValue) =>
        ScriptHostManager.InvokeStaticMethod<int>(MainType, "GetMePropValueByScriptHost", [dropTypeEnumValue]);

    public Vector3 GetMePos() => ScriptHostManager.InvokeStaticMethod<Vector3>(MainType, "GetMePosByScriptHost", []);
}
