/*
 * Runs the starter program as a separate process and checks its exit code, its printed lines and
 * the reports it writes. A test usually writes an XML configuration with Configure, calls Check
 * with a command and then loads the result with Read. The tests expect exit code 0 when the
 * command succeeds, 1 when an asset breaks a limit or is missing, and 2 when the command could not
 * do its work. The configuration has to be in place before Check, since the process reads it from
 * disk.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Text.Json.Nodes;
using ResourceTool;
using Dynamic = ResourceTool.Dynamic;
using Particle = ResourceTool.Particle;
using Pixel = ResourceTool.RenderPixelStatistical;
using Views = ResourceTool.SceneStatistical;

namespace ToolTests;

/// <summary>The checkers as a person runs them.</summary>
public sealed class CheckerTests : ToolTest
{
    /// <returns>What the starter has printed.</returns>
    string Check(int exitCode, params string[] words)
    {
        string[] command = [Path.Combine(AppContext.BaseDirectory, "starter.dll"), "--package", Package, "--project", Project, "--out", Out, .. words];
        using Process starter = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Standard output comes first in the returned text and errors follow, whatever order they
        // were printed in. The assertion below includes this text, so a wrong exit code shows what
        // the program said.
        string printed = starter.StandardOutput.ReadToEnd() + starter.StandardError.ReadToEnd();
        starter.WaitForExit();
        Assert.True(starter.ExitCode == exitCode, $"It ended with {starter.ExitCode}:\n{printed}");
        return printed;
    }

    string ConfigFile(string checker) => $"{Data}/GameToolConfig/{checker}/Config.xml";

    void Configure<T>(string checker, T config) => FileUtils.WriteStringFile(ConfigFile(checker), XmlConfigBase.Serialize(config));

    T Read<T>(string path) where T : class => XmlConfigBase.DeSerialize<T>(File.ReadAllText($"{Out}/tmp/{path}"))!;

    /// <summary>
    /// Builds a group in which only the average number of batches is limited, to 1, so an asset
    /// with two batches fails for exactly one reason.
    /// </summary>
    static Dynamic.DynamicCheckElementConfig OneBatch(string tag, params string[] assets) => new()
    {
        Tag = tag,
        ResourcePath = [.. assets],
        Batches = new() { AverageValue = new(true, 1), ExtremeValue = new() },
        DrawCalls = Off,
        SetPassCalls = Off,
        Vertices = Off,
        Triangles = Off,
        UsedTextureCount = Off,
        UsedTextureMemorySize = Off,
    };

    /// <summary>
    /// Creates new objects on each read, so changing the limits of one counter cannot change
    /// another's.
    /// </summary>
    static Dynamic.DynamicCheckSettingData<int> Off => new() { AverageValue = new(), ExtremeValue = new() };

    [Fact]
    public void Dynamic_checker_counts_and_judges_by_tag_and_fails_what_is_missing()
    {
        // Tag A appears twice with B between, to show that the report merges groups by tag and not
        // by position.
        Configure("DynamicChecker", new Dynamic.DynamicCheckConfig { ConfigElementList = [OneBatch("A", "Test/One"), OneBatch("B", "Test/Gone"), OneBatch("A", "Test/Two")] });
        // The pattern uses (.|\n)* where it has to cross lines, because a dot does not match a
        // line break.
        Assert.Matches("ok +Test/One(.|\n)*FAILED +Test/Two.*\n +Batches 平均值超过上限  当前: 2 阈值: 1(.|\n)*tmp/dynamic/report.xml", Check(1, "dynamic"));

        var report = Read<Dynamic.DynamicCheckReport>("dynamic/report.xml");
        Assert.Equal(["A: One Two", "B: Gone"], report.CheckReportList.Select(group => $"{group.Tag}: {string.Join(' ', group.GroupReportList.Select(asset => asset.Name))}"));
        Assert.Equal((1, 2), (report.PassCount, report.ErrorCount));
        // The failures follow the merged groups: Two belongs to A and so comes before Gone,
        // although the configuration names Gone first.
        Assert.Equal(["Two", "Gone"], report.ElementReportList.Select(failure => Assert.Single(failure.Reason).Name));

        Dynamic.FrameStatisticalData two = report.CheckReportList[0].GroupReportList[1].StatisticalData;
        // The last figure is integer arithmetic from left to right: 4096 / 3 gives 1365.
        Assert.Equal([2, 2, 1, 16, 8, 1, 16 * 16 * 4 * 4 / 3],
            new[] { two.Batches, two.DrawCalls, two.SetPassCalls, two.Vertices, two.Triangles, two.UsedTextureCount, two.UsedTextureMemorySize }.Select(counter => counter.AverageValue));
        // Times differ from run to run, so the test asks only that something was measured.
        Assert.All([two.Fps.AverageValue, two.RenderTime.AverageValue, two.LoadTime.AverageValue, two.InstanceTime.AverageValue, two.SetActiveTime.AverageValue], time => Assert.True(time > 0));

        JsonNode json = JsonNode.Parse(File.ReadAllText(Project + "/gameTool/autoCheckDynamicReport.json"))!;
        Assert.Equal("""{"Name":"Two","Path":"Two","ErrorTitle":"Batches 平均值超过上限","ErrorContent":"当前: 2 阈值: 1","Details":null,"CurrentValue":2}""",
            System.Text.RegularExpressions.Regex.Unescape(json["ElementReportList"]![0]!["Reason"]![0]!.ToJsonString()));
        // JSON has no number for NaN, so the value of the missing asset, which was never measured,
        // is written as a string.
        Assert.Equal("NaN", (string?)json["CheckReportList"]![1]!["GroupReportList"]![0]!["StatisticalData"]!["Fps"]!["AverageValue"]);
        Assert.Equal(Dynamic.ToolStatus.EndCheckDynamicStuff, Read<Dynamic.ToolStatusContent>("dynamic/Status.xml").Status);
    }

    [Fact]
    public void Particle_checker_judges_the_most_that_each_effect_holds()
    {
        Configure("ParticleChecker", new Particle.ParticleCheckerConfig
        {
            ConfigElementList =
            [
                new() { m_GlobalConfig = { m_ParticleFilePathList = ["Test/Enough", "Test/Crowd"] } },
                new() { m_GlobalConfig = { m_ParticleFilePathList = ["Test/Mixed"] }, m_DynamicCheckConfigInfo = { m_MaxTransparentParticleRate = new(true, 70) } },
            ],
        });
        Check(1, "particle");

        var report = Read<CheckReport>("particle/DynamicCheckReport/report.xml");
        // The default limit of 200 particles is inclusive: Enough holds 200 and passes, while
        // Crowd fails with 250. Mixed is judged by its own group's limit of 70 and fails with 75.
        // A passing effect has no reasons, hence the space at the end of its text.
        Assert.Equal(["Enough True ", "Crowd False 最大粒子上限检测未通过 当前: 250 阈值: 200 250", "Mixed False 最大透明粒子上限检测未通过 当前: 75 阈值: 70 75"],
            report.ElementReportList.Select(effect => $"{effect.Name} {effect.IsPass} {string.Join('|', effect.Reason.Select(reason => $"{reason.ErrorTitle} {reason.ErrorContent} {reason.CurrentValue}"))}"));
        Assert.Equal((false, 1), (ReportTool.CheckReportIsPass(report), ReportTool.GetReportPassCount(report)));
        Assert.True(Read<Particle.ToolStatusContent>("particle/Status.xml").IsCmdMod);
    }

    [Fact]
    public void Asset_in_two_groups_is_judged_by_the_limits_of_each()
    {
        Configure("ParticleChecker", new Particle.ParticleCheckerConfig
        {
            ConfigElementList =
            [
                new() { Name = "many", m_GlobalConfig = { m_ParticleFilePathList = ["Test/Enough", "Test/Gone"] } },
                new() { Name = "few", m_GlobalConfig = { m_ParticleFilePathList = ["Test/Enough"] }, m_DynamicCheckConfigInfo = { m_MaxParticleCount = new(true, 10) } },
            ],
        });
        // Enough holds 200 particles, so it passes in the group with the default limit and fails
        // in the one limited to 10. The group's name in brackets tells the two lines apart.
        Assert.Matches(@"ok +Test/Enough \(many\) *\nFAILED +Test/Gone \(many\).*\n +The content does not have it\nFAILED +Test/Enough \(few\).*\n.*200 阈值: 10\n", Check(1, "particle"));

        Dynamic.DynamicCheckElementConfig two = OneBatch("two", "Test/Two");
        // The asset has two batches, so a limit of 2 lets it pass here while the first group,
        // still at 1, fails it.
        two.Batches.AverageValue.Value = 2;
        Configure("DynamicChecker", new Dynamic.DynamicCheckConfig { ConfigElementList = [OneBatch("one", "Test/Two"), two] });
        Assert.Matches(@"FAILED +Test/Two \(one\).*\n +Batches.*\nok +Test/Two \(two\)", Check(1, "dynamic"));
    }

    [Fact]
    public void Pixel_checker_counts_every_layer()
    {
        Configure("RenderPixelStatistical", new Pixel.RenderPixelStatisticalConfig { ResourcePath = ["Test/Full", "Test/Double", "Test/Gone", "Test/Half", "Test/Nothing"] });
        // Overlapping layers add up, so a picture covered twice counts as 200 percent and exceeds
        // the limit of 150. The missing asset also makes the exit code 1.
        Assert.Matches("ok +Test/Full.*\nFAILED +Test/Double.*\n.*200 is above 150\nFAILED +Test/Gone", Check(1, "pixel", "--limit", "RenderPixelPercent=150"));

        List<Pixel.RenderPixelStatisticalData> shown = Read<Pixel.RenderPixelStatisticalReport>("renderPixelStatistical/report.xml").StatisticalList;
        // Five assets were configured but four values are expected: the missing one gets no entry
        // in the list, and the others keep their configured order.
        Assert.Equal([100, 200, 50, 0], shown.Select(asset => Math.Round(asset.StatisticalData.RenderPixelPercent.AverageValue, 3)));
    }

    [Fact]
    public void Pixel_checker_without_its_programs_ends_without_a_report()
    {
        Configure("RenderPixelStatistical", new Pixel.RenderPixelStatisticalConfig { ResourcePath = ["Test/Full"] });
        // Removes the shader programs, so the checker has to stop with 2 and must not leave a
        // report that looks like a result.
        Directory.Delete(Data + "/Tools", recursive: true);

        Assert.Contains("cant' find shader by name PixelSumTool/Shader/CopyTexture.compute", Check(2, "pixel"));
        Assert.False(File.Exists(Out + "/tmp/renderPixelStatistical/report.xml"));
    }

    [Fact]
    public void Scene_checker_visits_the_view_points_that_were_placed()
    {
        Check(0, "view", "Test/Field", "Crowded", "0,0,-10", "0,0,0");
        Check(0, "view", "Test/Field", "Empty", "0,0,-10", "0,0,0");
        Check(0, "view", "Test/Yard", "Near", "0,0,-3", "0,0,0");
        // Uses the name Empty in the same scene again, which has to replace the earlier view
        // point. The first one had the same pose as Crowded, which sees 500 triangles; turned by
        // 180 degrees it sees 0, so the figures below prove the replacement.
        Check(0, "view", "Test/Field", "Empty", "0,0,-10", "0,180,0");
        Picture marks = Picture.Decode(File.ReadAllBytes(Out + "/views.png"))!;
        // The picture written by the view command has to show a pure green pixel somewhere on its
        // middle row.
        Assert.Contains(Enumerable.Range(0, marks.Width), x => marks.GetPixel(x, marks.Height / 2) == Color.green);

        Assert.Matches("FAILED +Test/Field: Crowded.*\n.*Triangles: 500 is above 100\nok +Test/Field: Empty", Check(1, "scene", "--limit", "Triangles=100"));
        Assert.Equal(["Field Crowded 500", "Field Empty 0", "Yard Near 2"], Read<Views.SceneStatisticalReport>("sceneStatistical/report.xml").SceneStatisticalList
            .SelectMany(scene => scene.ViewPointDataList.Select(view => $"{scene.Name} {view.Name} {view.StatisticalData.Triangles.AverageValue}")));
    }

    [Theory]
    [InlineData("<SceneStatisticalConfig>\n<SceneConfigList>\n</SceneStatisticalConfig>", 3)]
    [InlineData("<SceneStatisticalConfig>\n<SceneConfigLst />\n</SceneStatisticalConfig>", 2)]
    public void Broken_configuration_is_told_by_its_line_and_stays(string text, int line)
    {
        FileUtils.WriteStringFile(ConfigFile("SceneStatistical"), text);

        Assert.StartsWith($"{ConfigFile("SceneStatistical")}({line}): ", Check(2, "scene"));
        // The view command edits this same configuration, so it has to refuse a broken one and
        // leave the text as it was.
        Check(2, "view", "Test/Yard", "Near", "0,0,-3", "0,0,0");
        Assert.Equal(text, File.ReadAllText(ConfigFile("SceneStatistical")));
    }

    [Fact]
    public void What_cant_be_done_is_told_apart_from_a_broken_limit()
    {
        FileUtils.WriteStringFile(Out + "/file", "");
        // A plain file stands where the output directory should be. The text "   at " begins the
        // lines of a .NET stack trace, so the user must get a message and no trace.
        Assert.DoesNotContain("   at ", Check(2, "prepare", "--out", Out + "/file"));
        Check(2, "scene", "--limit", "Triangles=NaN");

        string former = Out + "/tmp/sceneStatistical/report.xml";
        // Places an old report first, because a run that fails has to remove it; otherwise it
        // could be taken for the result of that run.
        FileUtils.WriteStringFile(former, "former");
        Check(2, "scene");     // there is no configuration
        Assert.False(File.Exists(former));
    }

    [Fact]
    public void Preparation_sets_the_automatic_check_back()
    {
        Assert.Contains("status file is empty", Check(0, "prepare"));
        // Compares bytes and not text, so a byte order mark or a changed space would fail too.
        Assert.Equal("""{"m_Status":"Idle"}"""u8.ToArray(), File.ReadAllBytes(Project + "/gameTool/autoCheckStatus.json"));
    }

    [Fact]
    public void Developers_components_sum_a_picture_and_a_scene()
    {
        FileUtils.WriteByteFile(Out + "/large.png", new Picture(1024, 1024).EncodePng());
        Assert.Equal(10, Check(0, "pixelsum", Out + "/large.png").Split('\n').Count(line => line.StartsWith("size ", StringComparison.Ordinal)));

        byte[] png = File.ReadAllBytes(Data + "/s2/PixelTest/tmp.png");
        Assert.Equal(1024, Picture.Decode(png)!.Width);
        // In a PNG the first chunk's type starts at byte 12 and its 13 data bytes end before 29,
        // where the big-endian checksum follows. The checksum covers type and data, 17 bytes
        // together.
        Assert.Equal(BinaryPrimitives.ReadUInt32BigEndian(png.AsSpan(29)), CRC32.GetCRC32byte(png[12..29]));

        // Summing in floating point may end just below the exact 200, so both printed forms are
        // accepted.
        Assert.Matches(@"pixPercent : (200|199\.999)", Check(0, "overdraw", "Test/Double"));
    }
}
