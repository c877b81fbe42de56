using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>The game's tabs. Each gets a copy of one animation behind its text, and the hints show the gamepad's own buttons.</summary>
public class B3TabGroup : PubTabGroup
{
    /// <summary>What moves on the tab that is chosen.</summary>
    public SceneObject? animator;

    HintIcon _upHint, _downHint;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetAnimator();
    }

    public void SetAnimator()
    {
        if (animator == null) return;

        foreach (Tab tab in TabList)
        {
            tab.FindLooks();
            if (tab.Selected == null) continue;

            Transform look = tab.Selected.Transform, copy = Copy(animator, look).Transform;
            copy.Position = look.Position;
            Transform? text = look.Find("Text");
            if (text != null) text.Index = look.Count - 1;
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _upHint.Forget();
        _downHint.Forget();
    }

    public override void SetAttachShow(bool show)
    {
        if (show && HandleInputManager.GetControllerStyle() == VTInputDeviceStyle.Null) return;

        if (show)
        {
            InitBindBtn();
            _upHint.Load(attachObjects.ElementAtOrDefault(0), m_bindBtns[0]);
            _downHint.Load(attachObjects.ElementAtOrDefault(1), m_bindBtns[1]);
        }
        base.SetAttachShow(show);
    }
}
