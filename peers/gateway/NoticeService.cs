/*
 * Offers a list of announcements over the web, with pictures from the assembly's resources. Start
 * fills Items with three entries and registers the handlers. The list is serialised from Items at
 * each request, so what the notice command adds shows up the next time a client asks.
 */
namespace Peers;

/// <summary>The announcements and their pictures.</summary>
public sealed class NoticeService : Service
{
    public const string Host = "notices.badminton.test";

    /// <summary>Its members' names are those of the reply.</summary>
    public sealed record Item(string title, string content, string imgurl = "", long startDate = 0, long endDate = 0, string serverIds = "0", int platform = 7, int type = 0);

    /// <summary>An <see cref="Item"/> each, or what else shall be written in its place.</summary>
    public List<object> Items { get; } = [];

    protected override void Start()
    {
        Add("晨练开放了", "亲爱的球友：\n每天早上 6:00 到 9:00，公园球场向所有人开放。带上球拍，叫上好友，一起迎着太阳打一局吧。\n\n祝你挥拍愉快！", "Singles");
        Add("和好友一起来", "在大厅打开好友列表，看看谁在线。", "Doubles");
        Add("练好每一拍", "高远、吊球、扣杀：快速开始一局，把每一种球都试一试。", "Training");
        Web.On(Host + "/list", _ => WebAnswer.Json(new { Code = 0, Succeed = true, ext_data = new { records = Items.Count, items = Items } }));
        // GetFileName drops the folders of the path, so a picture is looked up by its bare name.
        Web.On(Host + "/pictures/*", call => Picture(Path.GetFileName(call.Path)));
        Game.Commands["notice"] = new("TITLE TEXT: puts up an announcement; games ask every ten minutes", (_, words) =>
        {
            if (words.Length > 0) Add(words[0], string.Join(' ', words[1..]), "Training");
            return $"{Items.Count} announcements";
        });
    }

    /// <summary>
    /// The start lies an hour back, so the entry has already begun when it is listed; endDate stays
    /// 0.
    /// </summary>
    void Add(string title, string text, string picture) => Items.Add(new Item(title, text, $"http://{Host}/pictures/{picture}.png", Now.AddHours(-1).ToUnixTimeSeconds()));

    static WebAnswer Picture(string name)
    {
        using Stream? picture = typeof(NoticeService).Assembly.GetManifestResourceStream("notices/" + name);
        if (picture == null) return WebAnswer.Empty(404);

        byte[] bytes = new byte[picture.Length];
        picture.ReadExactly(bytes);
        return new WebAnswer(bytes, "image/png");
    }
}
