/*
 * On creation sets up a looping player and points it at a borrowed texture that the raw image
 * shows; playing starts later, in OnStarted.
 */
using Engine;
using Q7B3.Res;

namespace Q7B3.UI;

/// <summary>Plays a tutorial's film over and over, in the raw image of its object.</summary>
public class GuideVideoPlayer : Component
{
    public string videoResPath = "";

    /// <summary>
    /// Stays null when the path is empty or the clip fails to load, so OnDestroyed checks it before
    /// giving it back.
    /// </summary>
    RenderTexture? _texture;
    VideoPlayer _player = null!;

    protected override void OnCreated()
    {
        _player = Owner.AddComponent<VideoPlayer>();
        (_player.Loop, _player.PlayOnStart) = (true, false);
        RawImage image = Owner.GetComponent<RawImage>()!;
        image.RaycastTarget = false;
        if (string.IsNullOrEmpty(videoResPath))
        {
            EngineLog.LogError("引导视频没有配置？");
            return;
        }
        VideoClip? clip = ResManager.Instance.Load<VideoClip>(videoResPath);
        if (clip == null) return;

        image.Texture = _texture = RenderTexture.Borrow(new() { Width = clip.Width, Height = clip.Height, Format = PixelFormat.Srgb8 });
        (_player.Clip, _player.Target) = (clip, _texture);
    }

    protected override void OnStarted() => _player.Play();

    protected override void OnDestroyed()
    {
        // Detached before the texture goes back, so the player can't draw into one that is lent
        // out again.
        _player.Target = null;
        if (_texture != null) _texture.GiveBack();
    }
}
