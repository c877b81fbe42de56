/*
 * Runs the three naming forms of one prefab: a forced rename at login, a first name, and a later
 * rename. The opener sets nameType and then calls ShowSub, which shows the matching form and fills
 * its texts from RenameModule. Each confirm button checks its field through Passes before
 * RenameModule sends the name, and the rename form may first ask through NamePopPanel. Closing
 * clears the fields, and RenameModule can trigger it through actNamePanelClose.
 */
using Engine;
using VTPublic.UI;
using VTPublic.WordsCheck;
using static VTPublic.RenameUI.NameConfig;

namespace VTPublic.RenameUI;

/// <summary>Where a role gets its name, in one of three forms. No name leaves it that the name checker refuses.</summary>
public class NamePanel : PanelController
{
    /// <summary>
    /// The numbers are indexes into PanelNameTypes, so their order must match the array built in
    /// OnInitComponent.
    /// </summary>
    public enum NameType { ForceRename = 0, MakeName = 1, ReName = 2 }

    public NameType nameType { get; set; }

    static RenameModule Feature => RenameModule.Instance;

    Transform[] PanelNameTypes = [];
    InputField iptFroceRename = null!, iptMakeName = null!, iptRename = null!;
    Label txtDesForceRename = null!, txtDesRename = null!;
    Button m_btnRenameTips = null!;

    public override void OnInitComponent()
    {
        Transform forced = Transform.Child<Transform>("pubnaming/PanelCharacterForceRename");
        txtDesForceRename = forced.Child<Label>("TextDescription");
        iptFroceRename = Field(forced, OnForceRename);

        Transform naming = Transform.Child<Transform>("pubnaming/PanelCharacterNaming");
        iptMakeName = Field(naming, OnMakeName);
        naming.Child<Button>("InputFieldName/ButtonRamdon").Clicked.Add(OnMakeNameRd);
        naming.Child<Button>("ButtonTips").Clicked.Add(OnMakeNameTips);

        Transform rename = Transform.Child<Transform>("pubnaming/PanelCharacterRename");
        txtDesRename = rename.Child<Label>("TextDescription");
        iptRename = Field(rename, OnRename);
        m_btnRenameTips = rename.Child<Button>("ButtonTips");
        m_btnRenameTips.Clicked.Add(OnRenameTips);
        rename.Child<Button>("ButtonCancel").Clicked.Add(OnCancel);

        PanelNameTypes = [forced, naming, rename];
        // Assigned, not added, so the module calls only the panel that was initialised last.
        Feature.actNamePanelClose = OnRenamePanelClose;
    }

    /// <summary>Binds a form's confirm button, and finds its field.</summary>
    static InputField Field(Transform form, Action confirm)
    {
        form.Child<Button>("ButtonConfirm").Clicked.Add(confirm);
        return form.Child<InputField>("InputFieldName");
    }

    public override void OnOpen()
    {
        Owner.Active = true;
        NameShiedlManager.Instance.nameCheck.SetNameLengthRange(2, 7);
    }

    /// <summary>Shows the form of <see cref="nameType"/>.</summary>
    /// <param name="bEnableTips">The rename form has its hint about free renames.</param>
    public void ShowSub(bool bEnableTips)
    {
        for (int i = 0; i < PanelNameTypes.Length; i++) PanelNameTypes[i].Owner.Active = i == (int)nameType;
        m_btnRenameTips.Owner.Active = bEnableTips;
        switch (nameType)
        {
            case NameType.ForceRename:
                txtDesForceRename.Text = Say(InfoRenameContentForce, Feature.oldName);
                iptFroceRename.Focus();
                break;
            case NameType.MakeName:
                // The form starts with a random name already in its field, which the player may
                // keep, redraw or overwrite.
                OnMakeNameRd();
                iptMakeName.Focus();
                break;
            case NameType.ReName:
                // The price is passed in both cases; the free text has no placeholder, and
                // formatting ignores the surplus value.
                txtDesRename.Text = Say(Costs ? InfoRenameContentCost : InfoRenameContentFree, Feature.costMoney);
                iptRename.Focus();
                break;
        }
    }

    static bool Costs => Feature.renameType == RenameType.Cost;

    public void OnForceRename()
    {
        if (Passes(iptFroceRename.Text)) Feature.SendLoginRename(iptFroceRename.Text);
    }

    public void OnMakeNameRd() => iptMakeName.Text = NameShiedlManager.Instance.CreateName();

    public void OnMakeName()
    {
        if (Passes(iptMakeName.Text)) Feature.SendRename(iptMakeName.Text);
    }

    public void OnMakeNameTips() => OnRenameTips();

    /// <summary>
    /// MaxFreeLevel is still free, while the text says "below", hence the added one.
    /// </summary>
    public void OnRenameTips() => TipsManager.Instance.EasyShowPrompt(Say(InfoRenameTips, Feature.MinFreeLevel, Feature.MaxFreeLevel + 1));

    public void OnRename()
    {
        if (!Passes(iptRename.Text)) return;

        // Both questions get the name and the price, but the free one uses only the name.
        if (!Feature.NeedClientConfirm) OnRenameCfm();
        else PopConfirm(InfoRenamePopConfirmTitle, Say(Costs ? InfoRenamePopConfirmContentCost : InfoRenamePopConfirmContentFree, iptRename.Text, Feature.costMoney), OnRenameCfm, false);
    }

    /// <summary>
    /// Reads the field again instead of taking the name shown in the question. The two agree only
    /// because PopConfirm takes the focus from the field.
    /// </summary>
    public void OnRenameCfm() => Feature.SendRename(iptRename.Text);

    /// <summary>
    /// Tells the player why a name is refused, and returns true only for NONE.
    /// </summary>
    static bool Passes(string name)
    {
        NAME_ERROR error = NameShiedlManager.Instance.nameCheck.NormaNameCheck(name, true);
        if (error != NAME_ERROR.NONE) TipsManager.Instance.EasyShowPrompt(GetNameErrorCode(error));
        return error == NAME_ERROR.NONE;
    }

    /// <summary>
    /// A code without an entry gives an empty text, so a new kind of error needs its own line here.
    /// </summary>
    public static string GetNameErrorCode(NAME_ERROR erRet) => erRet switch
    {
        NAME_ERROR.LENGTH_INVALID => Say(InfoRenameCheckErrorLength),
        NAME_ERROR.NEED_EN_OR_CN_CODE => Say(InfoRenameCheckErrorNeedEnOrCn),
        NAME_ERROR.HANVE_INVLALID_CODE => Say(InfoRenameCheckErrorInvalid),
        NAME_ERROR.INVALID_BEIGIN => Say(InfoRenameCheckErrorBegin),
        _ => "",
    };

    /// <summary>Where there is a server to ask, only its answer closes the panel.</summary>
    public void OnCancel()
    {
        // The order matters: with a server handler set, the client asks nothing itself. Otherwise
        // the question comes only when a newcomer's free rename is about to be given up and the
        // module wants it confirmed; all other cases close at once.
        if (Feature.actSendAskCloseRename != null) Feature.SendAskCloseRename();
        else if (Feature.NeedCancelConfirm && nameType == NameType.ReName && Feature.renameType == RenameType.NewPlayerFree)
            PopConfirm(InfoRenamePopCancelTitle, Say(InfoRenamePopCancelContent, Feature.MaxFreeLevel, Feature.MaxFreeLevel + 1), Close, true);
        else Close();
    }

    const string assetName = "prefab/pubnaming_remind", packageName = "com.vantor.renameui";

    /// <param name="needDelay">The question can't be confirmed for three seconds.</param>
    public void PopConfirm(string title, string content, Action act, bool needDelay)
    {
        iptRename.Leave();      // or keys would change the name behind the question
        NamePopPanel? question = PanelManger.Instance.OpenPanel<NamePopPanel>(assetName, packageName, false);
        // If the question can't be opened, the action doesn't run, so nothing is sent or closed
        // unconfirmed.
        if (question == null) return;

        question.ShowInfo(title, content, act);
        question.needDelay = needDelay;
    }

    public override void Close()
    {
        ResetInputFieldName();
        base.Close();
    }

    public override void OnClose()
    {
        // An open question would otherwise outlive the form whose field and actions it depends on.
        PanelManger.Instance.ClosePanel<NamePopPanel>();
        ResetInputFieldName();
        Owner.Active = false;
    }

    public void ResetInputFieldName() => iptFroceRename.Text = iptMakeName.Text = iptRename.Text = "";

    public void OnRenamePanelClose()
    {
        // The module keeps this callback after the panel is destroyed, so a late call must do
        // nothing.
        if (IsAlive(this)) Close();
    }
}
