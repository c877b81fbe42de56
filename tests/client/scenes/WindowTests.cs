using Engine;

namespace ClientTests;

/// <summary>The program in a real window, on a screen that may be a virtual one, and hands on that screen's mouse and keys.</summary>
public sealed class WindowTests() : SceneTest("Blocks", Video.Window)
{
    const string Dialog = "Canvas/Dialog/";

    [Fact]
    public void Window_shows_what_is_drawn_without_one()
    {
        using (var hands = new ScreenHands()) hands.MoveTo(Vector2.one);
        Picture shown = Shoot();
        OpenAgain(Video.Offscreen);
        Assert.Equal(0, Difference(shown, Shoot(), "Canvas"));
    }

    [Fact]
    public void Window_answers_a_click_and_a_typed_text()
    {
        using var hands = new ScreenHands();
        hands.Click(At(Dialog + "Tabs/Small"));
        StepUntil(() => Get<Toggle>(Dialog + "Tabs/Small").On);
        hands.Click(At(Dialog + "Field"));
        StepUntil(() => Get<InputField>(Dialog + "Field").Focused);
        foreach (char character in "羽毛球")
        {
            string before = Get<InputField>(Dialog + "Field").Text;
            hands.Type(character);
            StepUntil(() => Get<InputField>(Dialog + "Field").Text == before + character);
        }
    }
}
