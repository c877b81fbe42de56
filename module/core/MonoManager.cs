namespace VTHFPublic;

/// <summary>Focus and pause of the whole game, for code that is no component.</summary>
public static class MonoManager
{
    public static event Action<bool>? Focused;
    public static event Action<bool>? Paused;

    public static void OnApplicationFocus(bool focused) => Focused?.Invoke(focused);
    public static void OnApplicationPause(bool paused) => Paused?.Invoke(paused);
}
