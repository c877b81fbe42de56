/*
 * Serves the support pages, which know the player only from the encrypted gameinfo parameter.
 * Welcome decrypts it for the greeting and puts the encrypted text into a hidden field, from which
 * Ask decrypts the same context when the question is posted. Nothing is held between the two
 * requests.
 */
using System.Text;
using static Peers.Pages;

namespace Peers;

/// <summary>The support site: it reads who asks from the encrypted parameter, and takes his question.</summary>
public sealed class SupportService : Service
{
    const string Key = "c63e91f7";

    /// <param name="Context">As the game has sent it, decrypted.</param>
    public sealed record Question(string Context, string Text);

    static readonly (string Question, string Answer)[] Answers =
    [
        ("怎样发球和击球？", "用左侧摇杆跑位，在球到来时按下右侧的击球按钮。高远球把对手压到后场，吊球落在网前，扣杀最快。"),
        ("换了手机，角色还在吗？", "角色保存在服务器上。用同一个帐号登录即可继续；游客请先绑定帐号。"),
        ("充值后没有到账？", "重新进入游戏会自动补发。十分钟后仍未到账，请在上方留言并写明充值时间。"),
        ("收不到通知？", "请在游戏的设置里打开通知，并在手机的设置里允许本游戏发送通知。"),
        ("语音没有声音？", "请在手机的设置里允许本游戏使用麦克风，并检查音量。"),
    ];

    /// <summary>
    /// This is the remembered list itself, so adding to it is all that Ask does to record a
    /// question.
    /// </summary>
    public List<Question> Questions { get; private set; } = null!;

    protected override void Start()
    {
        Questions = Remember<List<Question>>("support");
        Web.On("/views/kf.aspx", Welcome);
        Web.On("/api/client/login", Welcome);
        Web.On("/support/ask", Ask);
        Web.On("/support/hours", _ => Page("服务时间", "<p>每天 9:00 至 22:00。其他时间的留言，我们会在次日回复。"));
    }

    public static string ContextOf(WebCall call) => SharedDes.Decrypt(call["gameinfo"], Key);

    static WebAnswer Welcome(WebCall call)
    {
        // Splitting at the first "=" only keeps later ones in the value: "a=b=c" gives "b=c". A
        // lookup yields nothing for a missing key instead of throwing, so Of returns an empty
        // text.
        var context = ContextOf(call).Split('&').Select(item => item.Split('=', 2)).ToLookup(item => item[0], item => item[^1]);
        string Of(string key) => Safe(context[key].FirstOrDefault(""));
        // The nick is hex of UTF-8: "416E" is "An". Decoding makes new text, so it goes through
        // Safe again.
        string name = Safe(Encoding.UTF8.GetString(Convert.FromHexString(Of("nick"))));
        // Only "0" counts as logged in; a missing value greets without a name. Both texts open a
        // small tag that the page closes.
        string who = Of("nologin") == "0" ? $"{name}，你好！<small>角色 {Of("userid")} · 帐号 {Of("aid")} · " : "你好！<small>尚未登录 · ";
        return Page("客服中心", $"""
            <p>{who}版本 {Of("appver")} {Of("device")}</small>
            <form method=post action=/support/ask>
              <input type=hidden name=gameinfo value="{Safe(call["gameinfo"])}"><input name=text placeholder=请描述你遇到的问题 required> <button>提交</button>
            </form>
            {string.Concat(Answers.Select(each => $"<h2>{each.Question}</h2>{each.Answer}"))}
            <p><a href=/support/hours target=_blank>服务时间</a>
            """);
    }

    WebAnswer Ask(WebCall call)
    {
        Questions.Add(new Question(ContextOf(call), call["text"]));
        return Page("已收到你的问题", $"<p>{Safe(call["text"])}<p><button onclick=window.close()>返回游戏</button>");
    }
}
