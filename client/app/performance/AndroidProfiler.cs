/*
 * Reads an Android app's memory figures from a Java plugin class. Init looks the class up,
 * TakeSample has it measure, and the getters fetch single figures by method name through Read.
 * Calls into Java run through Try, so a missing plugin leads to log entries and zeros, not to a
 * crash. The class for the other phone answers with constants.
 */
using Engine;
using VTPublic;

namespace Utility;

/// <summary>The profiler plugin's memory figures, in megabytes, as they were at the last <see cref="TakeSample"/>.</summary>
public class AndroidProfiler : Singleton<AndroidProfiler>
{
    const string JAVA_HEAP_FUNC = "GetJavaHeap", NATIVE_HEAP_FUNC = "GetNativeHeap", CODE_FUNC = "GetCode", STACK_FUNC = "GetStack",
        GRAPHICS_FUNC = "GetGraphics", PRIVATE_OTHER_FUNC = "GetPrivateOther", SYSTEM_FUNC = "GetSystem", TOTAL_PSS_FUNC = "GetTotalPSS",
        TOTAL_SWAP_FUNC = "GetTotalSwap";

    Java? m_AndroidProfilerClass;

    public override void Init() => Try(() => m_AndroidProfilerClass = Java.Class("com.vantor.androidprofiler.AndroidProfiler"));

    public override void UnInit() => m_AndroidProfilerClass = null;

    public void TakeSample() => Try(() => m_AndroidProfilerClass?.Call("TakeSample"));

    public int GetJavaHeap() => Read(JAVA_HEAP_FUNC);
    public int GetNativeHeap() => Read(NATIVE_HEAP_FUNC);
    public int GetCode() => Read(CODE_FUNC);
    public int GetStack() => Read(STACK_FUNC);
    public int GetGraphics() => Read(GRAPHICS_FUNC);
    public int GetPrivateOther() => Read(PRIVATE_OTHER_FUNC);
    public int GetSystem() => Read(SYSTEM_FUNC);
    public int GetTotalPSS() => Read(TOTAL_PSS_FUNC);
    public int GetTotalSwap() => Read(TOTAL_SWAP_FUNC);

    /// <summary>The plugin does not tell.</summary>
    public float GetCpuUsage() => -1;

    public string GetMemoryFormatMsg()
    {
        // The getters report the last sample, so a new one has to be taken before they are read.
        TakeSample();
        return string.Format("JavaHeap: {0}, NativeHeap: {1}, Code: {2}, Stack: {3}, Graphics: {4}, PrivateOther: {5}, System: {6}, TotalPSS: {7}, TotalSwap: {8}",
            GetJavaHeap(), GetNativeHeap(), GetCode(), GetStack(), GetGraphics(), GetPrivateOther(), GetSystem(), GetTotalPSS(), GetTotalSwap());
    }

    /// <summary>
    /// Yields 0 if the class was not found or the call throws a JavaException, because figure then
    /// keeps its first value. A 0 can thus mean that there is no figure.
    /// </summary>
    int Read(string method)
    {
        int figure = 0;
        Try(() => figure = m_AndroidProfilerClass?.Call<int>(method) ?? 0);
        return figure;
    }

    /// <summary>
    /// Stops only a JavaException; other exceptions reach the caller.
    /// </summary>
    static void Try(Action call)
    {
        try { call(); }
        catch (JavaException error) { EngineLog.LogError(error); }
    }
}

/// <summary>The other phone's figures; there are none here.</summary>
public static class iOSProfiler
{
    public static int GetInternal() => 0;
    public static int GetExternal() => 0;
    public static int GetReusable() => 0;
    public static int GetResidentSize() => 0;
    public static int GetCompressed() => 0;
    public static int GetPhysFootprint() => 0;
    public static float GetCpuUsage() => 0;
}
