/*
 * Checks the short messages that TipsManager puts on the screen: how many stay, where they stand,
 * when they go and when one replaces another. Show asks for a message and steps the client so that
 * the toast exists, then Seen and Texts read the scene from the oldest toast to the newest. The
 * game can also take over the display through two static callbacks, which must be reset
 * afterwards.
 */
using Engine;
using EngineTests;
using VTPublic.UI;

namespace ClientTests;

public sealed class ToastTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    static readonly Dictionary<string, string> Three = new() { ["{0}"] = "3" };

    static void Show(string message, Dictionary<string, string>? values = null)
    {
        TipsManager.Instance.EasyShowPrompt(message, values);
        Step(2);
    }

    /// <summary>The toasts on the screen, the oldest first.</summary>
    static List<Tips> Seen => Scene.FindComponents<Tips>();

    static string Texts => string.Join(' ', Seen.Select(tips => tips.Transform.Child<PubText>("TextTips").Text));

    [Fact]
    public void Newer_toast_pushes_the_older_ones_up()
    {
        Show("一");
        Show("二");
        Show("三");
        // Two toasts are the limit here; the third pushes out the oldest.
        Assert.Equal("二 三", Texts);

        // Gives the older toast time to finish its way up before positions are compared.
        Step(30);
        List<Tips> seen = Seen;
        Assert.Equal(new Vector2(0, -74), seen[1].Transform.AnchoredPosition);
        Assert.Equal(new Vector2(0, -74 + seen[1].Transform.Rect.height + 5), seen[0].Transform.AnchoredPosition);

        Step(110);    // 2.8 s
        Assert.Equal("二 三", Texts);
        // 140 steps are the 2.8 s noted above, so this reaches about 3.6 s, and both toasts have
        // to end in between.
        Step(40);
        Assert.Empty(Seen);
    }

    [Fact]
    public void Toast_takes_the_place_of_an_equal_one()
    {
        Show("还剩{0}次");
        Show("还剩{0}次", Three);
        Assert.Equal("还剩{0}次 还剩3次", Texts);
        Show("还剩{0}次", new() { ["{0}"] = "3" });
        Assert.Equal("还剩{0}次 还剩3次", Texts);
        // The second toast was replaced by the third although the values came in another
        // dictionary, so equality goes by content.
        Assert.Equal(["tips_item_1", "tips_item_3"], Seen.Select(tips => tips.Name));
        // An empty message makes no toast and removes none.
        Show("");
        Assert.Equal(2, Seen.Count);
    }

    [Fact]
    public void Long_text_wraps()
    {
        Show("短");
        Show(string.Concat(Enumerable.Repeat("很长的一句话", 6)));
        Assert.True(Seen[0].Transform.Rect.width < 120);
        Assert.Equal(580, Seen[1].Transform.Rect.width);
        Assert.True(Seen[1].Transform.Rect.height > 60);

        Show("短");
        Step(30);
        (Transform upper, Transform lower) = (Seen[0].Transform, Seen[1].Transform);
        // Compares the top edge of the lower toast with the bottom edge of the upper one. The gap
        // is 5 whatever their heights, which differ here.
        Assert.Equal(lower.AnchoredPosition.y + lower.Rect.y + lower.Rect.height + 5, upper.AnchoredPosition.y + upper.Rect.y, 0.01f);
    }

    [Fact]
    public void Game_may_show_prompts_itself()
    {
        string heard = "";
        TipsManager.ActShowPrompt = text => heard = text;
        TipsManager.MutiLanActShowPrompt = (key, values) => heard = $"{key} {values!["{0}"]}";
        try
        {
            Show("{0}加{0}", Three);
            // Without the multilingual flag the game gets the finished text, with both
            // placeholders filled; with it, the raw key and the values.
            Assert.Equal("3加3", heard);
            TipsManager.Instance.isMutilingualism = true;
            Show("{0}加{0}", Three);
            Assert.Equal("{0}加{0} 3", heard);
            Assert.Empty(Seen);
        }
        finally { (TipsManager.ActShowPrompt, TipsManager.MutiLanActShowPrompt) = (null, null); }
    }
}
