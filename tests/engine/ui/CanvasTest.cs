using System.Text;
using Engine;

namespace EngineTests;

/// <summary>A canvas, of 1334 x 750 pixels and without a picture unless told otherwise.</summary>
public abstract class CanvasTest : RunningEngine
{
    protected readonly Canvas Canvas;
    protected readonly EventSystem Events;

    protected CanvasTest(AppOptions? options = null) : base(options)
    {
        Canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        Events = new SceneObject("Events").AddComponent<EventSystem>();
    }

    /// <summary>What templates name.</summary>
    protected Dictionary<string, EngineObject> Assets { get; } = [];

    /// <summary>An object from a template's text, on the canvas unless told otherwise.</summary>
    protected SceneObject Make(string template, Transform? parent = null) => EngineObject.Copy(Read(template), parent.Living() ?? Canvas.Transform);

    protected SceneObject Read(string template)
    {
        var faults = new Faults();
        var file = new AssetFile("test", () => Encoding.UTF8.GetBytes(template), new TestAssets(Assets), faults);
        SceneObject? made = TemplateReader.ReadTemplate(file);
        Assert.Empty(faults.Texts);
        return made!;
    }

    sealed class TestAssets(Dictionary<string, EngineObject> all) : IAssetSource
    {
        public EngineObject? Find(string name, Type type, TextPlace place) => all.GetValueOrDefault(name);
    }
}
