using VTPublic;

namespace Utility;

// Consoles open pages and name their windows in their own ways; here there is nothing to do.

public static class SwitchWebUtil
{
    public static void OpenUrl(string url) { }
}

public class WindowTitleHandler : Singleton<WindowTitleHandler> { }
