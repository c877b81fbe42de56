namespace Utility;

// Both act only inside an editor, and the game has none.

public static class GUIDTools
{
    public static string? GenerateGUID() => null;
}

public static class EditorQuitUtils
{
    public static void Quit() { }
}
