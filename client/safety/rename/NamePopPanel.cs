/*
 * Shows a title, a text and a confirm button whose action the caller supplies, and can hold that
 * button back for three seconds. OnOpen has to run before needDelay is set, because it reads the
 * caption that the countdown extends and ClearDelay restores. Setting needDelay starts the clock,
 * OnFrame counts down, and ClearDelay ends the wait, either when the time is up or when the panel
 * closes.
 */
using Engine;
using VTPublic.UI;

namespace VTPublic.RenameUI;

/// <summary>The naming panel's question.</summary>
public class NamePopPanel : PanelController
{
    Label txtTitle = null!, txtDes = null!, txtConfirm = null!;
    Button btnConfirm = null!;
    string strConfirm = "";
    Action? actConfirm;

    public override void OnInitComponent()
    {
        Transform plate = Transform.Child<Transform>("pubnaming_remind/PanelConfirmRename");
        txtTitle = plate.Child<Label>("TextTitle");
        txtDes = plate.Child<Label>("TextDescription");
        txtConfirm = plate.Child<Label>("ButtonConfirm/Text");
        btnConfirm = plate.Child<Button>("ButtonConfirm");
        btnConfirm.Clicked.Add(OnOk);
        plate.Child<Button>("ButtonCancel").Clicked.Add(OnCancel);
    }

    public override void OnOpen()
    {
        Owner.Active = true;
        strConfirm = txtConfirm.Text;       // the language may have changed
    }

    public void ShowInfo(string title, string des, Action? act) => (txtTitle.Text, txtDes.Text, actConfirm) = (NameConfig.Say(title), NameConfig.Say(des), act);

    /// <summary>Seconds.</summary>
    const float NeedTime = 3;

    double timeBegin;
    int _shownSeconds;

    /// <summary>Holds the confirm button back, from now on.</summary>
    public bool needDelay
    {
        get;
        set
        {
            (field, timeBegin, _shownSeconds) = (value, Clock.RealTime, 0);
            // Run at once, so that the button is locked and reads (3) without waiting for the next
            // frame.
            if (value) OnFrame();
        }
    }

    protected override void OnFrame()
    {
        if (!needDelay) return;

        // Rounded up: after 1.2 s there are 1.8 left, shown as 2, and at 3 s the result is 0,
        // which frees the button.
        int seconds = (int)Math.Ceiling(NeedTime - (Clock.RealTime - timeBegin));
        if (seconds <= 0) ClearDelay();
        else if (seconds != _shownSeconds) (_shownSeconds, txtConfirm.Text, btnConfirm.Interactable) = (seconds, $"{strConfirm}({seconds})", false);
    }

    public void ClearDelay() => (needDelay, txtConfirm.Text, btnConfirm.Interactable) = (false, strConfirm, true);

    public void OnOk()
    {
        actConfirm?.Invoke();
        Close();
    }

    public void OnCancel() => Close();

    public override void OnClose()
    {
        // Puts the plain caption back, else the next OnOpen would store one that still ends in a
        // number such as (2).
        ClearDelay();
        Owner.Active = false;
    }
}
