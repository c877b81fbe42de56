/*
 * Hands the game's content to the phone's other apps, its albums and its clipboard. Links and
 * photos pass through Offer, where the player picks an app or cancels, and the game is told the
 * outcome. Videos skip that choice, as each method names its app. Both ways end in Hand, which
 * files the content under the receiving package.
 */
using System.Text;
using Engine;

namespace StandIns;

/// <summary>
/// com.q7vantor.systemshare.ShareActivity and com.vantor.vantororiginshare.OriginShareImgController. What an app is given lands
/// in "Outbox" of the shared storage, in the folder of its package.
/// </summary>
public static class ShareSheet
{
    public static void ShareLink(Activity activity, string title, string link) => Offer(title, link, "link{0}.txt", Encoding.UTF8.GetBytes($"{title}\n{link}"));

    /// <summary>
    /// The picture is Base64 text, decoded before the sheet opens: malformed text throws to the
    /// caller and nothing is offered.
    /// </summary>
    public static void SharePhoto(Activity activity, string title, string picture, string name) => Offer(title, "1 张图片", "photo{0}.png", Convert.FromBase64String(picture));

    static void Offer(string title, string what, string pattern, byte[] content)
    {
        // Listed once, so that the chosen index means the same app in the buttons and in the
        // answer.
        string[] packages = [.. PhoneApps.Social.Where(PhoneApps.Has)];
        // Cancelling is the last button, so its index equals the number of packages: with two
        // apps, 0 and 1 share and 2 cancels. With no app installed it is the only button.
        PhoneScreen.Ask(title, what, [.. packages.Select(PhoneApps.NameOf), "取消"], chosen => Phone.Answer(() =>
        {
            if (chosen < packages.Length) Hand(packages[chosen], pattern, content);
            App.Send("NativeShareCallbackAndroid", "OnNativeShare", chosen < packages.Length ? "" : "cancelled");
        }), "Share");
    }

    static void Hand(string package, string pattern, byte[] content) => PhoneStorage.Add(Path.Combine("Outbox", package), pattern, content);

    public static void shareVideoToFb(Activity activity, byte[] video) => HandVideo(PhoneApps.Facebook, video);

    public static void shareVideoToWXFriend(Activity activity, byte[] video) => HandVideo(PhoneApps.Wechat, video);

    public static void shareVideoToQQFriend(Activity activity, byte[] video) => HandVideo(PhoneApps.QQ, video);

    /// <summary>
    /// Shares the package, and so the outbox folder, with shareVideoToQQFriend.
    /// </summary>
    public static void shareVideoToQQZone(Activity activity, byte[] video) => HandVideo(PhoneApps.QQ, video);

    public static void shareVideoToSinaWeiBo(Activity activity, byte[] video) => HandVideo(PhoneApps.Weibo, video);

    /// <summary>
    /// Unlike Offer, it sends the game no message about the outcome.
    /// </summary>
    static void HandVideo(string package, byte[] video)
    {
        PhoneApps.Open(package, "已收到 1 段视频");
        Hand(package, "video{0}.mp4", video);
    }
}

/// <summary>com.vantor.gallery.Gallery and com.vantor.saveimage.SaveImage: the albums in "Pictures" of the shared storage.</summary>
public sealed class Gallery
{
    const int Denied = 0, Granted = 1, ShouldAsk = 2;

    /// <summary>Stores it only with the owner's permission, and answers how that stands.</summary>
    public static int SaveImage(byte[] png, string album, string pattern)
    {
        Grant grant = Permissions.Of(Permissions.Storage);
        // Both NotAsked and Refused give ShouldAsk, since a request can still change them.
        if (grant != Grant.Granted) return grant == Grant.RefusedForGood ? Denied : ShouldAsk;

        Disk.Later(() => PhoneStorage.Add(Path.Combine("Pictures", album), pattern, png));
        // Tells of the permission, not of a finished file, as the writing was left to Disk.Later.
        return Granted;
    }

    /// <summary>Makes a file outside the albums known to the gallery.</summary>
    public static void MediaScanFile(Activity activity, string path) => PhoneState.Change(state => state.ScannedPictures = [.. state.ScannedPictures.Union([path])]);
}

/// <summary>android.content.ClipData</summary>
public sealed record ClipData(string Text)
{
    /// <summary>
    /// The label is dropped; a clip carries its text only.
    /// </summary>
    public static ClipData newPlainText(string? label, string text) => new(text);
}

public sealed class ClipboardManager
{
    public void setPrimaryClip(ClipData clip) => Device.Clipboard = clip.Text;
}

public sealed record LaunchIntent(string Package);
