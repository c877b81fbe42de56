/*
 * Draws images, masks, labels and groups on a canvas of 200 x 100 pixels and compares pixels with
 * expected colours. The constructor paints tiny pictures under the names that templates use; Make
 * then puts a template on the canvas and Shows draws a frame and looks at it. Further tests change
 * something between frames: a group's alpha, the position of a scrolling list, or the scale of the
 * canvas.
 */
using Engine;

namespace EngineTests;

public class CanvasPictureTests : DrawnCanvas
{
    public CanvasPictureTests()
    {
        // Red corners, green edges and a blue middle, each 2 pixels wide like the borders given
        // below, so a pixel's colour tells which of the nine parts was drawn there.
        Picture plate = Paint("rrggrr", "rrggrr", "ggbbgg", "ggbbgg", "rrggrr", "rrggrr");
        // Smoothing would mix neighbouring colours, and places close to an edge would no longer be
        // pure.
        plate.Smooth = false;
        Assets["Plate"] = new Sprite(plate, new Rect(0, 0, 6, 6), new Vector2(0.5f, 0.5f), 100, new Vector4(2, 2, 2, 2));
        // Only the white frame counts as mask; its clear middle must let nothing through.
        Picture hole = Paint("wwww", "w..w", "w..w", "wwww");
        hole.Smooth = false;
        Assets["Hole"] = new Sprite(hole, new Rect(0, 0, 4, 4), new Vector2(0.5f, 0.5f));
        // With uv=0,0,2,1 the two pixels are shown twice over a width of 80, which makes four
        // bands of 20: red, blue, red, blue. Without Repeat the second half would not start anew.
        Picture stripes = Paint("rb");
        (stripes.Smooth, stripes.Repeat) = (false, true);
        Assets["Stripes"] = stripes;
        var fine = new Picture(17, 16, mipMaps: true);
        // White and black columns take turns. Averaged in linear light they give about 0.5, stored
        // as #bc; averaging the stored values would give about #80.
        for (int i = 0; i < 17 * 16; i++) fine.SetPixel(i % 17, i / 17, i % 17 % 2 == 0 ? Color.white : Color.black);
        Assets["Fine"] = fine;
    }

    /// <summary>
    /// Ends in a line break so that an indented child can follow directly.
    /// </summary>
    const string White = "A  size=100,50\n  + Image\n";

    /// <summary>
    /// An object of 100 x 50 at 20,10 reaches from -30 to 70 and from -15 to 35, so the places lie
    /// one pixel inside or outside. For the faded group, alpha 0.5 times 0x80/255 is about 0.25:
    /// blue over white leaves red and green at 0.75, or #bf. Nested masks leave their overlap: -20
    /// to 20 and 10 to 50 give 10 to 20.
    /// </summary>
    [Theory]
    [InlineData("A  size=100,50  at=20,10\n  + Image  color=#ff8000", "-29,-14=#ff8000 69,34=#ff8000 -31,10=#000000 20,36=#000000")]
    // Borders keep their size, the middle grows
    [InlineData("A  size=100,50\n  + Image  sprite=Plate  mode=Sliced", "-49,24=#ff0000 -47,24=#00ff00 -49,0=#00ff00 0,0=#0000ff 47,-22=#0000ff 49,-25=#ff0000")]
    [InlineData("A  size=60,60\n  + Image  sprite=Plate", "-25,25=#ff0000 0,25=#00ff00 0,0=#0000ff")]
    [InlineData("A  size=100,50\n  + Image  mode=Filled  fill=0.3  sprite=Plate", "-40,0=#00ff00 0,0=#000000")]
    // Blended as in a picture editor: in linear light it would be lighter
    [InlineData(White + "  B  size=50,50\n    + Image  color=#00000080", "0,0=#7f7f7f 30,0=#ffffff")]
    [InlineData(White + "  B  size=50,50\n    + CanvasGroup  alpha=0.5\n    + Image  color=#0000ff80", "0,0=#bfbfff")]
    // Below a mask only what lies in it
    [InlineData("A  size=40,40\n  + RectMask\n  B  size=100,10\n    + Image", "-19,0=#ffffff 19,0=#ffffff 21,0=#000000 -21,0=#000000")]
    [InlineData("A  size=40,40\n  + RectMask\n  B  size=40,40  at=30,0\n    + RectMask\n    C  size=100,10\n      + Image", "11,0=#ffffff 19,0=#ffffff 21,0=#000000 9,0=#000000")]
    [InlineData("A  size=80,80\n  + Image  sprite=Hole  color=#ff0000\n  + Mask\n  B  size=80,20\n    + Image", "-30,0=#ffffff 0,0=#000000 -30,30=#ff0000")]
    [InlineData("A  size=80,80\n  + Image  sprite=Hole\n  + Mask  showGraphic=false\n  B  size=40,40  at=-20,0\n    + Image\n    + Mask\n    C  size=100,100\n      + Image  color=#0000ff",
        "-30,10=#0000ff -30,30=#000000 -10,10=#000000 30,10=#000000")]
    // Behind a mask all is as before
    [InlineData("A\n  B  size=20,20  at=-50,0\n    + Image\n    + Mask\n    C  size=99,99\n      + Image  color=#ff0000\n  D  size=20,20  at=50,0\n    + Image", "-50,0=#ff0000 -65,0=#000000 50,0=#ffffff")]
    [InlineData("A  size=80,40\n  + RawImage  texture=Stripes  uv=0,0,2,1", "-35,0=#ff0000 -5,0=#0000ff 5,0=#ff0000 35,0=#0000ff")]
    // Far smaller than it is, each pixel gets the light of many
    [InlineData("A  size=4,4\n  + RawImage  texture=Fine", "-1,-1=#bcbcbc 0,0=#bcbcbc 1,1=#bcbcbc")]
    // The last one is on top, but for canvases with an order of their own
    [InlineData("A\n  B  size=9,9\n    + Image  color=#ff0000\n  C  size=9,9\n    + Image  color=#0000ff", "0,0=#0000ff")]
    [InlineData("A\n  B  size=9,9\n    + Canvas  ownOrder=true  sortOrder=1\n    + Image  color=#ff0000\n  C  size=9,9\n    + Image  color=#0000ff", "0,0=#ff0000")]
    // A full block fills its line
    [InlineData("A  size=200,40\n  + Label  size=40  align=Middle  text=■<color=red>■</color><color=#0000ff>■</color>", "-40,0=#ffffff 0,0=#ff0000 40,0=#0000ff")]
    [InlineData("A  size=200,40\n  + Label  size=40  align=Middle  text=■  color=#ff0000\n  + Outline  color=#0000ff  distance=4,4", "0,0=#ff0000")]
    public void Canvas_draws(string template, string pixels)
    {
        Make(template);
        Shows(pixels);
    }

    [Fact]
    public void Group_fades_a_canvas_with_its_own_order()
    {
        SceneObject group = Make("Group\n  + CanvasGroup\n  Apart\n    + Canvas  ownOrder=true\n    + Image");
        Shows("0,0=#ffffff");
        // The canvas below has an order of its own, yet the group's alpha must reach it. As it was
        // drawn once already, the change alone has to bring about the new picture.
        group.GetComponent<CanvasGroup>()!.Alpha = 0;
        Shows("0,0=#000000");
    }

    [Fact]
    public void List_that_scrolls_allocates_nothing()
    {
        SceneObject list = Make("A  size=100,80\n  + RectMask\n  B  size=100,500");
        // Rows stand 25 apart, from -250 to 225, so moving the list brings others under the mask.
        // Transform[0] is B, the part that scrolls.
        for (int i = 0; i < 20; i++) Make($"Row  size=100,20  at=0,{25 * i - 250}\n  + Image\n  Name  size=90,20\n    + Label  text=Row", list.Transform[0]);
        long allocated = 0;
        for (int i = 0; i < 100; i++)
        {
            // Holds the count before the frame, then the difference. Every round overwrites it, so
            // only the hundredth is judged, and the earlier ones may still allocate while things
            // warm up.
            allocated = GC.GetAllocatedBytesForCurrentThread();
            list.Transform[0].AnchoredPosition += Vector2.up;
            Step();
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        Assert.Equal(0, allocated);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Text_fits_its_object_whatever_the_scale_of_the_canvas(bool active)
    {
        CanvasScaler scaler = Canvas.Owner.AddComponent<CanvasScaler>();
        (scaler.Match, scaler.Reference) = (0, new Vector2(183, 100));
        SceneObject text = Make("Text\n  + Label  size=26  wrap=true  text=发球过网对方接球谁让球落地\n  + SizeFitter  fitWidth=true");
        Label label = text.GetComponent<Label>()!;
        Step();
        // When switched off, the text misses the change of scale and must fit itself once it is
        // back. The step before has already given it a width for the old scale, which would be
        // wrong if kept.
        text.Active = active;
        foreach (float width in (float[])[200, 151, 90])
        {
            scaler.Reference = new Vector2(width, 100);
            Step();
            text.Active = true;
            Step();
            // Measured without a limit, the text has the width of a single line, and the fitter
            // must give just that at each scale.
            Assert.Equal(label.Measure(label.Text, float.PositiveInfinity).Width, text.Transform.Rect.width, 0.01f);
            text.Active = active;
        }
    }
}
