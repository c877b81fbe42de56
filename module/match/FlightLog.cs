namespace Q7B3;

/// <summary>For those who tune the trajectories: a table of all strokes between two commands.</summary>
class FlightLog : Feature
{
    static bool s_isOn;

    public override void Init() => GameConsole.Add("比赛", "#flights", "开始或结束记录球路", _ => Toggle());

    static string Toggle()
    {
        s_isOn = !s_isOn;
        if (s_isOn) CurveDataLogger.RegistDataLogger();
        else CurveDataLogger.WriteRecord2Disk();
        return s_isOn ? "开始记录球路" : "已写入 CurveDataLog.csv";
    }

    public static void Note(Pose stroke)
    {
        if (!s_isOn) return;

        Shot shot = stroke == Pose.Smash ? Shot.Smash : stroke == Pose.Drop ? Shot.Drop : Shot.Clear;
        Flight flight = Rally.Flights[(int)shot];
        int steps = (int)MathF.Round(flight.Seconds / Rally.StepSeconds);
        Engine.EngineLog.Log($"curveLog:{(int)stroke},{flight.Shape.shapeId},{steps},{flight.Seconds},{(int)shot},{Engine.Clock.Delta}");
    }
}
