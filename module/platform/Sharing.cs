/*
 * Takes a picture of the game's screen and hands it to the phone's share, to a chosen app or to
 * the game's picture folder. WithScreen starts the TakeScreen task, which hides some canvases,
 * takes the screenshot, encodes it and passes it to the given action. One static flag keeps two
 * pictures from being taken at once. ShareTexts supplies the words and receives the outcomes. Init
 * registers the commands, whose shared Add checks the word count and closes the console.
 */
using System.Collections;
using System.Globalization;
using Engine;
using VTPublic.Permission;
using VTPublic.Share;

namespace Q7B3;

/// <summary>Shares a picture of the screen. The profile has the button; the other ways are commands.</summary>
public class Sharing : Feature
{
    const string Site = "http://www.badminton.test/";

    static readonly ShareTexts Texts = new();

    internal static void ShareScreen() => WithScreen(picture => Share.NativeSharePhoto(Texts, Texts.ShareTitle(), picture));

    static bool _taking;

    /// <summary>A second press while the picture is on its way does nothing.</summary>
    static void WithScreen(Action<Picture> use)
    {
        if (!_taking) GameScreen.Current!.StartTask(TakeScreen(use));
    }

    static IEnumerator TakeScreen(Action<Picture> use)
    {
        Picture? picture = null;
        _taking = true;
        try
        {
            yield return WithTheGameAlone(Share.Screenshot(null, taken => picture = taken));
            // Encoding is waited for before use, so that the action gets a finished picture.
            yield return picture!.EncodeAhead();
            // The picture lives only until this call returns, since the finally block destroys it;
            // an action must not keep it for later.
            use(picture);
        }
        finally
        {
            // Reset in finally, or one failed picture would block sharing until the game restarts.
            _taking = false;
            EngineObject.Destroy(picture);
        }
    }

    /// <summary>Without the phone's messages, which may hold codes, and without what is there for developers.</summary>
    static IEnumerator WithTheGameAlone(IEnumerator screenshot)
    {
        const int FirstOverTheGame = 10000;

        var hidden = new List<Canvas>();
        // Only canvases that are on are gathered, so one that was already off is not switched on
        // afterwards.
        foreach (Canvas canvas in Scene.FindComponents<Canvas>())
            if (canvas.Enabled && (canvas.SortOrder >= FirstOverTheGame || canvas.Owner == GameConsole.Button)) hidden.Add(canvas);
        foreach (Canvas canvas in hidden) canvas.Enabled = false;
        try
        {
            yield return screenshot;
        }
        finally
        {
            foreach (Canvas canvas in hidden)
                if (canvas != null) canvas.Enabled = true;
        }
    }

    public override void Init()
    {
        Add("#shot", "把画面存入游戏的图片目录", _ => WithScreen(picture => Share.SaveImage(picture)));
        Add("#sharelink", "通过系统分享链接", _ => Share.NativeShareLink(Texts, Texts.ShareTitle(), Site));
        // Case doesn't matter: "qq" works as well as "QQ". An unknown name throws, and the console
        // answers with the example.
        Add("#shareto Wechat", "存入相册并打开 Wechat, QQ, Weibo 或 Facebook", words => ShareTo(Enum.Parse<NativeOpenApp.App>(words[0], true)));
        Add("#shareyh", "云禾分享", _ => WithScreen(picture => Share.ShareYH(Texts, picture, Site)));
        Add("#sharevideo update.ini 2", "把包内的文件作为视频交给平台 1 至 5", words => Share.NativeShareVideo(Texts, words[0], int.Parse(words[1], CultureInfo.InvariantCulture)));
    }

    static void Add(string command, string description, Action<string[]> run) => GameConsole.Add("分享", command, description, words =>
    {
        // The example sets the count: "#sharevideo update.ini 2" splits into three, so two words
        // are needed, and "#shot" takes none.
        if (words.Length != command.Split(' ').Length - 1) return "用法: " + command;

        // Runs before the console closes, so a bad argument that throws leaves it open to show the
        // answer.
        run(words);
        GameConsole.Close();    // it would be in the picture, which is taken when the next frame is drawn
        return "";
    });

    static void ShareTo(NativeOpenApp.App app)
    {
        void Start() => WithScreen(picture => Share.StartShare(app, Texts, picture, $"{Texts.ShareTitle()} {Site}"));

        var gallery = new PhotosPermission();
        // After the request sharing goes on whatever the player answered; the granted value is
        // ignored.
        if (Permission.Instance.CheckPermission(gallery)) Start();
        else Permission.Instance.RequestPermission(gallery, _ => Start());
    }
}

/// <summary>The game's words for sharing. The dialogs are the phone's.</summary>
class ShareTexts : IShare
{
    public string NoPermissionTitle() => GameText.Of("Share_NoGallery");

    public string NoPermissionMessage() => GameText.Of("Share_AllowGallery");

    /// <summary>
    /// False here and in ShowCustomShareBox says that the game shows no box of its own.
    /// </summary>
    public bool ShowCustomNoPermissionBox(Action ok) => false;

    public string ShareTitle() => GameText.Of("Share_Title");

    public string ShareMessage(string app) => GameText.Of("Share_OpenApp", ("{0}", app));

    public bool ShowCustomShareBox(Action yes, Action no) => false;

    public void OpenAppCallback(bool success, string app)
    {
        if (success) Analytics.Note("share", app);
        else Toast.Show("Share_NoApp", ("{0}", app));
    }

    public void SystemShareCallback(int code, string message)
    {
        if (code == 0) Analytics.Note("share");
        // Code 0 is done, 1 cancelled and anything else failed; success alone is also noted in the
        // analytics.
        Toast.Show(code == 0 ? "Share_Done" : code == 1 ? "Share_Cancelled" : "Share_Failed");
    }
}
