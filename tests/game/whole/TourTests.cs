/*
 * Walks through the game as a new guest: first each button that can be pressed in the hall, then
 * each row on two pages of the settings. The names are read from the screen, and GoThrough opens
 * each, checks that new text appears, takes a picture and goes home. Every walk therefore starts
 * in the hall. At the end the game, idle in the hall, must show a stretch of frames without any
 * allocation.
 */
namespace GameTests;

/// <summary>All features in one game. The doors are found by looking, so a new one is gone through too.</summary>
public sealed class TourTests : GameTest
{
    [Theory]
    [InlineData(PlatformKind.Windows, "简体中文")]
    [InlineData(PlatformKind.Android, "繁體中文")]
    [InlineData(PlatformKind.IPhone, "简体中文")]
    public void Every_door_of_the_hall_and_the_settings_opens_and_leads_back(PlatformKind platform, string language)
    {
        Player player = Start(platform).SignInAsGuest().MakeRole("晨风").EnterRole();
        player.Press("BtnSettings").Press("Settings_Language/Control").Press($"Dropdown List/{language}").GoHome();

        void GoThrough(string door)
        {
            string[] before = player.Texts;
            player.Press(door);
            // Only a text that was not there before counts as opened; texts that merely vanish do
            // not.
            Until(() => player.Texts.Except(before).Any(), () => $"{door} opens nothing");
            Pass(1);
            if (player.Ask(() => Scene.FindComponent<StandIns.PageView>() != null)) player.WaitForPage("");
            player.Picture($"tour-{platform}-{door.Split('/')[^1]}").GoHome();
        }

        string[] doors = player.Ask(() => ButtonsOf("GUI_Hall"));
        // These four must be among the doors, else a search that finds too little would pass
        // unnoticed.
        Assert.Superset(new HashSet<string>(["Card", "BtnShop", "BtnSettings", "BtnMatch"]), doors.ToHashSet());
        foreach (string door in doors) GoThrough($"GUI_Hall/{door}");

        foreach (string page in (string[])["Account", "Help"])
        {
            Player OpenPage() => player.Press("BtnSettings").Press($"Tabs/{page}");

            string[] rows = OpenPage().Ask(() => Eyes.Find("GUI_Settings/Content")[0].Owner.FindAllBelow<Button>().Select(row => row.Owner.Name).ToArray());
            Assert.NotEmpty(rows);
            player.GoHome();
            foreach (string row in rows)
            {
                // GoThrough has ended in the hall, so the page is opened anew for each row.
                OpenPage();
                GoThrough(row);
            }
        }

        // Pings and the like come now and then, so the quietest seconds count.
        Pass(30);
        // One sample of 25 frames without a byte among the twenty is enough; a steady allocation
        // would show in them all.
        Assert.Equal(0, Enumerable.Range(0, 20).Min(_ => player.Ask(() => GameProcess.BytesOfFrames(25))));
    }

    static string[] ButtonsOf(string screen) => [.. Monkey.Pressable().Where(control => control.IsBelow(Eyes.Find(screen)[0])).Select(control => control.Name)];
}
