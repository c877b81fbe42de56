/*
 * Drives the in-game command console as a player would, and checks what it offers, what it sends
 * and what it remembers. Each test starts a game and chains key presses and waits on the player;
 * whatever lives in the scene is read inside the game through Ask. The other end is checked from
 * outside, by the packets sent, the server's sessions and the history file on disk. The steps of a
 * test build on each other, since the command history grows with each one.
 */
using System.Text;
using Newtonsoft.Json;
using VTPublic.GM;
using VTPublic.XQ.GM;

namespace GameTests;

public sealed class ConsoleTests : GameTest
{
    static string[] Listed() => [.. Scene.FindComponents<Label>().Where(label => label.Name == "TextCmd").Select(label => label.Text)];

    [Fact]
    public void Commands_run_are_found_by_typing_and_are_remembered()
    {
        Player player = Start().EnterHall()
            .Do(() => GMMgr.Instance.AddClientTestCmd("测试", "name", "说出参数", words => GMMgr.Instance.AddInfo($"[{string.Join('|', words)}]")));

        Assert.NotEmpty(player.Hit(Key.F1).WaitFor("GMPanel").Ask(Listed));
        // Two spaces leave an empty first word, so "#name  1" arrives as "" and "1" and is joined
        // to "[|1]".
        player.Type("#name 1 2").Hit(Key.Return).WaitFor("[1|2]").Press("ScrollViewGroup/最近").Command("#name  1").WaitFor("[|1]");
        player.Command("#fsp").WaitFor("客户端指令fsp不存在").Command("setlevel 8").WaitFor("指令格式不正确");
        player.Command("$additem 1001 5").WaitFor("No such command: $additem").Picture("console");
        // The length goes into the expected packet as a single byte, so this JSON has to stay
        // below 256 bytes.
        byte[] device = Encoding.UTF8.GetBytes($$"""{"devicename":"{{Convert.ToBase64String(Encoding.UTF8.GetBytes(Environment.MachineName))}}"}""");
        Assert.Contains(Convert.ToHexStringLower([209, 52, (byte)device.Length, 0, .. device, .. "additem 1001 5"u8]), Packets);
        // Newest first. The unknown #fsp is kept, while "setlevel 8", turned down for its format,
        // is not.
        string[] recent = ["$additem 1001 5", "#fsp", "#name  1", "#name 1 2"];
        Assert.Equal(recent, player.Ask(Listed));

        Assert.Equal(["$grey 1"], player.Type("GMPanel/InputField", "灰屏").Ask(Listed));
        Assert.Equal(recent, player.Press("ButtonDelete").Ask(Listed));
        player.Press("ScrollViewGroup/服务器").Press("$time").Press("ButtonExecute").WaitFor("开始执行指令:$time");
        Assert.Contains("$cut", player.Ask(Listed));
        Secret("abc12345");
        player.Command("$account 13900139000 abc12345");

        // With $account before them these 19 make 20 entries, which pushes out all older ones.
        // Running "#name 3" again then moves it to the front instead of adding a 21st.
        for (int i = 0; i < 19; i++) player.Type("GMPanel/InputField", $"#name {i}").Hit(Key.Return);
        player.Command("#name 3").Hit(Key.Escape).WaitUntilGone("GMPanel");
        string[] kept = JsonConvert.DeserializeObject<string[]>(File.ReadAllText(Directory.GetFiles(player.Data, "cmd.his", SearchOption.AllDirectories).Single()))!;
        // The last entry shows that $account is stored without its second word, the password.
        Assert.Equal((20, "#name 3", "#name 18", "$account 13900139000"), (kept.Length, kept[0], kept[1], kept[^1]));

        player.Kill();
        Assert.Equal(kept, player.Start().WaitFor("GUI_Role").Press("BtnConsole").Ask(Listed));
    }

    [Fact]
    public void Console_takes_the_keys_from_a_chat_and_replaces_its_last_command_also_beside_a_gamepad()
    {
        // Path and text in one string prove both that the console's field has the keys and that
        // "#two" replaced "#one" instead of following it.
        static string Typed() => Eyes.PathOf(Hands.Field!.Transform) + Hands.Field.Text;

        Player player = Start().EnterHall().Sticks(Vector2.zero).Press("ChatBar").Type("GUI_Chat/Field", "hello");
        foreach (string command in (string[])["#one", "#two"])
        {
            Assert.EndsWith("GMPanel/InputField" + command, player.Hit(Key.F1).WaitFor("GMPanel").Type(command).Ask(Typed), StringComparison.Ordinal);
            player.CloseConsole();
        }
    }

    static bool IsGrey()
    {
        // Looks at every tenth pixel each way; one with unequal red, green and blue settles it.
        Picture picture = GameProcess.Draw();
        for (int x = 0; x < picture.Width; x += 10)
            for (int y = 0; y < picture.Height; y += 10)
                if (picture.GetPixel(x, y) is var color && (color.r != color.g || color.g != color.b)) return false;
        return true;
    }

    [Fact]
    public void Server_acts_on_its_commands()
    {
        Player player = Start().EnterHall();
        string[] offered = player.Ask(() => GMDataMgr.Instance.CmdDict.Values.SelectMany(group => group.Keys).Where(command => command[0] == '$').ToArray());
        // Only the bare name is looked up: "$grey 1" becomes "grey".
        Assert.All(offered, command => Assert.Contains(command[1..].Split(' ')[0], Servers.Game.Commands.Keys));

        player.Command("#charge").WaitFor("参数不对，例如 #charge 8 5").Command("#charge a b");
        player.Command("$grey").WaitFor("$grey 1 or 0").Command("$grey 1").Until(IsGrey).Command("$grey 0").Until(() => !IsGrey());
        player.Command("$prompt 再来一局？").Press("ButtonCancel").WaitFor("Question 1: button 2");

        Peers.Session before = Servers.Game.Players.Single();
        player.Command("$cut");
        // A session other than the one noted before the cut means that the game has connected
        // again.
        Until(() => Servers.Game.Players.Any(session => session != before));
        player.CloseConsole().Press("BtnMatch").WaitFor("GUI_Match");
    }
}
