/*
 * Connects the game with the native gateway library in both directions. Calls go out through
 * wrappers that look up the entry, mostly by their own name, and pass text as pinned bytes.
 * Answers come back through the OnGet callbacks, which only store a string in TokenDataDict,
 * DelayData or SwitchChannelData. DisposeSynchronizedObjects empties these on the main thread and
 * passes each answer on. An answer that comes before the last one was taken replaces it, though
 * tokens are kept apart by bsid.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Client;
using Engine;
using VTHFPublic.VGW;

namespace VTPublic.VGW;

/// <summary>
/// The native gateway library; a result above 0 means that it has taken the call. It answers on threads of its own. The latest answer of
/// each kind waits here, until <see cref="DisposeSynchronizedObjects"/> hands it over.
/// </summary>
public static unsafe class VGWLib
{
    public const string VGWDLL = "vgw";
    const UnmanagedType Utf8 = UnmanagedType.LPUTF8Str;

    /// <summary>
    /// The native signature is built from this type, so the order and width of the parameters must
    /// stay those of the library. The text arrives as a managed string, so a callback may keep it.
    /// </summary>
    public delegate void AccessRequestCallback(int type, int result, [MarshalAs(Utf8)] string? data, nint userData);
    public delegate void AccessDelayCallback([MarshalAs(Utf8)] string? info, nint userData);
    public delegate void SwitchDataChannelCallbackFunc([MarshalAs(Utf8)] string? ip, ushort udpPort, ushort tcpPort, ushort minAvgDelay, ushort myAvgDelay, nint userData);

    /// <summary>The library may call them at any later time, so they must not be collected.</summary>
    static readonly HashSet<Delegate> _callbacks = [];

    /// <summary>
    /// The compiler fills in the calling member's name: inside AccessDelay it is "AccessDelay". A
    /// wrapper whose name differs from the entry has to pass it, as VGWAccessResponse does.
    /// </summary>
    static nint Find([CallerMemberName] string entry = "") => NativeCalls.Find(VGWDLL, entry);

    static nint Keep(Delegate callback)
    {
        // Entries are not removed, so pass the same method each time; a new closure for each call
        // would make the set grow.
        _callbacks.Add(callback);
        // A method passed twice can arrive as two equal delegates, of which the set holds only the
        // first. The pointer must come from that one, since the other may be collected while the
        // library still uses its pointer.
        _callbacks.TryGetValue(callback, out Delegate? kept);
        return Marshal.GetFunctionPointerForDelegate(kept!);
    }

    public static int VGWAccessRequest(string jsonParam, int bsid) => AccessRequest(jsonParam, OnGetAccessTokenCB, bsid);

    public static int AccessRequest(string jsonParam, AccessRequestCallback callback, int bsid)
    {
        // bsid travels as the user data, from which OnGetAccessTokenCB reads the server that the
        // answer belongs to.
        fixed (byte* json = NativeCalls.CText(jsonParam)) return ((delegate* unmanaged<byte*, nint, nint, int>)Find())(json, Keep(callback), bsid);
    }

    public static int VGWAccessDelay(string jsonParam, int times) => AccessDelay(jsonParam, times, OnGetAccessDelayCB, 0);

    public static int AccessDelay(string jsonParam, int times, AccessDelayCallback callback, nint userData)
    {
        fixed (byte* json = NativeCalls.CText(jsonParam)) return ((delegate* unmanaged<byte*, int, nint, nint, int>)Find())(json, times, Keep(callback), userData);
    }

    public static int VGWAccessResponse(int type, string jsonParam)
    {
        fixed (byte* json = NativeCalls.CText(jsonParam)) return ((delegate* unmanaged<int, byte*, int>)Find("AccessResponse"))(type, json);
    }

    public static void VGWSetSwitchDataChannelCallback() => SetSwitchDataChannelCallback(OnGetSwitchChannelDataCB, 0);

    public static void SetSwitchDataChannelCallback(SwitchDataChannelCallbackFunc callback, nint userData) => ((delegate* unmanaged<nint, nint, void>)Find())(Keep(callback), userData);

    /// <param name="length">Bytes that the library may write.</param>
    public static int GetParam(int type, string input, byte[] paramBuffer, int length)
    {
        // Capped at the buffer's size, so a length that is too large can't make the library write
        // past it.
        fixed (byte* json = NativeCalls.CText(input), buffer = paramBuffer)
            return ((delegate* unmanaged<int, byte*, byte*, int, int>)Find())(type, json, buffer, Math.Min(length, paramBuffer.Length));
    }

    public static int GetDelay(int type, string ip, ushort udpPort, ushort tcpPort, string jsonParam)
    {
        fixed (byte* address = NativeCalls.CText(ip), json = NativeCalls.CText(jsonParam))
            return ((delegate* unmanaged<int, byte*, ushort, ushort, byte*, int>)Find())(type, address, udpPort, tcpPort, json);
    }

    public static int StopEcho(string jsonParam)
    {
        fixed (byte* json = NativeCalls.CText(jsonParam)) return ((delegate* unmanaged<byte*, int>)Find())(json);
    }

    /// <param name="len">Bytes of UTF-8.</param>
    public static int HttpSend(string data, int len, int type)
    {
        fixed (byte* text = NativeCalls.CText(data)) return ((delegate* unmanaged<byte*, int, int, int>)Find())(text, len, type);
    }

    /// <summary>Sends a record to the gateway's service.</summary>
    internal static int Report(object record)
    {
        string json = Newtonsoft.Json.JsonConvert.SerializeObject(record);
        // Counts bytes, not characters: a Chinese character is one char in the string but three
        // bytes in UTF-8, so json.Length would come out too small.
        return HttpSend(json, System.Text.Encoding.UTF8.GetByteCount(json), 1);
    }

    public static int SetLogInfo(string dir, int level)
    {
        fixed (byte* folder = NativeCalls.CText(dir)) return ((delegate* unmanaged<byte*, int, int>)Find())(folder, level);
    }

    public static int AccessDestroy() => ((delegate* unmanaged<int>)Find())();

    /// <summary>
    /// The text is copied out of the library's memory, which is not freed here; a null pointer
    /// gives an empty string.
    /// </summary>
    public static string GetVersion() => Marshal.PtrToStringUTF8(((delegate* unmanaged<nint>)Find("GetVGWVersion"))()) ?? "";

    /// <summary>
    /// Latest answer by bsid: answers for two servers within one frame both survive, while a second
    /// one for the same server replaces the first.
    /// </summary>
    static readonly Dictionary<int, string> TokenDataDict = [];    // also its own lock
    static string? DelayData, SwitchChannelData;

    /// <summary>
    /// Type 1, result 0, data "{}" and server 7 give "1|0|{}|7"; null data leaves its place empty.
    /// </summary>
    public static void OnGetAccessTokenCB(int type, int result, string? data, nint userData) =>
        SetTokenData(string.Create(CultureInfo.InvariantCulture, $"{type}|{result}|{data}|{(int)userData}"), (int)userData);

    public static void OnGetAccessDelayCB(string? info, nint userData) => SetDelayData(info);

    public static void OnGetSwitchChannelDataCB(string? ip, ushort udpPort, ushort tcpPort, ushort minAvgDelay, ushort myAvgDelay, nint userData) =>
        SetSwitchChannelData($"{ip}|{udpPort}|{tcpPort}|{minAvgDelay}|{myAvgDelay}");

    public static void SetTokenData(string info, int bsid)
    {
        lock (TokenDataDict) TokenDataDict[bsid] = info;
    }

    /// <summary>
    /// Replaces the whole reference at once, so the main thread sees either the old answer or the
    /// new one.
    /// </summary>
    public static void SetDelayData(string? info) => Volatile.Write(ref DelayData, info);

    public static void SetSwitchChannelData(string? info) => Volatile.Write(ref SwitchChannelData, info);

    /// <summary>Main thread, each frame. The module gets each answer, then the manager if there is one.</summary>
    public static void DisposeSynchronizedObjects()
    {
        if (TakeTokens() is { } tokens) HandOver(tokens, VgwInvoke.GetAccessTokenCB, static (manager, data) => manager.GetAccessTokenCB(data));
        // Exchange takes and clears in one step; with a read and a separate clear, an answer
        // arriving between them would be lost. Null and empty texts are not passed on.
        if (Interlocked.Exchange(ref DelayData, null) is { Length: > 0 } delay) HandOver(delay, VgwInvoke.GetAccessDelayCB, static (manager, data) => manager.GetAccessDelayCB(data));
        if (Interlocked.Exchange(ref SwitchChannelData, null) is { Length: > 0 } better)
            HandOver(better, VgwInvoke.GetSwitchChannelDataCB, static (manager, data) => manager.GetSwitchChannelDataCB(data));
    }

    static Dictionary<int, string>? TakeTokens()
    {
        lock (TokenDataDict)
        {
            if (TokenDataDict.Count == 0) return null;

            // Copied because the library's threads may fill the shared dictionary again as soon as
            // the lock is released.
            var taken = new Dictionary<int, string>(TokenDataDict);
            TokenDataDict.Clear();
            return taken;
        }
    }

    /// <summary>Outside the lock, since a handler may call the library. One that fails holds back nothing.</summary>
    static void HandOver<T>(T data, Action<T> toModule, Action<VGWManager, T> toManager)
    {
        // Module and manager have a try block each, so the manager gets the answer even if the
        // module throws.
        try { toModule(data); }
        catch (Exception error) { EngineLog.LogException(error); }

        try { if (VGWManager.HasInstance()) toManager(VGWManager.Instance, data); }
        catch (Exception error) { EngineLog.LogException(error); }
    }
}
