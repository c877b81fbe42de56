/*
 * Checks how curve data gets in and out: shapes parsed from JSON, values shown on a label, and log
 * lines written as a table. The parser tests need only the JSON, while the display and the logger
 * work in the running client and are given a Step before their result is read.
 */
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Utility;

namespace ClientTests;

public sealed class TrajectoryTests : RunningClient
{
    [Fact]
    public void Each_kind_reads_its_keys()
    {
        // One object serves all five parsers, which pass over keys they do not use. The name is a
        // number here and is read as empty, and the missing dropAnimationSpeed becomes 0.
        var json = JObject.Parse("""
            {"shapeId": 7, "name": 5, "angle": 40, "offset": 0.5, "backTime": 2e-1, "velocity": 9, "gravity": 9.0, "crossNetFix": true,
             "aiHitData": {"lowPos": {"x": 1.5}, "midPos": {}, "highPos": {}}}
            """);

        Assert.True(NormalCurveShape.ParserFromJsonData(json) is { shapeId: 7, name: "", angle: 40, crossNetFix: true, dropAnimationSpeed: 0, aiHitData.lowPos.x: 1.5f });
        Assert.True(NormalFakeDropCurveShape.ParserFromJsonData(json) is { angle: 40, offset: 0.5f, backTime: 0.2f });
        Assert.True(TurnAroundCurveShape.ParserFromJsonData(json) is { angle: 40, offset: 0.5f, backTime: 0.2f });
        Assert.True(ParabolaDownCurveShape.ParserFromJsonData(json) is { velocity: 9, crossNetFix: true, dropPosFix: false });
        Assert.Equal(9, FallingCurveShape.ParserFromJsonData(json).gravity);
        Assert.Empty(default(NormalCurveShapeData).GetAllShapeData());
        Assert.Equal([1000, 3000, 4000, 5000, 6000], new SceneObject("Shapes").AddComponent<CurveShapeSelector>().shapeTypes.Values.Select(kind => kind.curveIdSeg));
    }

    /// <summary>
    /// The kind of number counts: gravity fails as 9 though 9.0 passes above, and startHeight fails
    /// as 1.0. 3000000000 is whole but exceeds the int limit of 2147483647. The fourth case lacks
    /// midPos and highPos, and the last is no object at all.
    /// </summary>
    [Theory]
    [InlineData("""{"gravity": 9}""")]
    [InlineData("""{"startHeight": 1.0}""")]
    [InlineData("""{"startHeight": 3000000000}""")]
    [InlineData("""{"aiHitData": {"lowPos": {}}}""")]
    [InlineData("[]")]
    public void Wrong_kind_is_an_error(string json) => Assert.Throws<JsonException>(() => FallingCurveShape.ParserFromJsonData(JToken.Parse(json)));

    /// <summary>
    /// The last argument is the group: c comes first but belongs to group 2, so it stands below a,
    /// after an empty line. A key that is already there keeps its value on append, and only an
    /// update changes it. Removing c also takes away the empty line.
    /// </summary>
    [Fact]
    public void Display_shows_its_values_in_groups()
    {
        var label = new SceneObject("DataText").AddComponent<Label>();
        label.Owner.AddComponent<CurveEditSceneDataDisplay>();
        CurveEditSceneDataDisplay display = CurveEditSceneDataDisplay.Instance!;
        display.AppendDisplayData(new("c", "3", 2));
        display.AppendDisplayData(new("a", "1", 1));
        display.AppendDisplayData(new("a", "refused", 1));
        Step(2);
        Assert.Equal("a：1\n\nc：3\n", label.Text);

        display.UpdateDisplayData(new("a", "2", 1));
        display.RemoveDisplayData("c");
        Step();
        Assert.Equal("a：2\n", label.Text);
    }

    /// <summary>
    /// The logger must be registered before the lines are logged. The prefix is cut off and the
    /// rest becomes a row, while the warning leaves none although it has the same prefix.
    /// </summary>
    [Fact]
    public void Plain_lines_become_the_table()
    {
        CurveDataLogger.RegistDataLogger();
        Step();
        EngineLog.Log("curveLog:1001,1003,12,0.85,2,0.033");
        EngineLog.LogWarning("curveLog:1");
        CurveDataLogger.WriteRecord2Disk();

        Assert.Equal("ActionID, CurveID, CurveLen, CurveTime, HitKey, FrameTime(s)\n1001,1003,12,0.85,2,0.033\n", File.ReadAllText(Path.Combine(Persistent, "CurveDataLog.csv")));
    }
}
