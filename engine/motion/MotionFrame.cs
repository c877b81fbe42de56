namespace Engine;

/// <summary>Moves clips, animators and tweens on, between the tasks and the late hooks.</summary>
static class MotionFrame
{
    internal static void Update() { }

    internal static void Stop() { }
}
