/*
 * Gives tests their frames and their mouse. Input is only pushed to the engine, so each mouse
 * helper steps one frame afterwards to have it taken in. A click is therefore two frames, one for
 * the press and one for the release, which matters to tests that count frames.
 */
using Engine;

namespace EngineTests;

/// <summary>A test that moves the frames on itself, and works the mouse through raw input.</summary>
public abstract class SteppedByHand
{
    protected static void Step(int frames = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < frames; i++) App.Step(seconds);
    }

    /// <summary>The middle of an object on the screen.</summary>
    protected static Vector2 At(SceneObject o)
    {
        var corners = new Vector3[4];
        o.Transform.GetCorners(corners);
        // Corners 0 and 2 lie opposite each other, so their mean is the middle even of a turned
        // rectangle.
        return (corners[0] + corners[2]) / 2;
    }

    protected static Vector2 At(string path) => At(Scene.Find(path)!);

    protected static void Press(Vector2 at)
    {
        App.Push(RawInput.Mouse(at));
        App.Push(RawInput.Button(PointerButton.Left, true));
        Step();
    }

    protected static void MoveTo(Vector2 at)
    {
        App.Push(RawInput.Mouse(at));
        Step();
    }

    protected static void Release()
    {
        App.Push(RawInput.Button(PointerButton.Left, false));
        Step();
    }

    protected static void Click(Vector2 at)
    {
        Press(at);
        Release();
    }

    protected static void Click(SceneObject o) => Click(At(o));

    protected static void Click(string path) => Click(At(path));
}
