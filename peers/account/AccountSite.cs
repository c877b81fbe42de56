/*
 * Serves the static terms pages, a view of sent mail, and the two mail links that activate an
 * account or set a new password. SendActivation and SendReset store a Link under the digest of a
 * random key and mail the key itself. When the address is opened, OnLink digests the key it gets,
 * looks the link up and hands the account to Activate or SetPassword. KeepAccount works without a
 * link: it asks for the account's name and password.
 */
using System.Security.Cryptography;

namespace Peers;

/// <summary>The account platform's pages: its terms, and those to which its mails lead.</summary>
public sealed class AccountSite : Service
{
    const string Site = "http://id.vantor.test", Activation = "/account/activate", Reset = "/account/reset", WebMail = "web.";
    const int BeingCancelled = 216;
    static readonly TimeSpan LinkLife = TimeSpan.FromHours(24);

    const string Terms = """
        <h2>一、帐号</h2><p>你可以用游客帐号或云禾帐号进行游戏。游客帐号只保存在这台设备上，绑定云禾帐号后，才能在其他设备上找回游戏进度。
        <h2>二、游戏规则</h2><p>请公平比赛，不使用外挂，不发布违法或冒犯他人的内容。违反规则的帐号可能被禁言或停用。
        """;

    const string Privacy = """
        <h2>我们收集的信息</h2><p>为了提供服务，我们会收集设备标识、帐号信息、游戏记录和错误日志。
        <h2>你的权利</h2><p>你可以随时联系客服，查阅、更正或删除你的信息，或注销帐号。
        """;

    sealed record Link(string Path, string Account, DateTimeOffset Sent);

    Dictionary<string, Link> _links = null!;    // by the digest of the key, which only the mail holds
    AccountService _accounts = null!;

    protected override void Start()
    {
        _links = Remember<Dictionary<string, Link>>("mail links");
        _accounts = Servers.Get<AccountService>();
        Web.On("/html/service-agreement.html", _ => Pages.Page("维拓游戏使用许可及服务协议", Terms));
        Web.On("/html/privacy.html", _ => Pages.Page("隐私政策", Privacy));
        Web.On("/html/clause-zh.html", _ => Pages.Page("服务协议与隐私政策", Terms + Privacy));
        Web.On("/html/clause-en.html", _ => Pages.Page("Terms and privacy", "<p>Play fair. To run the game we keep a device identifier, your account, your matches and error logs."));
        Web.On("/vtt/cancel-cancellation.html", KeepAccount);
        Web.On(WebMail + "*", ShowMailboxes);
        OnLink(Activation, Activate);
        OnLink(Reset, SetPassword);
    }

    internal void SendActivation(Identity identity) => Send(identity, "【云禾】请点按此邮件，激活你的帐号。", Activation);

    internal void SendReset(Identity identity) => Send(identity, "【云禾】请点按此邮件，设置新密码。", Reset);

    /// <summary>
    /// The link keeps the account's name rather than the Identity, so OnLink looks the account up
    /// afresh when the mail is opened.
    /// </summary>
    void Send(Identity identity, string text, string path)
    {
        string key = RandomNumberGenerator.GetHexString(32, lowercase: true);
        _links[Digest(key)] = new Link(path, identity.Name, Now);
        Servers.Get<CarrierService>().SendMail(identity.Name, text, $"{Site}{path}?key={key}");
    }

    /// <summary>The mail service of a domain, "web.postora.test". As with the banners, all its mailboxes are the phone's owner's.</summary>
    WebAnswer ShowMailboxes(WebCall call) => Pages.Page("收件箱", string.Concat(Servers.Get<CarrierService>().Sent.Reverse()
        .Where(mail => mail.To.EndsWith("@" + call.Host[WebMail.Length..], StringComparison.OrdinalIgnoreCase))
        .Select(mail => $"<p><a href=\"{Pages.Safe(mail.Link)}\">{Pages.Safe(mail.Text)}</a><br><small>{Pages.Safe(mail.To)}</small>")));

    static string Digest(string key) => Convert.ToHexString(Identity.Md5(key));

    /// <summary>
    /// The path is compared too, so the key of an activation mail doesn't open the reset page. The
    /// age must be under 24 hours: a mail sent at 10:00 is refused from 10:00 the next day. Each
    /// failed test ends on the same page.
    /// </summary>
    void OnLink(string path, Func<Identity, WebCall, WebAnswer> page) => Web.On(path, call =>
        _links.GetValueOrDefault(Digest(call["key"])) is { } link && link.Path == path && Now - link.Sent < LinkLife && _accounts.Find(link.Account) is { } identity
            ? page(identity, call)
            : Pages.Page("链接已失效", "<p>请回到游戏，重新发送邮件。"));

    /// <summary>
    /// Leaves the link in place, so opening the mail again within its life shows success again.
    /// </summary>
    static WebAnswer Activate(Identity identity, WebCall call)
    {
        identity.Active = true;
        return Pages.Page("激活成功", $"<p>{Pages.Safe(identity.Name)} 现在可以登录了。");
    }

    WebAnswer SetPassword(Identity identity, WebCall call)
    {
        // Lengths 8 and 16 pass; 7 and 17 bring the form back. The form names no action, so the
        // browser posts it to the same address, with the key still in the query.
        if (call["password"].Length is < 8 or > 16)
            return Pages.Page("设置新密码", "<p>密码长度应为8~16个字符。<form method=post><input name=password type=password placeholder=新密码 autofocus> <button>确定</button></form>");

        _accounts.ChangePassword(identity, Identity.Md5(call["password"]));
        identity.Active = true;    // he has read a mail
        // Removed only after a password was accepted, so one of the wrong length doesn't use up
        // the mail.
        _links.Remove(Digest(call["key"]));
        return Pages.Page("密码已重置", "<p>请回到游戏，用新密码登录。");
    }

    WebAnswer KeepAccount(WebCall call)
    {
        // Only a Barred of exactly 216 can be lifted here. An account refused with another code
        // gets the same answer as a wrong password.
        if (_accounts.Find(call["account"]) is not { Barred: BeingCancelled } identity || !identity.HasPassword(Identity.Md5(call["password"])))
        {
            return Pages.Page("撤销注销", (call.Method == "POST" ? "<p>帐号或密码错误，或该帐号不在注销中。" : "")
                + "<form method=post><p><input name=account placeholder=帐号><p><input name=password type=password placeholder=密码> <button>撤销</button></form>");
        }
        identity.Barred = Refusal.None;
        return Pages.Page("已撤销注销", "<p>请回到游戏，重新登录。");
    }
}
