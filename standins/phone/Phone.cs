using System.Collections;
using System.Collections.Concurrent;
using System.Text.Json;
using Engine;

namespace StandIns;

/// <summary>The phone at work beside the game: it fetches the messages for its owner, shows what is due, and gives plugins a thread to answer from.</summary>
public sealed class Phone : Component
{
    /// <param name="Kind">"text", "mail" or "push".</param>
    sealed record Message(string Kind, string To, string Sender, string Text, string Link, long Date, bool Silent);

    sealed record Delivery(int Last, Message[] Messages);

    const int LongestWait = 60;    // seconds; the carrier answers sooner, if only with nothing

    static readonly WaitSeconds NextTry = new(2, realTime: true);

    static Phone? _running;

    string _carrier = "";

    /// <summary>From the first frame on. The carrier is the address of the phone's own services; empty for none.</summary>
    public static void SwitchOn(string carrier) => App.Post(() =>
    {
        Phone phone = _running = new SceneObject("Phone") { KeepOverLoads = true }.AddComponent<Phone>();
        Device.ShowMessage = (title, text, buttons, chosen) => PhoneScreen.Ask(title, text, buttons, chosen);
        if (App.Options.Platform == PlatformKind.Android) Device.RequestAdvertisingId = TellAdvertisingId;
        if (carrier == "") return;

        phone._carrier = carrier;
        phone.StartTask(phone.FetchMessages());
        Action<string> system = Device.OpenAddress;
        Device.OpenAddress = address => (IsOfLocalServers(address) && BrowserPipe.Find() != null ? PhoneApps.Browse : system)(address);
    });

    /// <summary>The system's browser can't find these hosts, so the phone's own shows them.</summary>
    static bool IsOfLocalServers(string address) => WebPage.IsWeb(address) && new Uri(address).Host.EndsWith(".test", StringComparison.Ordinal);

    IEnumerator FetchMessages()
    {
        while (true)
        {
            using var request = new WebRequest("GET", $"{_carrier}/messages?device={PhoneState.Current.Id}&after={PhoneState.Current.LastMessage}") { TimeLimit = LongestWait };
            request.Send();
            yield return request;

            if (Read(request) is not { } delivery)
            {
                yield return NextTry;
                continue;
            }
            if (delivery.Last != PhoneState.Current.LastMessage) PhoneState.Change(state => state.LastMessage = delivery.Last);
            foreach (Message message in delivery.Messages) Show(message);
        }
    }

    static Delivery? Read(WebRequest answer)
    {
        try
        {
            return answer.Error == "" ? JsonSerializer.Deserialize<Delivery>(answer.Bytes) : null;
        }
        catch (JsonException)
        {
            return null;    // somebody else's page, as on a network that wants a sign-in
        }
    }

    static void Show(Message message)
    {
        if (message.Kind == "push") PushPlugin.Receive(message.Sender, message.Text, message.Date, message.Silent);
        else Banner.Show($"{message.Sender} · {message.To}", message.Text, message.Link == "" ? null : () => PhoneApps.Browse(message.Link));
    }

    protected override void OnFrame() => LocalNotifications.ShowDue();

    /// <summary>A task of a plugin, which outlives the game's scenes.</summary>
    internal static SceneTask Run(IEnumerator task) => _running!.StartTask(task);

    internal static void Stop(SceneTask? task) => _running!.StopTask(task);

    static bool TellAdvertisingId(Action<string, bool, string> answer)
    {
        string id = PhoneState.Current.AdvertisingId;
        Answer(() => App.Post(() => answer(id, id != "", id == "" ? "The owner has switched it off" : "")));
        return true;
    }

    /// <summary>Asks the phone's own services. The answer comes on the main thread, null if there is none. For any thread.</summary>
    internal static void Ask(string path, Action<string?> answered) => App.Post(() =>
    {
        if (_running != null && _running._carrier != "") _running.StartTask(_running.Fetch(path, answered));
        else answered(null);
    });

    /// <summary>The same again and again, until there is an answer.</summary>
    internal static void Insist(string path, Action<string> answered) => Ask(path, answer =>
    {
        IEnumerator Again()
        {
            yield return NextTry;
            Insist(path, answered);
        }

        if (answer != null) answered(answer);
        else if (_running != null && _running._carrier != "") Run(Again());
    });

    IEnumerator Fetch(string path, Action<string?> answered)
    {
        using var request = new WebRequest("GET", _carrier + path) { TimeLimit = LongestWait };
        request.Send();
        yield return request;

        answered(request.Error == "" ? request.Text : null);
    }

    static readonly BlockingCollection<Action> Answers = StartAnswering();

    /// <summary>Runs a moment later on the phone's own thread, in the order of the calls: as plugins answer.</summary>
    public static void Answer(Action answer) => Answers.Add(answer);

    static BlockingCollection<Action> StartAnswering()
    {
        var answers = new BlockingCollection<Action>();
        new Thread(() =>
        {
            foreach (Action answer in answers.GetConsumingEnumerable())
            {
                try { answer(); }
                catch (Exception error) { EngineLog.LogException(error); }
            }
        })
        { Name = "phone", IsBackground = true }.Start();
        return answers;
    }
}
