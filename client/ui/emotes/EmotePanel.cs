using Engine;

namespace VTPublic.Emote;

/// <summary>Emotes to pick from. A tap picks one; holding shows it on a plate, and sliding on chooses another.</summary>
public abstract class EmotePanel : Component
{
    static readonly Vector3 AboveButton = new(0, 50);

    public SceneObject EmoteTip = null!;
    public EmoteButton TipEmoteItem = null!;

    /// <summary>Seconds of holding before the preview.</summary>
    public float Timer = 0.3f;

    public int MaxEmoteCount = 5;
    public InputField? InputText;

    Action<int>? EmoteClick;
    Action? NoticeAction;

    /// <summary>Below the pointer while it is pressed; 0 for none.</summary>
    public int CurID { get; private set; }

    protected bool EmoteDown { get; private set; }

    float MathTime;     // seconds held

    public void SetEmoteClickCallBack(Action<int>? clickCallBack) => EmoteClick = clickCallBack;

    public void SetEmoteLimit(int count, InputField? input, Action? noticeAction) => (MaxEmoteCount, InputText, NoticeAction) = (count, input, noticeAction);

    protected override void OnCreated() => TipEmoteItem.bIsShow = true;

    protected override void OnDisabled() => EndPress();

    protected void Listen(EmoteButton button) => button.SetCallBack(PointAt, () => PointAt(0), OnDown, OnUp);

    protected virtual void OnDown(int id) => (EmoteDown, CurID, MathTime) = (true, id, 0);

    void PointAt(int id)
    {
        if (!EmoteDown) return;

        CurID = id;
        HideTip();
    }

    void OnUp()
    {
        int id = CurID;
        EndPress();
        if (id == 0 || EmoteClick == null) return;

        if (InputText == null || ParseEmote.Instance.ParseEmoteByTxt(InputText.Text).Count < MaxEmoteCount) EmoteClick(id);
        else if (NoticeAction != null) NoticeAction();
        else EngineLog.Log("缺少表情达到上限的回调");
    }

    protected void EndPress()
    {
        (EmoteDown, CurID) = (false, 0);
        HideTip();
    }

    protected override void OnFrame()
    {
        if (!EmoteDown) return;

        MathTime += Clock.Delta;
        if (MathTime >= Timer) ShowEmoteTip();
        else BeforePreview();
    }

    /// <summary>Runs in each frame of a press that is still too short for the preview.</summary>
    protected virtual void BeforePreview() { }

    /// <summary>Among those in view.</summary>
    protected abstract SceneObject? FindButton(int id);

    public void ShowEmoteTip()
    {
        if (CurID == 0 || TipEmoteItem.EmoteID == CurID || ParseEmote.Instance.GetAnimationFromID(CurID) is not { } animation) return;

        TipEmoteItem.Init(CurID, animation);
        SceneObject? button = FindButton(CurID);
        if (button == null) return;

        EmoteTip.Transform.LocalPosition = button.Transform.LocalPosition + AboveButton;
        EmoteTip.Active = true;
    }

    void HideTip()
    {
        EmoteTip.Active = false;
        TipEmoteItem.Release();
    }
}
