using Engine;

namespace VTPublic.UI;

/// <summary>A control's neighbours. A stick moves the focus to them, never by where things lie.</summary>
[Stored]
public class StickController
{
    public bool ResponeLeftStick, ResponeRightStick;
    public SceneObject? LeftSelectable, RightSelectable, UpSelectable, DownSelectable;

    /// <summary>Seconds between two moves while a stick is held.</summary>
    public float invokeInterval = 0.2f;

    static readonly BindBtn[] LeftStick = [BindBtn.LeftStickLeft, BindBtn.LeftStickRight, BindBtn.LeftStickUp, BindBtn.LeftStickDown];
    static readonly BindBtn[] RightStick = [BindBtn.RightStickLeft, BindBtn.RightStickRight, BindBtn.RightStickUp, BindBtn.RightStickDown];

    readonly List<BindBtn> stickBtnList = [];
    SceneObject? parentObject;

    /// <summary>Once, when the control is created.</summary>
    public void Init(SceneObject owner)
    {
        parentObject = owner;
        if (ResponeLeftStick) stickBtnList.AddRange(LeftStick);
        if (ResponeRightStick) stickBtnList.AddRange(RightStick);
    }

    public bool IsRespondStick(string key) => stickBtnList.Exists(btn => btn.Is(key));

    /// <summary>Releases are used up whatever the key, and so is what is held before its time.</summary>
    public bool Move(string key, PressEvent type)
    {
        if (type == PressEvent.WasReleased || (type == PressEvent.IsPressed && HandleInputManager.tempInterval < invokeInterval)) return true;

        foreach (BindBtn btn in stickBtnList)
            if (btn.Is(key) && HandleInputManager.JudgeDir(HandleBind.BtnToDir[btn])) return SelectInvoke(parentObject, HandleBind.BtnToDir[btn]);
        return false;
    }

    SceneObject? Neighbour(Dir dir) => dir switch
    {
        Dir.Up => UpSelectable,
        Dir.Down => DownSelectable,
        Dir.Left => LeftSelectable,
        _ => RightSelectable,
    };

    public bool SelectInvoke(SceneObject? from, Dir dir)
    {
        SceneObject? to = Neighbour(dir);
        if (!parentObject.IsSeen() || to == null || !to.ActiveInScene) return false;

        HandleInputManager.tempInterval = 0;
        UIGroup? group = to.GetComponent<UIGroup>();
        if (group != null && group.parent != null) group.parent.SetSelectObject(to);
        from.Control()?.SetSelect(false);
        to.Control()?.SetSelect(true);
        return true;
    }
}
