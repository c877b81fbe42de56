/*
 * Drives a running game through screenshots, picture shares, link shares and video shares, and
 * checks both what the player is told and what ends up on disk. A Player carries the chain of
 * presses and console commands, while code inside Ask or Do runs in the game itself. FilesIn and
 * Shared turn the outcome into short lists of file names, taken from the game's own data folder or
 * from the phone's storage beside it. Phone state such as removed apps and permissions is changed
 * before the share that depends on it.
 */
using StandIns;
using VTPublic.Share;

namespace GameTests;

public sealed class SharingTests : GameTest
{
    /// <summary>
    /// Sorted, because the file system promises no order and the tests compare whole lists. A
    /// folder that does not exist yet counts as empty, so this can be polled before the first file
    /// is saved.
    /// </summary>
    static string[] FilesIn(string folder) => Directory.Exists(folder) ? [.. Directory.GetFiles(folder).Select(Path.GetFileName).Order()!] : [];

    /// <summary>
    /// The suffix joins the last folder's name, so data in "x/ann" has its phone storage under
    /// "x/ann.phone", a sibling and not a subfolder.
    /// </summary>
    static string Shared(Player player, string folder) => Path.Combine(player.Data + ".phone", "storage/emulated/0", folder);

    [Fact]
    public void Saved_pictures_are_numbered_and_equal_the_window()
    {
        Player ann = Start().EnterHall().Command("#shot");
        string folder = Path.Combine(ann.Data, "q7ggImage");
        Until(() => FilesIn(folder) is ["screenshot1.png"]);
        // The capture is started and the window drawn in one Ask, with no step between them that
        // could change the view. The two PNGs are compared byte for byte.
        byte[] window = ann.Ask(() =>
        {
            Scene.FindComponent<Phone>()!.StartTask(Share.Screenshot(null, picture => Share.SaveImage(picture)));
            return GameProcess.Draw().EncodePng();
        });
        ann.Do(Disk.Wait);
        Assert.Equal(["screenshot1.png", "screenshot2.png"], FilesIn(folder));
        Assert.Equal(window, File.ReadAllBytes(Path.Combine(folder, "screenshot2.png")));
        // Equal files would prove little if both were blank; a nearly empty picture would compress
        // to less than this.
        Assert.True(window.Length > 20_000);

        ann.Do(() => Scene.FindComponent<Phone>()!.StartTask(Share.ScreenshotAndSave("a.png", null, Heard.Listener()))).Hears(Path.Combine(ann.Data, "a.png"));
        Assert.Equal(1334, DecodedPicture.From(File.ReadAllBytes(Path.Combine(ann.Data, "a.png")))!.Width);
        ann.Command("#shareyh").WaitUntilGone("GMPanel").WaitFor("云禾分享");
    }

    [Fact]
    public void The_profile_is_shared_through_the_phones_sheet()
    {
        Player ann = Start(PlatformKind.Android).EnterHall().Press("GUI_Hall/Card").Press("分享").WaitFor("1 张图片").Picture("phone-share").Press("取消").WaitFor("已取消分享");
        // The message goes up just before the share, since the pixel checked in the shared photo
        // lies where it covers the title bar.
        ann.Command("#fps").CloseConsole().Do(() => Banner.Show("短信", "验证码 482913")).WaitFor("验证码 482913");
        ann.Do(() =>
        {
            Eyes.Get<Button>("BtnShare").Clicked.Raise();
            GameProcess.Draw();
        }).Press("微博").WaitFor("分享成功");
        string outbox = Shared(ann, "Outbox/com.sina.weibo");
        Assert.Equal(["photo1.png"], FilesIn(outbox));
        Assert.InRange(Picture.Decode(File.ReadAllBytes(Path.Combine(outbox, "photo1.png")))!.GetPixel(900, 690).r, 0, 0.2f);    // the title bar, which the message covers
    }

    [Fact]
    public void Sharing_to_an_app_needs_the_gallery_and_the_app()
    {
        Player ann = Start(PlatformKind.Android).EnterHall().Do(() => PhoneState.Change(state => state.RemovedApps = [PhoneApps.Wechat]));
        ann.Command("#shareto x").WaitFor("参数不对").Command("#shareto QQ").Press("拒绝且不再询问").WaitFor("无法保存图片").Press("确定");
        Assert.Equal("", ann.Ask(() => Device.Clipboard));

        // The refusal is remembered twice, by the phone and in the game's own preferences. Both
        // must go before the question can be put again.
        ann.Do(() => PhoneState.Change(state => state.Permissions.Clear())).Do(() => Preferences.Delete("permission_type_has_ask_5"));
        ann.Command("#shareto Wechat").Press("允许").Press("分享").WaitFor("没有安装微信");
        Assert.Contains("badminton.test", ann.Ask(() => Device.Clipboard), StringComparison.Ordinal);
        ann.Command("#shareto QQ").Press("分享").Press("返回游戏").Quit();
        // Two pictures from three attempts: the refused one saved nothing, the one for the missing
        // app still saved its picture, and the last saved the second.
        Assert.Equal(["screenshot1.png", "screenshot2.png"], FilesIn(Shared(ann, "Pictures/q7gg")));
    }

    [Fact]
    public void A_video_counts_as_shared_only_when_the_app_has_it()
    {
        Player ann = Start(PlatformKind.Android).Do(() =>
        {
            PhoneState.Change(state => state.RemovedApps = [PhoneApps.Facebook]);
            Action<string> told = Heard.Listener();
            // The first four cases give code 2: an empty path, a missing file, and platforms 6 and
            // 1. Only the last gives 0, and the file's content plays no part, as an ini file
            // passes for a video.
            foreach (var (path, platform) in ((string, int)[])[("", 2), ("none.mp4", 2), ("update.ini", 6), ("update.ini", 1), ("update.ini", 2)])
                NativeShare.ShareVideo(path, platform, (code, _) => told($"{code}"));
        });
        ann.Hears("2", "2", "2", "2", "0").WaitFor("已收到 1 段视频");
        Assert.Equal(["video1.mp4"], FilesIn(Shared(ann, "Outbox/com.tencent.mm")));
    }
}
