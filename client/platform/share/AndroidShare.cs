using Client;
using Engine;
using static VTPublic.Share.NativeShare;

namespace VTPublic.Share.Android;

/// <summary>The phone's share plugins. Whatever goes wrong reaches the callback, not the caller.</summary>
public static class AndroidShare
{
    internal const int Shared = 0, Cancelled = 1, Failed = 2;

    static readonly string[] VideoMethods = ["shareVideoToFb", "shareVideoToWXFriend", "shareVideoToQQFriend", "shareVideoToQQZone", "shareVideoToSinaWeiBo"];

    static Java Sheet => Java.Class("com.q7vantor.systemshare.ShareActivity");

    public static void ShareLink(string title, string link, ShareResultCallback? callback)
    {
        EngineLog.Log("AndroidShare ShareLink");
        Offer(callback, () => Sheet.Call("ShareLink", AndroidActivity.Current, title, link));
    }

    public static void SharePhoto(string title, Picture texture, ShareResultCallback? callback)
    {
        EngineLog.Log("AndroidShare SharePhoto");
        Offer(callback, () => Sheet.Call("SharePhoto", AndroidActivity.Current, title, Convert.ToBase64String(texture.EncodePng()), texture.Name));
    }

    static void Offer(ShareResultCallback? callback, Action open)
    {
        if (Try(open) is { } failure) callback?.Invoke(Failed, failure);
        else NativeShareCallbackAndroid.Instance.SetCallback(callback);
    }

    /// <summary>A packaged video counts as shared once the other app has it.</summary>
    /// <param name="platfrom">From 1 on, in the order of <see cref="VideoMethods"/>.</param>
    public static void OpenSystemShareVideo(string? videoPath, int platfrom, ShareResultCallback? callback)
    {
        EngineLog.Log("AndroidShare OpenSystemShareVideo");
        string? failure = string.IsNullOrEmpty(videoPath) ? "videoPath was null or empty."
            : VideoMethods.ElementAtOrDefault(platfrom - 1) is not { } method ? $"There is no platform {platfrom}."
            : Try(() => Java.Class("com.vantor.vantororiginshare.OriginShareImgController").Call(method, AndroidActivity.Current, ReadVideo(videoPath)));
        callback?.Invoke(failure == null ? Shared : Failed, failure ?? "Shared Successfuly.");
    }

    static byte[] ReadVideo(string path)
    {
        using var video = new AndroidStream(path);
        byte[] bytes = new byte[video.Length];
        video.ReadExactly(bytes);
        return bytes;
    }

    /// <returns>What went wrong, or null.</returns>
    static string? Try(Action call)
    {
        try
        {
            call();
            return null;
        }
        catch (Exception error)
        {
            return error.Message;
        }
    }
}

/// <summary>Receives what came of the share sheet, for whoever opened it last.</summary>
public class NativeShareCallbackAndroid : Component
{
    ShareResultCallback? callback;

    public static NativeShareCallbackAndroid Instance => Receiver<NativeShareCallbackAndroid>.On("NativeShareCallbackAndroid");

    public void SetCallback(ShareResultCallback? callback) => this.callback = callback;

    /// <param name="message">Empty if it was shared.</param>
    public void OnNativeShare(string message)
    {
        (ShareResultCallback? waiting, callback) = (callback, null);    // first, since it may share again
        if (waiting == null) EngineLog.LogError("缺少分享回调事件");
        else if (string.IsNullOrEmpty(message)) waiting(AndroidShare.Shared, "Shared successfully.");
        else waiting(AndroidShare.Cancelled, "User canceled.");
    }
}
