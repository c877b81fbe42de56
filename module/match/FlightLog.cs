/*
 * Records strokes while switched on by a console command, which also writes them out when switched
 * off. CourtView reports each contact to Note, which logs a line and fills the display beside the
 * court.
 */
using Engine;
using Utility;

namespace Q7B3;

/// <summary>For those who tune the trajectories: a table of all strokes between two commands, and the last one beside the court.</summary>
class FlightLog : Feature
{
    static bool _isOn;
    static SceneObject? _display;

    public override void Init() => GameConsole.Add("比赛", "#flights", "开始或结束记录球路", _ => Toggle());

    static string Toggle()
    {
        _isOn = !_isOn;
        if (_isOn) CurveDataLogger.RegistDataLogger();
        else CurveDataLogger.WriteRecord2Disk();

        // Removed either way, since ShowOn makes a new one only while recording is on.
        EngineObject.Destroy(_display);
        if (GameScreen.Current is MatchScreen match) ShowOn(match.Transform);
        return _isOn ? "开始记录球路" : "已写入 CurveDataLog.csv";
    }

    /// <summary>
    /// Also called by each new MatchScreen, before its court exists, so that Note finds a display
    /// while recording.
    /// </summary>
    public static void ShowOn(Transform match)
    {
        if (_isOn) _display = GameView.Copy("UI/Prefabs/Match/FlightData", match);
    }

    public static void Note(Pose stroke)
    {
        if (!_isOn) return;

        // Poses other than Smash and Drop, such as Serve or Lunge, are logged with the flight of a
        // clear.
        Shot shot = stroke == Pose.Smash ? Shot.Smash : stroke == Pose.Drop ? Shot.Drop : Shot.Clear;
        Flight flight = Rally.Flights[(int)shot];
        int steps = (int)MathF.Round(flight.Seconds / Rally.StepSeconds);
        EngineLog.Log($"curveLog:{(int)stroke},{flight.Shape.shapeId},{steps},{flight.Seconds},{(int)shot},{Clock.Delta}");

        Show("动作", $"{stroke}", 0);
        Show("球路", $"{flight.Shape.shapeId}", 1);
        Show("时长", $"{flight.Seconds:F2} 秒", 1);
        Show("弧高", $"{flight.Rise:F2} 米", 1);
    }

    static void Show(string name, string value, int group) => CurveEditSceneDataDisplay.Instance!.UpdateDisplayData(new(name, value, group));
}
