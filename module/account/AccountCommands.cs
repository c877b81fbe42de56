using Engine;
using VTPublic.XLog;
using VTPublic.YHPush;
using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>What the account SDK can do and no screen of the game offers.</summary>
public class AccountCommands : Feature
{
    const string Group = "帐号";
    const int PlatformBind = 1, FacebookBind = 4, SecondsToUpload = 60;

    public override void Init()
    {
        Add("#login feng", "用开发者的设备帐号登录，可加密码", words => SignIn(() => YHAccountSystem.LoginWithMobileAccount(Word(words, 0, "feng"), Word(words, 1, "feather42"))));
        Add("#huawei", "用手机厂商的帐号登录", _ => SignIn(YHImplGS.LoginGameServerWithHuaweiAccount));
        Add("#binds", "列出已绑定的帐号", _ =>
        {
            foreach (AccountBindInfo bind in YHAccountSystem.GetBindingData().Values) GameConsole.Say($"{bind.bindType}: {bind.bindAcct} {bind.nick}");
            GameConsole.Say($"设备帐号 {Player.Account}，设备标识 {Accounts.DeviceId}");
        });
        Add("#bindfb Ann", "绑定一个 Facebook 帐号", words =>
        {
            string name = Word(words, 0, "Ann");
            YHImplGS.BindFacebookToCurMoible(name, name, name, name, () => GameConsole.Say("已绑定 " + name));
        });
        Add("#bound 13800138000", "查询云禾帐号是否已绑定进度", words => YHImplGS.CheckAccountBindState(Word(words, 0, ""), PlatformBind, bound => GameConsole.Say(bound ? "已绑定" : "未绑定")));
        Add("#fbroles Ann", "查询 Facebook 好友的角色", words => YHImplGS.QueryRoleInfo(101, FacebookBind, [.. words], null, found =>
        {
            foreach (GSRoleInfo role in found.RoleInfoList!) GameConsole.Say($"{role.OpenId}: {role.Name}");
        }));
        Add("#pushlog 出错了", "向日志服务发送一条记录", words => YHPush.Instance.Send2YH(Player.Account, Environment.StackTrace, string.Join(' ', words), 1, 0, YHPush.LOG_TYPE_ERROR, -1,
            (sent, reply) => GameConsole.Say(sent ? "记录已送达" : reply)));
        Add("#uploadlog", "上传日志文件", _ =>
        {
            Logger.Flush();
            YHUpload.Instance.Send2YHFiles(Player.Account, B3Log.ELog.FilePath, App.Options.Title, 0, SecondsToUpload);
        });
    }

    static void Add(string command, string description, Action<string[]> run) => GameConsole.Add(Group, command, description, words =>
    {
        if (!Accounts.Ready) return "还没有连上服务器";

        run(words);
        return "";
    });

    static string Word(string[] words, int place, string otherwise) => place < words.Length ? words[place] : otherwise;

    static void SignIn(Action begin)
    {
        GameConsole.Close();
        begin();
    }
}
