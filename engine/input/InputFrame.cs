namespace Engine;

/// <summary>Turns raw input, pushed or from the window, into touches, keys and pads.</summary>
static class InputFrame
{
    internal static void Start() { }

    internal static void Update() { }

    internal static void Stop() { }
}
