/*
 * Checks the athlete's figure that is rendered into a picture on the profile card: its colours,
 * its turning by drag, its place in the scene and the size of its texture.
 */
namespace GameTests;

public sealed class ProfileTests : GameTest
{
    /// <summary>
    /// Looked up at each use, so it finds the new figure after the card has been closed and
    /// reopened.
    /// </summary>
    static Transform Model => Eyes.Get<UIModelRenderer>("GUI_Profile").Model!.Transform;

    [Fact]
    public void Figure_stands_lit_in_its_picture_and_gives_its_place_back()
    {
        Player player = Start().EnterHall().Press("GUI_Hall/Card").WaitFor("GUI_Profile/晨风").Picture("profile");
        Vector2 middle = player.Reach("GUI_Profile/Figure");
        (Color shirt, Color ground) = player.Ask(() =>
        {
            Picture screen = GameProcess.Draw();
            return (screen.GetPixel((int)middle.x, (int)middle.y + 50), screen.GetPixel((int)middle.x - 180, (int)middle.y));
        });
        Assert.True(shirt is { r: > 0.7f, g: > 0.5f, b: < 0.4f }, $"{shirt} is not yellow");
        Assert.True(ground is { r: > 0.62f and < 0.66f, g: > 0.87f and < 0.91f }, $"{ground} is not the card's colour");

        float facing = player.Ask(() => Model.LocalEulerAngles.y);
        // A drag of 100 to the right turns the figure by -60 degrees, 0.6 for each unit, give or
        // take 7.
        Assert.Equal(facing - 60, player.Drag(middle, new(100, 0)).Ask(() => Model.LocalEulerAngles.y), 7f);

        Vector3 place = player.Ask(() => Model.Parent!.Position);
        player.Hit(Key.Escape).WaitUntilGone("GUI_Profile").Press("GUI_Hall/Card").WaitFor("GUI_Profile").Step(2);
        // A place that was not given back would put the second figure somewhere else.
        Assert.Equal((new Vector3(220, 220, 220), place), (place, player.Ask(() => Model.Parent!.Position)));
    }

    [Fact]
    public void Texture_has_the_whole_pixels_of_its_rectangle() => Assert.Equal((300, 200), Start().EnterHall().Press("GUI_Hall/Card").WaitFor("GUI_Profile").Ask(() =>
    {
        UIModelRenderer second = EngineObject.Copy(Eyes.Get<UIModelRenderer>("GUI_Profile"));
        // Fractions are cut off, not rounded: 300.7 must give 300, where rounding would give 301.
        second.Transform.SizeDelta = new(300.7f, 200.2f);
        GameProcess.Step();
        Texture texture = second.Owner.GetComponent<RawImage>()!.Texture!;
        return (texture.Width, texture.Height);
    }));
}
