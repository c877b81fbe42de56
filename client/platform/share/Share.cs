using System.Collections;
using Client;
using Engine;
using VTPublic.Share.Android;
using VTPublic.UI;
using SocialApp = VTPublic.Share.NativeOpenApp.App;

namespace VTPublic.Share;

/// <summary>Pictures of the screen, and ways to hand them to other apps. The game's <see cref="IShare"/> gives the texts and gets the results.</summary>
public static class Share
{
    const string Album = "q7gg", OwnFolder = "q7ggImage", FileName = "screenshot{0}.png";

    enum GalleryPermission { Denied = 0, Granted = 1, ShouldAsk = 2 }

    public static void ShareWechat(IShare share, Picture texture, string text) => StartShare(SocialApp.Wechat, share, texture, text);

    public static void ShareQQ(IShare share, Picture texture, string text) => StartShare(SocialApp.QQ, share, texture, text);

    public static void ShareWeibo(IShare share, Picture texture, string text) => StartShare(SocialApp.Weibo, share, texture, text);

    public static void ShareFacebook(IShare share, Picture texture, string text) => StartShare(SocialApp.Facebook, share, texture, text);

    /// <summary>Only says its name.</summary>
    public static void ShareYH(IShare share, Picture texture, string text)
    {
        TipsManager.Instance.ShowPrompt("云禾分享", Scene.Find("Canvas")?.Transform);
    }

    /// <summary>
    /// Lays the picture into the gallery and the text on the clipboard, and offers to open the app, where the player posts them.
    /// Nothing happens while he has still to be asked for the gallery.
    /// </summary>
    public static void StartShare(SocialApp app, IShare share, Picture texture, string text)
    {
        switch ((GalleryPermission)Java.Class("com.vantor.gallery.Gallery").Call<int>("SaveImage", texture.EncodePng(), Album, FileName))
        {
            case GalleryPermission.Granted:
                NativeClipboard.SetTextToClipboard(text);
                if (!share.ShowCustomShareBox(() => Open(app, share), () => { })) ShowTipsDlg(app, share);
                break;
            case GalleryPermission.Denied:
                if (!share.ShowCustomNoPermissionBox(() => { })) ShowNoPermissionTips(share);
                break;
        }
    }

    static void Open(SocialApp app, IShare share) => NativeOpenApp.OpenApp(app, share.OpenAppCallback);

    public static void ShowTipsDlg(SocialApp app, IShare share) =>
        Device.ShowMessage(share.ShareTitle(), share.ShareMessage(NativeOpenApp.GetAppInfo(app).appname), ["取消", "分享"], chosen =>
        {
            if (chosen == 1) Open(app, share);
        });

    public static void ShowNoPermissionTips(IShare share) => Device.ShowMessage(share.NoPermissionTitle(), share.NoPermissionMessage(), ["确定"], _ => { });

    public static void NativeShareLink(IShare share, string title, string link) => AndroidShare.ShareLink(title, link, share.SystemShareCallback);

    public static void NativeSharePhoto(IShare share, string title, Picture texture) => AndroidShare.SharePhoto(title, texture, share.SystemShareCallback);

    public static void NativeShareVideo(IShare share, string? videoPath, int platform) => AndroidShare.OpenSystemShareVideo(videoPath, platform, share.SystemShareCallback);

    public static void ShareSystem(IShare share, Picture texture, string text) => throw new NotSupportedException("本接口已被废弃，请改为调用NativeShareLink()或者NativeSharePhoto()");

    public static void ShareSystemVideo(IShare share, string videoPath, int platform) => throw new NotSupportedException("本接口已被废弃，请改为调用NativeShareVideo()");

    /// <summary>Into the game's own folder of pictures, under the first free number. Another thread writes the file.</summary>
    public static bool SaveImage(Picture texture)
    {
        (string folder, byte[] png) = (PersistentPath.Of(OwnFolder), texture.EncodePng());
        Disk.Later(() =>
        {
            string file = Disk.Add(folder, FileName, png);
            Java.Class("com.vantor.saveimage.SaveImage").New().Call("MediaScanFile", AndroidActivity.Current, file);
        });
        return true;
    }

    /// <summary>A task that takes this frame's picture.</summary>
    /// <param name="after">Owns the picture.</param>
    public static IEnumerator Screenshot(Action? before, Action<Picture>? after)
    {
        before?.Invoke();
        yield return Wait.Drawn;

        after?.Invoke(App.TakePicture());
    }

    /// <summary>The same into a file of the persistent folder.</summary>
    /// <param name="after">Gets the file's full path when another thread has written it, a frame later at least.</param>
    public static IEnumerator ScreenshotAndSave(string fileName, Action? before, Action<string>? after)
    {
        string path = PersistentPath.Of(fileName.EndsWith(".png", StringComparison.Ordinal) ? fileName : fileName + ".png");
        Picture picture = null!;
        yield return Screenshot(before, taken => picture = taken);

        var written = Task.Run(() => Disk.Replace(path, picture.EncodePng()));
        try
        {
            do yield return null;
            while (!written.IsCompleted);
        }
        finally
        {
            EngineObject.Destroy(picture);
        }
        written.GetAwaiter().GetResult();
        after?.Invoke(path);
    }
}
