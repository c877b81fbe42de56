using Q7B3;
using VTPublic.XLog;

/// <summary>The runtime calls this in the real game before its first line, when told to: a player signs in, errors come, and the game crashes.</summary>
static class StartupHook
{
    internal static void Initialize() => Logger.logMessageReceived += (line, _, _) =>
    {
        if (line == "[PreHandle] Init AppMain...")
        {
            Q7B3PubInterface game = Q7B3PubInterface.Instance;
            game.GetDeviceUniqueIDFunc = () => "dev-1";
            game.GetAccountID = () => 42;
            game.GetRoleID = () => 1001;
            game.GetServerTimeFunc = () => 1700000000;
        }
        if (line == "Init AppMain Finished.")
        {
            for (int i = 0; i < 5; i++) Logger.LogE("The net is torn");
        }
        if (line.StartsWith("崩溃日志上传成功", StringComparison.Ordinal)) new Thread(Crash).Start();
    };

    /// <summary>The test makes this file in the data folder once the errors have arrived.</summary>
    internal const string Cue = "crash-now";

    static void Crash()
    {
        while (!File.Exists(Path.Combine(Engine.App.Options.PersistentFolder, Cue))) Thread.Sleep(10);
        throw new InvalidOperationException("The racket broke");
    }
}
