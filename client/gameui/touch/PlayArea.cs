using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>
/// Belongs to a screen that is played without looking at it, and lies where nothing else does. What comes up over it by itself gets no
/// press that was meant for the game: a tap counts once the fingers have paused, and "A" once the cross, which no such game uses, has turned to it.
/// </summary>
public class PlayArea : Component
{
    const int AboveAllGroups = int.MaxValue;

    protected override void OnEnabled()
    {
        HandleInputManager.RegistSelect(AboveAllGroups, LeaveSelection);
        HandleInputManager.RegistInput(AboveAllGroups, TakeKey);
    }

    protected override void OnDisabled()
    {
        HandleInputManager.UnRegistSelect(AboveAllGroups, LeaveSelection);
        HandleInputManager.UnRegistInput(AboveAllGroups, TakeKey);
        EngineObject.Destroy(_glass.Living()?.Owner);
    }

    static bool LeaveSelection(int layer) => false;

    Transform? _cover;
    Glass? _glass;
    bool _turnedTo, _told;

    protected override void OnFrame() => LookUp();

    void LookUp()
    {
        Transform? cover = FindCover();
        if (ReferenceEquals(cover, _cover)) return;     // one that was destroyed leaves its glass

        (_cover, _turnedTo, _told) = (cover, false, false);
        EngineObject.Destroy(_glass.Living()?.Owner);
        if (cover != null) _glass = Glass.Over(cover.Owner.FindAbove<Canvas>()!.Top.Transform, outlastsTaps: true);
    }

    readonly List<SceneObject> _hits = [];

    /// <summary>The dialog, or whatever it is, on top.</summary>
    Transform? FindCover()
    {
        if (EventSystem.Current is not { } events) return null;

        events.HitAll(PadSteering.MiddleOf(Transform), _hits);
        foreach (SceneObject hit in _hits)
        {
            if (hit.GetComponent<Glass>() != null) continue;
            if (hit == Owner) return null;

            Transform cover = hit.Transform;
            for (Transform? above = cover.Parent; above != null && above.Parent != null && !Transform.IsBelow(above); above = above.Parent) cover = above;
            return cover;
        }
        return null;
    }

    bool TakeKey(string key, int layer, PressEvent type)
    {
        LookUp();    // it may have come in this frame
        if (_cover == null || _turnedTo) return false;
        if (key is EventDef.DPadUp or EventDef.DPadDown or EventDef.DPadLeft or EventDef.DPadRight) _turnedTo = true;
        if (key != EventDef.A) return false;

        if (!_told && _cover.Owner.FindBelow<Control>() != null) TipsManager.Instance.EasyShowPrompt(LanguageManager.GetText("C_Tip_2000623", true));
        return _told = true;
    }
}
