using Engine;
using Q7B3;
using Q7B3.UI;

namespace GameTests;

public sealed class SampleTests : GameTest
{
    static string Digits() => string.Join(' ', Eyes.Get<ImageNum>("Number").Owner.FindAllBelow<Image>().Select(digit => digit.Name));

    [Fact]
    public void Logic_drives_lists_pages_and_widgets()
    {
        Player player = Start(PlatformKind.Android).EnterHall().Command("#samples").WaitFor("Grid/11").WaitFor("1.1.1");
        player.Drag(player.PlaceOf("Grid"), new(0, 300), frames: 4).WaitFor("Grid/40");

        player.Drag(player.PlaceOf("Carousel"), new(-400, 0), frames: 30).Step(40, 0.05f);
        Assert.Equal($"{player.Ask(() => Eyes.Get<Scroller>("Carousel").Position)}", player.Ask(Digits));
        Assert.NotEqual("0", player.Ask(Digits));

        player.Drag(player.PlaceOf("Stick"), new(100, 0));
        Assert.Equal("1 2 dot 5", player.Ask(Digits));

        player.Press("Link").Until(() => Eyes.Get<Toggle>("Dot2").On);
        player.Until(() => Eyes.Get<VideoPlayer>("Film").Frame is > 3 and < 12).Picture("samples");
        Assert.True(player.Ask(() => Colourfulness(Eyes.MiddleOf(Eyes.Find("Film")[0]) + new Vector2(-90, 50))) > 0.05f);
        player.Until(() => Eyes.Get<Image>("Faces").Sprite!.Name == "Avatar4");
        player.Press("Root").WaitUntilGone("1.1");
    }

    static float Colourfulness(Vector2 at)
    {
        Color pixel = GameProcess.Draw().GetPixel((int)at.x, (int)at.y);
        return Math.Abs(pixel.r - pixel.g) + Math.Abs(pixel.g - pixel.b);
    }

    [Fact]
    public void Launch_picture_moves()
    {
        Player player = NewPlayer().Launch().WaitFor("GameStartBG");
        (string playing, float moved) = player.Ask(() =>
        {
            Skeleton skeleton = Eyes.Get<Skeleton>("GameStartBG");
            skeleton.GetCurrent(0)!.Advance(2);
            return (skeleton.GetCurrent(0)!.Name, Eyes.Find("GameStartBG/Figure")[0].AnchoredPosition.y);
        });
        Assert.Equal("stand2", playing);
        Assert.InRange(moved, -10, -5);
        player.PictureNow("launch-skeleton");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Grey_status_of_the_last_run_holds_in_the_scenes_after_the_launch(int status)
    {
        Player player = NewPlayer().Launch().WaitFor("GameStartBG").Do(() => GameSettingIni.Instance.SetInt("iGreyStatus", status)).PassLaunchScreen().Step(2);
        Assert.Equal(status == 1, player.Ask(() => Colourfulness(new(20, 700))) < 0.02f);
    }
}
