using Engine;
using EngineTests;
using Q7B3.UI;

namespace ClientTests;

/// <summary>The way from the first scene into the game, as a player sees it.</summary>
public sealed class BootTests : UpdateTest
{
    readonly Phone _phone = new();

    void Boot()
    {
        Device.Facts = _phone;
        Write(Persistent, "update.ini", $"[Setting]\nUpdateInfoUrl={Server.Address}/update.txt\n");
        Start(options => (options.PackagedFolder, options.FirstScene, options.Platform) = (PackagedContent.Folder, "Boot", PlatformKind.Windows));
    }

    /// <summary>What the dialog says, empty without one.</summary>
    static string Dialog
    {
        get
        {
            SceneObject? text = Scene.Find("DialogContentText");
            return text != null && Scene.Find("Dialog")!.Transform.LocalScale != Vector3.zero ? text.GetComponent<B3Text>()!.Text : "";
        }
    }

    [Fact]
    public void Without_network_and_server_the_player_is_asked_and_then_gets_the_patch()
    {
        const string File = "AssetBundles/new";
        Offer(Entry(File, "hello"), (File, "hello"));
        Offer("1.0.0", 7);
        Server.Spoil = path => path == "/update.txt" ? "status503" : null;
        Boot();

        StepUntil(() => Dialog == "网络未连接，请检查网络设置");
        Click("BtnSubmit");
        Assert.Equal("", Dialog);
        StepUntil(() => Dialog == "网络未连接，请检查网络设置");     // it comes back each second

        _phone.Network = Reachability.Local;
        StepUntil(() => Dialog.Contains("1002"));
        Assert.Equal(4, Asked.Count(path => path == "update.txt"));

        Server.Spoil = null;
        Click("BtnRetry");
        StepUntil(() => Scene.Find("GUI_Login") != null);
        Assert.Equal("hello", Patched(File));
    }
}
