/*
 * Runs one reusable dialog. InitComponent finds the widgets and hooks up the clicks,
 * SetConfirmPanelInfo fills in a question, and FitMessage sizes the message once the dialog is
 * active. OK and cancel go through Answer, which runs the question's action and then closes; the
 * close button closes without an action. Closing hides the dialog, clears its handlers and its
 * question, and hands the object back through the manager, so InitComponent has to run again
 * before the next question.
 */
using Engine;
using VTPublic.UI;

namespace VTPublic.ConfirmPanel;

/// <summary>One dialog. It serves one question after another.</summary>
public class ConfirmPanel : Component
{
    const float OFFSET_BUTTON = -130;
    const float NO_OFFSET_BUTTON = 0;

    PubButton closeButton = null!, okButton = null!, cancelButton = null!;
    PubText okButtonText = null!, cancelButtonText = null!, titleText = null!, messageText = null!;
    Action? okAction, cancelAction;

    public void InitComponent()
    {
        okButton = Bind("ButtonConfirm", OnOk);
        cancelButton = Bind("ButtonCancel", OnCancel);
        closeButton = Bind("ButtonClose", OnClose);
        // The dialog is still inactive when this runs, and the last question may have hidden the
        // cancel button, so inactive captions must be found too.
        okButtonText = okButton.Owner.FindBelow<PubText>(inactive: true)!;
        cancelButtonText = cancelButton.Owner.FindBelow<PubText>(inactive: true)!;
        titleText = Transform.Child<PubText>("PanelConfirm/TextTitle");
        messageText = Transform.Find("PanelConfirm/TextDescription")!.Owner.FindBelow<PubText>(inactive: true)!;
    }

    PubButton Bind(string name, Action click)
    {
        var button = Transform.Child<PubButton>("PanelConfirm/" + name);
        button.Clicked.Add(click);
        return button;
    }

    /// <summary>
    /// Null while the dialog asks nothing. Answer and Withdraw compare it to tell whether a certain
    /// question is still open here.
    /// </summary>
    internal ConfirmPanelData? Question { get; private set; }

    public void SetConfirmPanelInfo(ConfirmPanelData param)
    {
        Question = param;
        titleText.SetKey(param.title);
        messageText.SetKey(param.message, param.paramDict);
        okButtonText.SetKey(param.okName);
        cancelButtonText.SetKey(param.cancelName);
        (okAction, cancelAction) = (param.okAction, param.cancelAction);

        // Normally OK stands at -130 and cancel at 130; toggleBtnsPos swaps them. Without a cancel
        // button OK goes to 0, whatever toggleBtnsPos says.
        float ok = param.noNeedCancelBtn ? NO_OFFSET_BUTTON : param.toggleBtnsPos ? -OFFSET_BUTTON : OFFSET_BUTTON;
        Place(okButton, ok);
        Place(cancelButton, -ok);
        cancelButton.Owner.Active = !param.noNeedCancelBtn;
        closeButton.Owner.Active = param.needCloseBtn;
    }

    [Living] internal UIGroup? Group => Owner.FindBelow<UIGroup>(inactive: true);

    /// <summary>A longer message scrolls, so that the buttons stay on the screen.</summary>
    const float HighestMessage = 400;

    /// <summary>Once it is shown.</summary>
    internal void FitMessage()
    {
        ScrollRect? area = messageText.Owner.FindAbove<ScrollRect>();
        if (area == null) return;

        // The surroundings are laid out before the text, so that the height read below belongs to
        // the new message.
        Layout.Now(area.Transform.Parent!);
        Layout.Now(messageText.Transform);
        float height = messageText.Transform.Rect.height;
        // A text 250 high gets an area of 250 and no scrolling; one of 900 gets 400 and scrolls.
        area.Owner.GetComponent<LayoutElement>()!.Preferred = new Vector2(-1, Math.Min(height, HighestMessage));
        area.Vertical = height > HighestMessage;
        // A reused dialog may still be scrolled to where its last message was left.
        messageText.Transform.AnchoredPosition = Vector2.zero;
    }

    static void Place(PubButton button, float x) => button.Transform.LocalPosition = button.Transform.LocalPosition with { x = x };

    public void OnOk() => Answer(okAction);

    public void OnCancel() => Answer(cancelAction);

    /// <summary>An action that fails leaves no dialog behind that nobody could close. One that has closed it may have asked the next question in it.</summary>
    void Answer(Action? action)
    {
        ConfirmPanelData? answered = Question;
        try { action?.Invoke(); }
        finally
        {
            // Once the action has closed the dialog, Question is null or the next question.
            // Closing again would return the object to the pool twice or take the new question
            // away.
            if (Question == answered) OnClose();
        }
    }

    public void OnClose()
    {
        Owner.Active = false;
        ReleaseComfirmPlane();
    }

    public void ReleaseComfirmPlane()
    {
        Release();
        ConfirmPanelMgr.Instance.ReleaseComfirms(Owner);
    }

    /// <summary>Forgets the question.</summary>
    public void Release()
    {
        // InitComponent adds the handlers anew for each question; if the old ones stayed, one
        // press would answer twice.
        foreach (PubButton button in (ReadOnlySpan<PubButton>)[okButton, cancelButton, closeButton]) button.Clicked.Clear();
        (Question, okAction, cancelAction) = (null, null, null);
    }
}
