using Engine;
using VTPublic.Share.Android;

namespace VTPublic.Share;

/// <summary>The phone's share sheet, for callers without an <see cref="IShare"/>.</summary>
public static class NativeShare
{
    /// <param name="code">0 shared, 1 cancelled, 2 failed.</param>
    public delegate void ShareResultCallback(int code, string message);

    public static void ShareLink(string title, string link, ShareResultCallback? callback) => AndroidShare.ShareLink(title, link, callback);

    public static void SharePhoto(string title, Picture texture2D, ShareResultCallback? callback) => AndroidShare.SharePhoto(title, texture2D, callback);

    public static void ShareVideo(string? videoPath, int platform, ShareResultCallback? callback) => AndroidShare.OpenSystemShareVideo(videoPath, platform, callback);

    public static void SystemShare(string title, Picture texture, ShareResultCallback? callback) => throw new NotSupportedException("本接口已被废弃，请改为调用ShareLink()或SharePhoto()");

    public static void SystemShareVideo(string videoPath, int platform, ShareResultCallback? callback) => throw new NotSupportedException("本接口已被废弃，请改为调用ShareVideo()");
}

/// <summary>Only the other platform tells the game when the player takes a picture of the screen.</summary>
public static class ScreenshotNotify
{
    public static void AddScreenshotNotify() { }

    public static void SetCallback(Action? callback) { }
}
