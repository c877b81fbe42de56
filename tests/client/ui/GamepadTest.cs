using Engine;
using EngineTests;
using VTPublic.UI;

namespace ClientTests;

/// <summary>A canvas of 1334 x 750 pixels, a gamepad, and hands that push raw input.</summary>
public abstract class GamepadTest : RunningClient
{
    protected Canvas Canvas { get; }
    protected EventSystem Events { get; }
    VirtualPad? _pad;

    protected GamepadTest() : base(options => options.PackagedFolder = PackagedContent.Folder)
    {
        Canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        Events = new SceneObject("Events").AddComponent<EventSystem>();
        Events.Owner.AddComponent<HandleInputManager>();
    }

    /// <summary>Takes out the one before.</summary>
    protected void PlugIn(PadFamily? family = PadFamily.Xbox)
    {
        _pad?.Dispose();
        _pad = family is { } known ? new VirtualPad(known) : null;
        Step();
    }

    /// <summary>On an object of its own, not yet alive, so that its fields can be set.</summary>
    protected T Make<T>(string name, Vector2 at = default, Transform? parent = null) where T : Component
    {
        var made = new SceneObject(name, parent.Living() ?? Canvas.Transform) { Active = false };
        made.AddComponent<Image>();
        made.Transform.AnchoredPosition = at;
        return made.AddComponent<T>();
    }

    protected void Hold(PadButton button, float seconds)
    {
        _pad!.Press(button, true);
        Pass(seconds);
    }

    protected void Release(PadButton button)
    {
        _pad!.Press(button, false);
        Step();
    }

    protected void Press(PadButton button)
    {
        Hold(button, 0.02f);
        Release(button);
    }

    protected void Push(Vector2 left, float seconds = 0.02f)
    {
        _pad!.Move(left, default);
        Pass(seconds);
    }

    protected static void Pass(float seconds) => Step((int)MathF.Round(seconds / 0.02f));

    protected static readonly Vector2 Centre = new(667, 375);

    /// <summary>One step of a finger, counted from the centre of the screen.</summary>
    protected static void Touch(Phase phase, float x, float y = 0, int finger = 1)
    {
        App.Push(RawInput.Finger(finger, phase, Centre + new Vector2(x, y)));
        Step();
    }

    public override void Dispose()
    {
        _pad?.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
