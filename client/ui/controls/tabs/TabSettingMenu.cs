/*
 * Starts its tab group with the first tab on and logs each tab that comes on.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A settings page with tabs.</summary>
public class TabSettingMenu : Component
{
    static readonly PubLog m_logger = new("pubui");

    public Label? textTitle;
    public TabGroup? tabGroup;

    protected override void OnStarted()
    {
        if (tabGroup != null) tabGroup.Init(SelectToggleTab);
        // Init leaves the tabs off, so the first is switched on here, once the listener is in
        // place to log it.
        SetTabGroupChk(0, true);
    }

    public void SetTabGroupChk(int index, bool isOn)
    {
        if (tabGroup != null) tabGroup.SetChk(index, isOn);
    }

    public void SelectToggleTab(int index, bool value)
    {
        if (value) m_logger.Info("现在选择了{0}的一个ToggleTab，位置为:{1}", textTitle.Living()?.Text ?? "", index);
    }
}
