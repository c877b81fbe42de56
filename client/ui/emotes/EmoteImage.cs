using System.Globalization;
using Engine;

namespace VTPublic.Emote;

/// <summary>Plays an emote on the image of its object, a unit for each pixel.</summary>
public class EmoteImage : Component
{
    /// <summary>Seconds for a frame.</summary>
    public float Timer = 0.2f;

    /// <summary>-1 while it has none.</summary>
    public int EmoteID { get; protected set; } = -1;

    public float SizeX { get; private set; }
    public float SizeY { get; private set; }
    public Image? ComImage { get; private set; }
    public FrameAnimation? Animation { get; private set; }

    public void Init(int id, FrameAnimation animation) => InitNotResultEmote(id, animation);

    /// <summary>Takes the animation over.</summary>
    public void InitNotResultEmote(int id, FrameAnimation frameAimation)
    {
        (EmoteID, Animation) = (id, frameAimation);
        Animation.Image = ComImage = Owner.GetComponent<Image>()!;
        ComImage.Color = Color.white;
        Animation.SetUpdateTime(Timer);

        Texture first = Animation.GetFirstFrameSprite().Texture;
        (SizeX, SizeY) = (first.Width, first.Height);
        Transform.SizeDelta = new(SizeX, SizeY);
    }

    protected override void OnFrame()
    {
        if (EmoteID != -1) Animation?.Update();
    }

    public string EmoteIdToString(int emoteID) => emoteID.ToString("000", CultureInfo.InvariantCulture);
}

/// <summary>A game of chance: its frames run through once, then its result stays.</summary>
public class EmoteResultImage : EmoteImage
{
    int Index;

    public bool IsResult { get; private set; }
    public int ResultEmoteID { get; private set; }
    public FrameAnimation? ResultFrameAnimation { get; private set; }

    /// <param name="rendered">False shows the result at once.</param>
    public void Init(int id, FrameAnimation animation, int resultId, FrameAnimation resultFrameAnimation, bool rendered)
    {
        (Index, IsResult, ResultEmoteID, ResultFrameAnimation) = (0, false, resultId, resultFrameAnimation);
        if (rendered) animation.SetUpdateAction(UpdateAction);
        InitNotResultEmote(id, rendered ? animation : resultFrameAnimation);
    }

    public void UpdateAction()
    {
        if (IsResult || ++Index < Animation!.FrameCount()) return;

        IsResult = true;
        InitNotResultEmote(ResultEmoteID, ResultFrameAnimation!);
    }
}
