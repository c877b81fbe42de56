/*
 * Checks the template language from text to objects: blocks, overrides, references, copies, dumps
 * and faults. Blocks defines reusable parts and Dialog uses them, so an expected value may come
 * from the dialog, from a block or from a field's initial value, in that order of precedence. The
 * tests load the dialog from the packed "test" package, and the fault cases pack a small template
 * of their own beside the same blocks.
 */
using Engine;

namespace EngineTests;

public sealed class TemplateTests
{
    /// <summary>
    /// BigKnob builds on Knob, and "BigPiece : Piece" puts a BigPiece in the place of the inherited
    /// Piece, keeping the values already set there.
    /// </summary>
    const string Blocks = """
        Knob  size=240,72
          + Piece  number=7  other=Text  color=#ff0000
            pair  left=from-block
          Text  anchor=stretch  at=0,3
            + Piece  text=caption

        BigKnob : Knob
          + BigPiece : Piece  weight=2
        """;

    /// <summary>
    /// "Text.text=" reaches into a child that the block brought along. "+ Piece" under Big changes
    /// the component inherited from the block, whereas the second "+ Piece" of Dialog itself adds
    /// another, since the first was written here too.
    /// </summary>
    const string Dialog = """
        # a dialog
        Dialog  anchor=stretch
          + Piece  words="one two"  thing=Ok
          Ok : Knob  at=0,-110  Text.text="Log \"in\"\nnow"
            + BigPiece : Piece  weight=1.5
              shape=Square
              pair  target=Cancel/Text
          Cancel : Knob  Text.active=false
          Big : BigKnob
            + Piece  shape=Square
          + Piece
            pairs
              - left=a  target=Ok:BigPiece
              - left=b  target=Text
            curve="0:0:1:1 1:1"  number=UI,Player  pressed="Ok:BigPiece.Press :Piece.Press"
        """;

    static ContentFolder Content() => new ContentFolder().With("blocks/knob.ui", Blocks).With("packages/test/prefab/dialog.ui", Dialog);

    [Fact]
    public void Template_is_built_from_blocks()
    {
        using ContentFolder content = Content();
        SceneObject dialog = content.Open("test").Load<SceneObject>("Dialog")!;

        var ok = dialog.Transform.Child<BigPiece>("Ok");
        // The 7 is inherited from Knob, though the component has become a BigPiece; weight and
        // shape are the dialog's.
        Assert.Equal((7, 1.5f, Piece.Shape.Square), (ok.number, ok.weight, ok.shape));
        // One pair merged from three places: left from the block, right from the class, and
        // target, checked next, from the dialog.
        Assert.Equal(("from-block", "kept"), (ok.pair.left, ok.pair.right));
        Assert.Same(dialog.Transform.Find("Cancel/Text"), ok.pair.target);
        Assert.Equal("Log \"in\"\nnow", dialog.Transform.Child<Piece>("Ok/Text").text);
        Assert.Equal(new Vector2(240, 72), ok.Transform.SizeDelta);
        Assert.False(dialog.Transform.Find("Cancel/Text")!.Owner.Active);

        // Single proves that the Piece written under Big didn't become a second component.
        var big = Assert.Single(dialog.Transform.Find("Big")!.Owner.GetComponents<Piece>());
        Assert.Equal((2, Piece.Shape.Square), (((BigPiece)big).weight, big.shape));

        // Each block's reference stays inside it, though both have a "Text"
        Assert.Same(dialog.Transform.Child<Piece>("Ok/Text"), ok.other);
        Assert.Same(dialog.Transform.Child<Piece>("Cancel/Text"), dialog.Transform.Child<Piece>("Cancel").other);

        // Components keep the order of the file: own[0] has the words, own[1] the pairs and the
        // curve.
        Piece[] own = [.. dialog.GetComponents<Piece>()];
        Assert.Equal(["one", "two"], own[0].words);
        Assert.Same(ok.Owner, own[0].thing);
        Assert.Same(ok, own[1].pairs[0].target);
        // Layer names given to an int field become a mask with their bits.
        Assert.Equal(Layers.Mask("UI", "Player"), own[1].number);
        // The keys are parted by blanks, so index 1 is "1:1", at time 1 with value 1.
        Assert.Equal(1, own[1].curve[1].Value);
    }

    [Fact]
    public void Copy_leads_into_itself()
    {
        using ContentFolder content = Content();
        SceneObject dialog = content.Open("test").Load<SceneObject>("Dialog")!;
        SceneObject copy = EngineObject.Copy(dialog);

        var ok = copy.Transform.Child<BigPiece>("Ok");
        // References within the tree must point to the copy's own objects, even from inside a list
        // of stored pairs, or using the copy would change the template.
        Assert.Same(ok, copy.GetComponents<Piece>()[1].pairs[0].target);
        Assert.Same(copy.Transform.Find("Cancel/Text"), ok.pair.target);
        copy.GetComponents<Piece>()[1].pressed.Raise();
        // The signal is redirected too: the copy's Ok counts the press and the template's stays at
        // 0.
        Assert.Equal((1, 0), (ok.Presses, dialog.Transform.Child<Piece>("Ok").Presses));
        EngineObject.DestroyNow(copy);
    }

    [Fact]
    public void Dump_reads_as_the_same_tree()
    {
        using ContentFolder content = Content();
        string dump = Scene.Dump(content.Open("test").Load<SceneObject>("Dialog"));
        Assert.Contains("""
              Ok  at=0,-110  size=240,72
                + BigPiece  number=7  color=#ff0000  shape=Square  other=Text:Piece  weight=1.5
            """.ReplaceLineEndings("\n").Split('\n')[0], dump);

        // The dump takes the dialog's place. It has its blocks written out, so if anything were
        // lost or misread, the second dump would differ from the first.
        content.With("packages/test/prefab/dialog.ui", dump);
        // Closes the bundle of the old text, so that the next Open reads the newly packed one.
        // ContentFolder still lists the closed bundle and unloads it again when disposed.
        Bundle.CloseAll();
        Assert.Equal(dump, Scene.Dump(content.Open("test").Load<SceneObject>("Dialog")));
    }

    [Theory]
    [InlineData("A\n  + Pice", 2, "there is no Component Pice")]
    [InlineData("A\n  + Piece  nmber=1", 2, "Piece has no field nmber")]
    [InlineData("A\n  + Piece  number=1,5", 2, "number: '1,5' is no Int32")]
    [InlineData("A\n  + Piece  shape=Oval", 2, "shape: 'Oval' is none of Round, Square")]
    [InlineData("A\n  + Piece\n    color=#12", 3, "color: '#12' is no Color")]
    [InlineData("A\n  + Piece  sprite=Common/Nobody", 2, "there is no Sprite Common/Nobody")]
    [InlineData("A\n  + Piece  thing=B", 2, "there is no object or template B")]
    [InlineData("A\n  + Piece  other=B\n  B", 2, "other: B has no Piece")]
    [InlineData("A\n  + Piece  pair=1", 2, "pair holds several fields, which belong on lines below it")]
    [InlineData("A\n  + Piece\n    number\n      - 1", 3, "number holds one value, written number=…")]
    [InlineData("A\n  + Piece  pressed=A.Press", 2, "'A.Press' is no Object:Kind.Method")]
    [InlineData("A\n  + Piece  pressed=A:Piece.Pres", 2, "Piece has no method Pres to call")]
    [InlineData("A  sice=1,2", 1, "an object has no field sice")]
    [InlineData("A  anchor=middle", 1, "anchor: 'middle' is neither stretch, nor of left, right, top, bottom, nor four numbers")]
    [InlineData("A\n  B : Nob", 2, "there is no block Nob")]
    [InlineData("A\n  B : Knob  Txt.text=a", 2, "B has no Txt below it")]
    [InlineData("A\n  B : Knob  Text.txt=a", 2, "no component of Text has a field txt")]
    [InlineData("A\n  B : Knob\n    + Piece : BigPiece", 3, "B has no BigPiece whose place Piece could take")]
    [InlineData("A\n   B", 2, "is indented by 3 blanks, where 2 are expected")]
    [InlineData("A\n\t+ Piece", 2, "is indented with tabs, where blanks are expected")]
    [InlineData("A\n  + Piece  text=\"a", 2, "lacks a closing quote")]
    [InlineData("A\n  + Piece  text=a b", 2, "'b' is no field=value")]
    [InlineData("A\nB", 1, "a template has one top object, not 2")]
    public void Fault_is_told_with_its_line(string template, int line, string text)
    {
        using ContentFolder content = new ContentFolder().With("blocks/knob.ui", Blocks).With("packages/test/a.ui", template);
        string[] faults = content.Pack(out _);
        // Exactly one fault is expected, so a mistake may not set off further messages.
        Assert.Equal([$"{Path.Combine("packages", "test/a.ui")}({line}): {text}"], faults);
        Assert.False(Directory.Exists(content.Packaged));
    }
}
