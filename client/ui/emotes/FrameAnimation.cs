using Engine;

namespace VTPublic.Emote;

/// <summary>Frames that take turns on an image. Its owner calls <see cref="Update"/> in each frame.</summary>
public class FrameAnimation
{
    public string name = "";

    /// <summary>The one that is shown next.</summary>
    public int currentframe;

    public Image? Image { get; set; }

    /// <summary>Seconds for a frame, and since the last one.</summary>
    public float delay = 0.2f, updateTime;

    public List<SpriteFrame> spriteFrames = [];

    /// <summary>Runs after each step.</summary>
    public Action? updateAction;

    /// <summary>The animations of a sheet by their names; null if it has none.</summary>
    public static Dictionary<string, FrameAnimation>? CreateWithFile(string plist, string textureType)
    {
        string path = Path.ChangeExtension(plist, null);
        EngineLog.Log("CreateWithFile: " + path);
        if (SpriteFrameMgr.AddSpriteFrameWithPlist(path, textureType) is not { Count: > 0 } frames)
        {
            EngineLog.LogError("frames is empty: " + path);
            return null;
        }
        return frames.GroupBy(frame => GetAnimationName(frame.name))
            .ToDictionary(group => group.Key, group => new FrameAnimation { name = group.Key, spriteFrames = [.. group] });
    }

    public static string GetAnimationName(string sFrame) => sFrame.Split('_')[0];

    /// <summary>Shares the frames, and has no image yet.</summary>
    public FrameAnimation DeepClone()
    {
        var clone = (FrameAnimation)MemberwiseClone();
        clone.Image = null;
        return clone;
    }

    public int FrameCount() => spriteFrames.Count;

    public Sprite GetFirstFrameSprite() => spriteFrames[0].sprite;

    public void SetUpdateAction(Action? update) => updateAction = update;

    /// <summary>Sets the seconds for a frame, and shows the first.</summary>
    public void SetUpdateTime(float updateTime)
    {
        delay = updateTime;
        UpdateFrame(0);
    }

    public void Update()
    {
        updateTime += Clock.Delta;
        if (updateTime < delay) return;

        updateTime = 0;
        if (currentframe >= FrameCount()) currentframe = 0;
        UpdateFrame(currentframe++);
        updateAction?.Invoke();
    }

    public void UpdateFrame(int currentframe) => SetSprite(spriteFrames[currentframe].sprite);

    public void SetSprite(Sprite sprite)
    {
        if (Image != null) Image.Sprite = sprite;
    }
}
