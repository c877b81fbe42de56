namespace Engine;

/// <summary>
/// Plays a clip on a texture, as wide as that and around its middle. Another thread decodes the frames; where it falls behind, some are left out.
/// </summary>
public sealed class VideoPlayer : Component
{
    public VideoClip? Clip;
    public RenderTexture? Target;
    public bool Loop;
    public bool PlayOnStart = true;

    public bool Playing { get; private set; }

    /// <summary>The one on the texture; -1 before the first.</summary>
    public int Frame { get; private set; } = -1;

    double _time;
    Task<Picture?>? _decoding;
    int _coming = -1;
    Picture? _shown;

    protected internal override void OnStarted()
    {
        if (PlayOnStart) Play();
    }

    /// <summary>From the beginning.</summary>
    public void Play() => (Playing, _time, _decoding, _coming) = (true, 0, null, -1);

    /// <summary>The last frame stays.</summary>
    public void Stop() => Playing = false;

    protected internal override void OnFrame()
    {
        if (!Playing || Clip == null || Target == null) return;

        _time += Clock.RealDelta;
        if (_decoding is { IsCompleted: false }) return;
        if (_decoding != null) Show(_decoding.Result, Target);
        _decoding = null;

        long due = (long)(_time * Clip.Rate);
        int frame = (int)(Loop ? due % Clip.FrameCount : Math.Min(due, Clip.FrameCount - 1));
        if (frame != _coming) Decode(Clip, frame);
        else if (!Loop && due >= Clip.FrameCount) Stop();
    }

    void Decode(VideoClip clip, int frame) => (_coming, _decoding) = (frame, Task.Run(() => clip.Decode(frame)));

    void Show(Picture? frame, RenderTexture target)
    {
        Frame = _coming;
        if (frame == null || !Window.Draws) return;

        // One texture of the graphics card serves all frames
        if (_shown == null) _shown = frame;
        else _shown.TakePixels(frame);

        float height = target.Width * (float)frame.Height / frame.Width;
        target.Bind();
        Gpu.Clear(Color.black, false, new Rect(0, 0, target.Width, target.Height));
        Gpu.SetViewport(new Rect(0, (target.Height - height) / 2, target.Width, height));
        Painter.Cover(Painter.CopyMaterial, 0, _shown);
    }

    protected internal override void OnDestroyed() => Destroy(_shown);
}
