using System.Text;
using Engine;

namespace EngineTests;

/// <summary>A canvas of 1334 x 750 pixels on an engine without a picture, and hands that push raw input.</summary>
public abstract class CanvasTest : RunningEngine
{
    protected readonly Canvas Canvas;
    protected readonly EventSystem Events;

    protected CanvasTest()
    {
        Canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        Events = new SceneObject("Events").AddComponent<EventSystem>();
    }

    /// <summary>An object from a template's text.</summary>
    protected SceneObject Make(string template, Transform? parent = null)
    {
        var faults = new Faults();
        var file = new AssetFile("test", () => Encoding.UTF8.GetBytes(template), new TestAssets(), faults);
        SceneObject? made = TemplateReader.ReadTemplate(file);
        Assert.Empty(faults.Texts);
        return EngineObject.Copy(made!, parent != null ? parent : Canvas.Transform);
    }

    sealed class TestAssets : IAssetSource
    {
        public EngineObject? Find(string name, Type type, TextPlace place) => null;
    }

    /// <summary>The middle of an object on the screen.</summary>
    protected static Vector2 At(SceneObject o)
    {
        var corners = new Vector3[4];
        o.Transform.GetCorners(corners);
        return (corners[0] + corners[2]) / 2;
    }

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
}
