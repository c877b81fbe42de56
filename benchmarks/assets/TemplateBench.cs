/*
 * Times the three stages that turn dialog text into scene objects: parsing the text into a tree,
 * building a template from the tree, and copying the template. The tree and the first template are
 * made before the timing, so each later stage starts from finished input and measures only its own
 * step. The copy is destroyed in the same call, which keeps copies from piling up.
 */
using Engine;

namespace Benchmarks.Assets;

/// <summary>The way of a dialog with 28 objects from its packed text into the scene.</summary>
static class TemplateBench
{
    /// <summary>
    /// Formatted with the row's number: row 3 is placed at=0,30. The two leftover spaces of
    /// indentation nest it under Dialog, and the blank last line ends each copy with a newline.
    /// </summary>
    const string Row = """
          Row{0}  at=0,{0}0  size=240,72
            + Image  mode=Sliced
            + Button  target=.  lookChange=Sprite
              looks  hover=#f2f8f5  pressed=#d5e3dc
            Text  anchor=stretch  at=0,3
              + Label  size=28  align=Middle  color=#12322c  text="Row {0}"
              + Outline  color=#12322c  distance=0.5,0.5
            Focus  anchor=stretch  size=22,22  active=false
              + Image  mode=Sliced  raycastTarget=false

        """;

    sealed class NoAssets : IAssetSource
    {
        public EngineObject? Find(string name, Type type, TextPlace place) => null;
    }

    public static void Run()
    {
        string text = "Dialog  anchor=stretch\n" + string.Concat(Enumerable.Range(0, 9).Select(i => string.Format(Row, i)));
        var faults = new Faults();
        TextNode tree = TextForm.Read("dialog", text, faults);
        SceneObject Build() => TemplateReader.ReadTemplate(new AssetFile("dialog", () => [], new NoAssets(), faults) { Tree = tree })!;
        SceneObject template = Build();

        Timing.Call("read", () => TextForm.Read("dialog", text, faults));
        Timing.Call("build the template", () => Build());
        Timing.Call("copy it into the scene and destroy it", () => EngineObject.DestroyNow(EngineObject.Copy(template)));
        // Faults only gather while reading, so without this check a misread text would still print
        // timings.
        if (faults.Texts.Count > 0) throw new InvalidDataException(faults.Texts[0]);
    }
}
