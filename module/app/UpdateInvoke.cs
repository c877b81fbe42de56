namespace VTHFPublic.UI;

/// <summary>Frames and fixed steps, for code that is no component.</summary>
public static class UpdateInvoke
{
    public static event Action? Updated;
    public static event Action? FixedUpdated;

    public static void PushUpdate() => Updated?.Invoke();
    public static void PushFixedUpdate() => FixedUpdated?.Invoke();
}
