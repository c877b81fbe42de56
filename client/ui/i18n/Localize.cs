using Engine;

namespace VTPublic.XQ.International;

/// <summary>Another font for languages that need one.</summary>
public static class Localize
{
    static ILocalize? loc;

    public static void Init(ILocalize? localize) => loc = localize;

    public static Font? GetFont() => loc?.GetFont();
}

public interface ILocalize
{
    Font? GetFont();
}
