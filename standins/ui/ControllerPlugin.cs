namespace StandIns;

/// <summary>com.vantor.identifyhandle.Identifyhandle: every gamepad of the PC is one.</summary>
public static class ControllerPlugin
{
    const int Gamepad = 1280;

    public static int[] CheckIsHandle() => [.. Engine.Input.Gamepads.Select(_ => Gamepad)];
}
