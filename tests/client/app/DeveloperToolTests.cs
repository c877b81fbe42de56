/*
 * Tries the helpers for development: shell lines and programs, the sheet of guide texts, JSON
 * files and profiler regions. The tests do not depend on one another and call static functions
 * directly. They still need a running client, because the folders they write to come from
 * App.Options, which the start sets.
 */
using System.ComponentModel;
using System.Diagnostics;
using Engine;
using EngineTests;
using Utility;
using Cmd = Assets.VTPublic.Cmd;

namespace ClientTests;

public sealed class DeveloperToolTests : RunningClient
{
    /// <summary>
    /// Three million bytes are far more than a pipe holds. If either stream were left unread, the
    /// shell would block and never reach what follows.
    /// </summary>
    const string MuchToBoth = "head -c 3000000 /dev/zero >&2 && head -c 3000000 /dev/zero";

    static string Folder => Directory.CreateDirectory(App.Options.PersistentFolder).FullName;

    /// <summary>
    /// The time limit turns a hang into a failure: unread error output would block the second line,
    /// and a standard input left open would keep cat waiting.
    /// </summary>
    [Theory]
    [InlineData("echo '羽毛 球' | tr ' ' -", "羽毛-球\n")]
    [InlineData("head -c 3000000 /dev/zero >&2 && echo whole", "whole\n")]
    [InlineData("cat; echo nothing to read", "nothing to read\n")]
    public async Task Shell_gives_its_output(string line, string output) => Assert.Equal(output, await Task.Run(() => Cmd.RunCmd(line)).WaitAsync(OtherThreads.Hang));

    [Fact]
    public void Program_gets_its_line_and_may_write_what_it_likes()
    {
        string done = Path.Combine(Folder, "done");
        Cmd.RunProgram("/bin/sh", $"{MuchToBoth} && touch '{done}'");
        // The file is made after both streams have been written out, so its presence shows that
        // the program came to its end.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(done), OtherThreads.Hang));
        Assert.Throws<Win32Exception>(() => Cmd.RunProgram("no-such-program"));
    }

    [Fact]
    public void Sheet_is_saved_in_the_order_of_its_ids()
    {
        const string Title = "id\tkey\tsummary\t简体\t繁體\t<CR>\n";
        // The sheet lies beside the data folder, not in it, so its path is found from the folder
        // above.
        App.Options.DataFolder = Path.Combine(Folder, "data");
        string sheet = Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "LoadData/serverfile/session/global/15")).FullName, "guidelanguage.txt");
        File.WriteAllText(sheet, Title + "41\tb\tlater\t旧\t舊\t<CR>\n7\tk\ts\tx\t\t<CR>\n");

        // No row has this key, so it gets 42, one above the highest id. The line break is dropped
        // and the tab becomes a blank, since both would tear the row apart.
        GuideSheetDataManager.SetLine("new", "一\r\n二\t三", "added");
        // An existing key gets just its 简体 text replaced; the summary given here is not used.
        GuideSheetDataManager.SetLine("b", "新", "ignored");
        GuideSheetDataManager.SaveSheet();

        Assert.Equal(Title + "7\tk\ts\tx\t\t<CR>\n41\tb\tlater\t新\t舊\t<CR>\n42\tnew\tadded\t一二 三\t\t<CR>\n", File.ReadAllText(sheet));
    }

    [Fact]
    public void Json_goes_into_a_folder_that_is_made_for_it()
    {
        string file = Path.Combine(Folder, "new/folder/score.json"), json = JsonTools.SerializeJson(new { score = 21 }, file, isFormat: false);

        Assert.Equal(("""{"score":21}""", json), (json, File.ReadAllText(file)));
    }

    [Fact]
    public void Maps_of_the_logic_come_back_from_their_json()
    {
        const string Json = """{"单打":{"晨风":["21","19"]}}""";
        // Writing what was read must give the same text, through three levels of generic types.
        Assert.Equal(Json, ShieldHFJsonMethod.ToJson(ShieldHFJsonMethod.ToObject<Dictionary<string, Dictionary<string, List<string>>>>(Json)));
    }

    [Fact]
    public void Marked_regions_reach_a_tracing_tool_inside_each_other()
    {
        // Regions are noted as they end, so the inner one comes first. AllData is needed because
        // an ActivitySource creates no activity unless a listener samples it.
        List<string> ended = [];
        using var tool = new ActivityListener
        {
            ShouldListenTo = source => source.Name == "Game",
            Sample = (ref _) => ActivitySamplingResult.AllData,
            ActivityStopped = region => ended.Add($"{region.Parent?.OperationName}/{region.OperationName}"),
        };
        ActivitySource.AddActivityListener(tool);

        ProfilerUtility.BeginSample("match");
        ProfilerUtility.BeginSample("rally");
        // Two regions are open and three ends follow; the third finds nothing open and reports
        // nothing.
        for (int i = 0; i < 3; i++) ProfilerUtility.EndSample();
        Assert.Equal(["match/rally", "/match"], ended);
    }
}
