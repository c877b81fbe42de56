using Engine;
using VTPublic.GM;
using VTPublic.UI;
using VTPublic.XQ;
using VTPublic.XQ.GM;

namespace Q7B3;

/// <summary>The developers' console, for what has no screen. F1 or a small button opens it; a publish build has neither.</summary>
public class GameConsole : Feature
{
    /// <summary>Of the public command: what our servers answer to a "$" command.</summary>
    const ushort AnswerId = 250;

    /// <param name="command">With arguments that show how it is used: "#tips 你好".</param>
    /// <param name="run">Gets the words behind the name; what it answers is shown.</param>
    public static void Add(string group, string command, string description, Func<string[], string> run)
    {
        if (AppPublishConfig.isPublishMode) return;

        GMMgr.Instance.AddClientTestCmd(group, command, description, words => Say(Answer(run, words, command)));
        _added.Add(command.TrimStart('#').Split(' ')[0]);
    }

    static readonly List<string> _added = [];

    static string Answer(Func<string[], string> run, string[] words, string example)
    {
        try
        {
            return run(words);
        }
        catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException)
        {
            return "参数不对，例如 " + example;
        }
    }

    /// <summary>Shows a line, say of an answer that comes later.</summary>
    public static void Say(string line) => GMMgr.Instance.AddInfo(line);

    public static bool IsOpen => PanelManger.Instance.GetPanel<GMPanel>() is { IsOpened: true };

    /// <summary>For a command whose effect it would cover.</summary>
    public static void Close() => GMMgr.Instance.CloseGMPanel();

    static void Open() => GMMgr.Instance.OpenGMPanel("", "");

    static SceneObject? _button;
    public static SceneObject? Button => _button;

    public override void Init()
    {
        if (AppPublishConfig.isPublishMode) return;

        GMDataMgr.Instance.CommandsWithPassword.UnionWith(["#login", "$account"]);
        XQPublicProtocol.Instance.RegisterMsgHandler((XQPublicMsgType)AnswerId, net => Say(net.UnpackText(2)));
        Add("界面", "#tips 你好", "显示一条提示", words =>
        {
            Toast.Show(string.Join(' ', words));
            return "";
        });
        Add("网络", "#ping", "测量到服务器的延迟", _ => $"{GameConnection.Latency}ms");
    }

    /// <summary>Once the game shows itself.</summary>
    internal static void ShowButton()
    {
        if (AppPublishConfig.isPublishMode || _button != null) return;

        _button = GameView.Copy("UI/Prefabs/Console/GUI_ConsoleButton", null);
        _button.KeepOverLoads = true;
        _button.Transform.Child<Button>("BtnConsole").Clicked.Add(Open);
    }

    public override void TearDown()
    {
        EngineObject.Destroy(_button);
        XQPublicProtocol.Instance.UnRegisterMsgHandler((XQPublicMsgType)AnswerId);
        foreach (string name in _added) GMDataMgr.Instance.ClientFuncDict.Remove(name);
    }

    internal static void OnFrame()
    {
        if (!Input.WentDown(Key.F1) || _button == null) return;

        if (IsOpen) Close();
        else Open();
    }
}
