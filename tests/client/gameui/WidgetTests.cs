/*
 * Checks small widgets one by one: an animation chain, screen fitting, a material parameter, a
 * folding tree, size limits, image paths and colour tags. Add puts a component on a new object
 * under the canvas, already active, while Make is used where setup has to come before activation.
 * Some results appear only after frames have been stepped, others directly after the call. Dispose
 * undoes the one change to the device.
 */
using Engine;
using Q7B3.UI;
using Utility.Skeletal2D;

namespace ClientTests;

public sealed class WidgetTests : GamepadTest
{
    T Add<T>(string name = "Widget") where T : Component => new SceneObject(name, Canvas.Transform).AddComponent<T>();

    [Fact]
    public void Chain_plays_one_animation_and_loops_the_next_until_it_is_switched_off()
    {
        Skeleton skeleton = Make<Skeleton>("Figure");
        foreach ((string name, float height) in new[] { ("enter", 100f), ("stand", -100f) })
        {
            skeleton.Animations.Add(new() { Name = name, Clip = new() });
            // Each clip runs from 0 to its height in one second.
            skeleton.Animations[^1].Clip.SetCurve("", typeof(Transform), "at.y", Curve.Linear(0, 0, 1, height));
        }
        Skeletal2DUIPlayChain chain = skeleton.Owner.AddComponent<Skeletal2DUIPlayChain>();
        (chain.playChain, chain.Owner.Active) = ([new() { animName = "enter" }, new() { animName = "stand", isLoop = true }], true);
        Pass(0.5f);
        Assert.Equal(50, skeleton.Transform.AnchoredPosition.y, 3f);
        Pass(2);
        // After 2.5 seconds in all, "enter" took the first and "stand" has run 1.5; looped, it is
        // half way again, at -50.
        Assert.Equal(-50, skeleton.Transform.AnchoredPosition.y, 3f);

        chain.StartPlayAnim();
        chain.Enabled = false;
        Pass(2);
        // Switched off during "enter", the chain lets it run to its end at 100 but does not start
        // "stand".
        Assert.Equal(("enter", 100), (skeleton.GetCurrent(0)!.Name, skeleton.Transform.AnchoredPosition.y));
    }

    /// <summary>Leaves 2250 of 2436 parts of the width.</summary>
    sealed class Notched : DeviceFacts
    {
        public override Vector4 Covered => new(1334 * 93f / 2436, 0, 1334 * 93f / 2436, 30);
    }

    /// <summary>
    /// With a match of 0 the width decides, 2250 / 2436 = 0.924. A match of 1, or safeArea switched
    /// off, leaves the scale at 1.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0.924f)]
    [InlineData(true, 1, 1)]
    [InlineData(false, 0, 1)]
    public void Node_keeps_clear_of_cut_outs(bool safeArea, float match, float scale)
    {
        Device.Facts = new Notched();
        AutoAdaptiveUI_B3 node = Add<AutoAdaptiveUI_B3>();
        (node.safeArea, node.Match, node.editorCanvasSize) = (safeArea, match, new(1334, 750));
        Step(2);
        Assert.Equal(scale, node.Transform.LocalScale.x, 0.001f);
    }

    public override void Dispose()
    {
        // Dispose runs after a failed test as well, so the cut-outs of Notched do not reach the
        // next one.
        Device.Facts = new();
        base.Dispose();
    }

    [Fact]
    public void Material_learns_where_its_image_lies()
    {
        UI_ScreenPositionColor teller = Add<UI_ScreenPositionColor>();
        (teller.pImage, teller.pCanvas) = (teller.Owner.AddComponent<Image>(), Canvas);
        (teller.Transform.AnchorMin, teller.Transform.AnchorMax, teller.Transform.SizeDelta) = (new(0.25f, 0), new(0.75f, 1), Vector2.zero);
        teller.pMat = new Material(teller.pImage.DrawnMaterial.Shader);
        Step(2);
        // Left, bottom, width and height as parts of the canvas: the anchors go from 0.25 to 0.75
        // across and over the full height.
        Assert.Equal(new Vector4(0.25f, 0, 0.5f, 1), teller.pMat.Values.GetVector("_Param"));
    }

    /// <summary>
    /// ShowSelf(false) does not take the root out of the list, while the leaf, after the same call,
    /// stays hidden when the root unfolds.
    /// </summary>
    [Fact]
    public void Tree_folds_by_the_flags_of_its_nodes()
    {
        TreeViewNode root = Add<TreeViewNode>("root"), branch = Add<TreeViewNode>("branch"), leaf = Add<TreeViewNode>("leaf");
        root.AddChildNode(branch);
        branch.AddChildNode(leaf);
        root.ShowSelf(false);
        Assert.Equal("root branch leaf", Shown());
        root.ShowChild(false);
        Assert.Equal("root", Shown());
        leaf.ShowSelf(false);
        root.ShowChild(true);
        Assert.Equal("root branch", Shown());

        string Shown()
        {
            // Collects the tree in its sorted order, then keeps the nodes whose objects are
            // active.
            List<TreeViewNode> all = [];
            root.SortTreeIntoList(all);
            return string.Join(' ', all.Where(node => node.Owner.Active).Select(node => node.Name));
        }
    }

    [Fact]
    public void Fitter_keeps_to_its_bounds_and_tells_the_largest()
    {
        Label text = Add<Label>();
        text.Text = new string('字', 12);
        LayoutContentSizeFitter fitter = text.Owner.AddComponent<LayoutContentSizeFitter>();
        (fitter.component, fitter.resizeWidth, fitter.maxWidth) = (text, true, 250);
        fitter.controlledResizeComponent.Add(new() { transform = Add<Image>().Transform, autoWidth = true, minWidth = 400, maxWidth = 200 });
        // Where the bounds contradict each other the smallest width wins, so the image gets 400,
        // and that is returned as the largest. UpdateSize is evaluated first, so the text's width
        // is read after it was limited to 250.
        Assert.Equal((400, 250), (fitter.UpdateSize().x, text.Transform.Rect.width));
    }

    [Fact]
    public void Season_replaces_its_folder_in_the_paths()
    {
        PassportImageLink link = Add<PassportImageLink>();
        B3Image image = Add<B3Image>();
        link.imageMappers.Add(new() { image = image, path = "Language/S2/Banner_s10" });
        link.SetPassportId(0);
        Assert.Equal("", image.languageKey);
        link.SetPassportId(5);
        // Both the folder and the ending change. The whole number is replaced, s10 becoming s5,
        // and the new s is a small one.
        Assert.Equal("Language/s5/Banner_s5", image.languageKey);
    }

    [Fact]
    public void Colour_tags_fade_with_their_text()
    {
        Label text = Add<Label>();
        text.Owner.AddComponent<RichTextAlphaUpdater>();
        text.Text = "<color=#AABBCCFF>a</color><color=#aabbcc>b</color>";
        text.Color = new(1, 1, 1, 0.5f);
        // Half of 255 is 127.5, cut to 127 or 7f. Only the tag with eight digits carries an alpha;
        // the one with six stays as it was.
        Assert.Equal("<color=#AABBCC7f>a</color><color=#aabbcc>b</color>", text.Text);
    }
}
