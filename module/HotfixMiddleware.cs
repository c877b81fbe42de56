using Engine;
using Q7B3.UI;

namespace Q7B3.Middleware;

/// <summary>Where the client enters the game's logic. It finds these methods by their names and numbers of parameters.</summary>
public static class HotfixMiddleware
{
    /// <summary>Runs once, as soon as the module is loaded. There is no screen yet.</summary>
    public static void HotFixInit()
    {
        Privacy.SetGate();
        PictureQuality.StartByDevice();
        GameInformation.Give();
        AnimationLogic.Install();
        GameLogin.Init();
        Features.Init();
    }

    /// <summary>Everything is up to date and loaded: the game may show itself.</summary>
    public static void OnInitGameFinished()
    {
        Words.Start();
        Privacy.Ask(GameLogin.Start);
    }

    /// <summary>As <see cref="OnInitGameFinished"/>, for a client that came without its match scripts.</summary>
    public static void ForceShowLoginUI()
    {
        // There is no main object on this road, which would have done these.
        Q7B3PubInterface.Instance.Register();
        HotFixInit();
        Q7B3PubInterface.Instance.RegistVTPackageResPathAC!();
        OnInitGameFinished();
    }

    /// <summary>Runs each frame, before the components.</summary>
    public static void OnEngineUpdate() => GameConsole.OnFrame();

    /// <summary>Runs some 30 times a second.</summary>
    public static void OnLogicUpdate()
    {
        if (GameScreen.Current != null) GameScreen.Current.OnTick();
    }

    public static void OnFixedUpdate() { }

    public static void OnApplicationPause(bool pause) { }

    public static void OnGameQuit() => Gateway.End();

    /// <summary>The module is about to be loaded anew: what it has made must go.</summary>
    public static void PreReloadScriptHost()
    {
        Player.Plays = false;
        Accounts.TearDown();
        Gateway.End();
        GameConnection.Close();
        GameScreen.CloseAll();
        GameLogin.TearDown();
        Features.TearDown();
    }

    /// <summary>What a running match says to the client.</summary>
    public static void RecvL2CCmd(MemoryStream response) => Rally.Receive(response);

    /// <summary>What it says to the game server.</summary>
    public static void RecvL2SCmd(MemoryStream response) => Rally.TellServer(response);

    /// <summary>Milliseconds.</summary>
    public static int GetNetLatencyByScriptHost() => GameConnection.Latency;

    public static string GetGSTime() => GameInformation.ServerTimeText;

    /// <summary>Makes the object that a text shows in place of a tag.</summary>
    public static RichTextItem? GetRichTextItem(RichTextTagType type, object[] info) => EmoteItem.For(type, info);

    /// <summary>0 for a number that is no <see cref="PlayerProperty"/>.</summary>
    public static int GetMePropValueByScriptHost(int property) => Player.ValueOf((PlayerProperty)property);

    public static Vector3 GetMePosByScriptHost() => Stage.OwnPlace;
}
