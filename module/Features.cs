namespace Q7B3;

/// <summary>All features of the game. Their doors and their rows in the settings stand in this order.</summary>
static class Features
{
    static readonly Feature[] All =
    [
        new GeneralSettings(),
        new GameConsole(),
        new Ambience(),
        new FlightLog(),
        new Visit(),
        new Naming(),
        new AccountManagement(),
        new Protection(),
        new RealName(),
        new Reports(),
        new Diagnostics(),
        new AccountCommands(),
        new Samples(),
        new Questions(),
        new Notifications(),
        new Chat(),
        new VoiceMessages(),
        new Call(),
        new Profile(),

        new Gateway(),
        new Notices(),
        new Friends(),
        new Feedback(),
        new Support(),
        new Privacy(),
        new NetworkCheck(),
        new Shop(),
        new Analytics(),
        new Sharing(),
        new Places(),
        new DeviceCommands(),

        new SettingsFeature(),
    ];

    internal static void Init() => Tell(feature => feature.Init());
    internal static void OnEntered() => Tell(feature => feature.OnEntered());
    internal static void OnLeft() => Tell(feature => feature.OnLeft());
    internal static void TearDown() => Tell(feature => feature.TearDown());

    /// <summary>One that fails does not take the others with it.</summary>
    static void Tell(Action<Feature> call)
    {
        foreach (Feature feature in All)
        {
            try { call(feature); }
            catch (Exception error) { Engine.EngineLog.LogException(error); }
        }
    }
}
