/*
 * Translates the engine's platform kind into the game's own numbers and tells test builds by the
 * prefix of their identifier.
 */
using Engine;

namespace Utility;

public enum Platform { Unknown = 0, Editor = 1, Android = 2, iOS = 3, YH = 4, Steam = 5, Switch = 6 }

public static class PlatformTools
{
    /// <summary>
    /// YH and Steam are never returned here; a kind without a case of its own gives Unknown.
    /// </summary>
    public static Platform curPlatform => App.Options.Platform switch
    {
        PlatformKind.Android => Platform.Android,
        PlatformKind.IPhone => Platform.iOS,
        PlatformKind.Editor => Platform.Editor,
        PlatformKind.Switch => Platform.Switch,
        _ => Platform.Unknown,
    };

    /// <summary>An internal test build.</summary>
    public static bool IsIOSBox() => App.Options.Identifier.StartsWith("VT.Test.", StringComparison.Ordinal);
}
