using System.Globalization;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>
/// Delivers text messages and mails. Numbers and mailboxes are made up here, so every phone counts as their owner's and shows them all.
/// What is pushed goes to one phone alone. Services call it under the servers' lock.
/// </summary>
public sealed class CarrierService : Service
{
    public const string Host = "carrier.phone.test";

    const int MostKept = 50;
    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30);

    /// <param name="Kind">"text", "mail" or "push".</param>
    /// <param name="Link">What a press on its banner opens; may be empty.</param>
    public sealed record Message(int Number, string Kind, string To, string Sender, string Text, string Link)
    {
        /// <summary>Unix milliseconds.</summary>
        public long Date { get; init; }

        public bool Silent { get; init; }
    }

    List<Message> _sent = null!;
    TaskCompletionSource _news = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>The newest comes last.</summary>
    public Message[] Sent => Servers.Memory.Change(() => _sent.ToArray());

    protected override void Start()
    {
        _sent = Remember<List<Message>>("messages");
        Tell("addresses.carrier", "http://" + Host);
        Web.Stream(Host + "/messages", (context, _) => Deliver(context));
        Game.Commands["sms"] = new("TEXT: sends the phone a text message", (_, words) =>
        {
            SendText("13800000000", string.Join(' ', words));
            return "sent";
        });
    }

    public void SendText(string number, string text) => Send("text", number, "短信", text, "");

    public void SendMail(string mailbox, string text, string link = "") => Send("mail", mailbox, "邮件", text, link);

    internal void Push(string phone, string title, string text, bool silent) => Send("push", phone, title, text, "", silent);

    void Send(string kind, string to, string sender, string text, string link, bool silent = false)
    {
        _sent.Add(new Message(Last + 1, kind, to, sender, text, link) { Date = Now.ToUnixTimeMilliseconds(), Silent = silent });
        if (_sent.Count > MostKept) _sent.RemoveAt(0);
        _news.SetResult();
        _news = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    int Last => _sent is [.., var last] ? last.Number : 0;

    /// <summary>Holds the request until there is something new. A phone that the carrier doesn't know yet only learns where to go on from.</summary>
    async Task Deliver(HttpContext context)
    {
        int after = int.TryParse(context.Request.Query["after"], CultureInfo.InvariantCulture, out int given) ? given : -1;
        Task news = Servers.Memory.Change(() => after == Last ? _news.Task : Task.CompletedTask);
        await Task.WhenAny(news, Task.Delay(LongestWait, context.RequestAborted));
        if (context.RequestAborted.IsCancellationRequested) return;

        bool IsDue(Message message) => after >= 0 && message.Number > after && (message.Kind != "push" || message.To == context.Request.Query["device"]);
        byte[] body = Servers.Memory.Change(() => WebAnswer.Json(new { Last, Messages = _sent.Where(IsDue) }).Body);
        await context.Response.Body.WriteAsync(body);
    }
}
