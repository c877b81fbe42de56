using SDL;

namespace Engine;

static class Browser
{
    // Anything else could start a program of the system with an address from outside.
    static readonly string[] Allowed = ["http", "https", "market", "itms-apps", "ms-windows-store"];

    internal static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? target) || !Allowed.Contains(target.Scheme))
            EngineLog.LogWarningFormat("Not opened, since it is no web or store address: {0}", address);
        else if (!SDL3.SDL_OpenURL(target.AbsoluteUri))
            EngineLog.LogWarningFormat("{0} was not opened: {1}", address, SDL3.SDL_GetError());
    }
}
