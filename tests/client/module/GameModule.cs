using Client;
using Newtonsoft.Json.Linq;
using Peers;
using Q7B3;
using Q7B3.Res;

namespace ClientTests;

static class GameModule
{
    /// <summary>Has the game's own module show its login screen, in a client that finds this server.</summary>
    internal static void Open(GameServer server)
    {
        BuildSettings.Add(new JObject { ["addresses"] = new JObject { ["gameServer"] = server.Address } });
        Q7B3PubInterface.Instance.Register();
        var logic = new ILLogic();
        logic.Init();
        ResManager.Instance.sceneLoader.LoadScene("Login");
        logic.OnInitGameFinished();
    }
}
