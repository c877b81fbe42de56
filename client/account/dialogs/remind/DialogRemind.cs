using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI.Common;

namespace VTPublic.YhSdk.UI;

/// <summary>Tells how something has ended. Each message is a page.</summary>
public class DialogRemind : DialogBase
{
    protected override void OnCreated()
    {
        Transform.OnClick("PanelRemind/ButtonBack", Close);
        Transform.OnClick("PanelRemind/ButtonClose", Close);
    }
}

/// <summary>Asks before something is done. Each question is a page, which the caller opens next.</summary>
public class DialogRemindConfirm : DialogBase
{
    const float SecondsToRead = 5;

    /// <summary>Either action runs before the dialog closes.</summary>
    /// <param name="RemindConfirmPanelChangeAccount1">The player has to wait before he can confirm.</param>
    public DialogRemindConfirm Open(Action confirmAction, Action cancleAction, bool RemindConfirmPanelChangeAccount1, string confirmText, string cancleText)
    {
        Open();
        Button confirm = Transform.Child<Button>("PanelRemind/ButtonConfirm"), cancel = Transform.OnClick("PanelRemind/ButtonCancel", cancleAction + Close);
        SetButtonContent(confirm, confirmText);
        SetButtonContent(cancel, cancleText);
        confirm.Owner.GetComponent<ButtonCountdownConfirm>()!.Reg(confirmAction + Close, RemindConfirmPanelChangeAccount1 ? SecondsToRead : 0);
        confirm.Owner.Active = cancel.Owner.Active = true;
        return this;
    }

    public void SetButtonContent(Button button, string content) => button.Owner.FindBelow<PubText>(inactive: true)!.SetKey(content);
}

/// <summary>Explains the second factor, over the page. It is saved active, so that it can hide itself when the page is made.</summary>
public class DoubleCheckView : Component
{
    protected override void OnCreated()
    {
        Transform.OnClick("ButtonMask", () => Owner.Active = false);
        Owner.Active = false;
    }
}
