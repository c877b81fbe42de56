using Client;
using Newtonsoft.Json.Linq;
using Peers;
using Q7B3;
using Q7B3.Res;

namespace ClientTests;

static class GameModule
{
    /// <summary>Has the game's own module show its welcome dialog, in a client that finds these servers.</summary>
    internal static void Open(Servers servers)
    {
        BuildSettings.Add(JObject.FromObject(new
        {
            addresses = new { gameServer = servers.Game.Address, domains = new { Product_CN_Mainland = new { urls = (string[])[servers.Web.Address], backups = (string[])[] } } },
        }));
        Q7B3PubInterface.Instance.Register();
        var logic = new ILLogic();
        logic.Init();
        ResManager.Instance.sceneLoader.LoadScene("Login");
        logic.OnInitGameFinished();
    }
}
