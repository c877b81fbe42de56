namespace VTPublic.VTNet;

public static class VNetDll
{
    /// <summary>Gets the log lines of the socket library.</summary>
    public delegate void FnLog(string file, string text);
}
