/*
 * Builds, keeps, shows and closes the SDK's dialogs, one of each type, under a single root that
 * outlives scene loads. Methods that go through Root make it when it is missing, while those that
 * read _root do without it. GetDialog copies a prefab or takes the known dialog, and OpenDialog
 * and CloseDialog act on what it returns. One mask is shared by the dialogs and is moved beneath
 * the top one by SoftMask. While the root lives, it also shows reported errors as tips and runs
 * the registered actions in each frame.
 */
using Engine;
using VTPublic.XQ.International;

namespace VTPublic.YhSdk.UI;

/// <summary>The root of the SDK's screens, made on first use. Each dialog is built once and kept, open or closed, until all are closed.</summary>
public class YHUIManager : Component
{
    /// <summary>
    /// GetDialog looks up the exact type, so a new dialog needs its entry here, or building it
    /// throws.
    /// </summary>
    static readonly Dictionary<Type, string> DialogsPrefabDict = new()
    {
        [typeof(DialogBind)] = "prefab/bind",
        [typeof(DialogBindPhone)] = "prefab/bindphone",
        [typeof(DialogChangeAccount)] = "prefab/changeaccount",
        [typeof(DialogFindGuest)] = "prefab/findguest",
        [typeof(DialogLoading)] = "prefab/loading",
        [typeof(DialogLogin)] = "prefab/login",
        [typeof(DialogLoginAndBind)] = "prefab/loginandbind",
        [typeof(DialogLoginChoiceCN)] = "prefab/loginchoiceCN",
        [typeof(DialogLoginChoiceOversea)] = "prefab/loginchoiceOversea",
        [typeof(DialogRegister)] = "prefab/register",
        [typeof(DialogRemind)] = "prefab/remind",
        [typeof(DialogRemindConfirm)] = "prefab/remind_confirm",
        [typeof(DialogResendMail)] = "prefab/resendmail",
        [typeof(DialogResetPassword)] = "prefab/resetpasswords",
        [typeof(DialogService)] = "prefab/service",
        [typeof(DialogVerfication)] = "prefab/verification",
        [typeof(DialogProtocolPopup)] = "prefab/protocolpopup",
        [typeof(DialogProtocolPopupOversea)] = "prefab/mobilesdkprotocolpopup",
    };

    // All else belongs to the root, and so ends with it.
    static YHUIManager? _root;

    /// <summary>
    /// An entry means that the dialog has been built, not that it is open: closed ones stay here
    /// until CloseAll or the end of the root.
    /// </summary>
    readonly Dictionary<Type, DialogBase> openedDialogsCache = [];
    readonly Signal UpdateEventHandler = new();
    Transform dialogsParent = null!, _mask = null!;
    YHUITips _tips = null!;

    static YHUIManager Root
    {
        get
        {
            if (_root != null) return _root;

            // The copy's OnCreated sets _root, and the getter relies on that having happened by
            // the time it returns.
            SceneObject made = Copy(Template("UI/" + YHConfig.GameObjectName));
            (made.Name, made.KeepOverLoads) = (YHConfig.GameObjectName, true);
            return _root!;
        }
    }

    /// <summary>
    /// A missing prefab stops here with its path in the message, instead of as a null in some later
    /// step.
    /// </summary>
    static SceneObject Template(string path) =>
        AssetLoader.LoadAsset<SceneObject>(path, "prefab").Living() ?? throw new InvalidOperationException("Prefab can't be loaded from " + path);

    public static SceneObject YunheAccount => Root.Owner;

    public static Transform DialogsParent => Root.dialogsParent;

    /// <summary>
    /// Does not make a root, unlike the two properties above: without one the answer is null.
    /// </summary>
    public static SceneObject? goMask => _root.Living()?._mask.Owner;

    public static SceneObject? goMsg => _root.Living()?._tips.Owner;

    protected override void OnCreated()
    {
        _root = this;
        dialogsParent = Transform.Child<Transform>("Dialogs");
        _mask = Transform.Child<Transform>("Dialogs/Mask");
        _tips = Transform.Child<YHUITips>("tips_item");
        InitUserInterface();
    }

    /// <summary>
    /// The handler list is static and outlives the root, so each root that adds itself has to take
    /// itself off again.
    /// </summary>
    void InitUserInterface() => YHImplGS.ErrorOccuredHandler += OnErrorOccurred;

    protected override void OnDestroyed() => YHImplGS.ErrorOccuredHandler -= OnErrorOccurred;

    /// <summary>What opens after this, also in the same frame, gets a new root.</summary>
    public static void DestoryPanel()
    {
        if (_root == null) return;

        // Taken off at once, so that an error later in the same frame doesn't reach the old root.
        // OnDestroyed removes it a second time, which then has no effect.
        YHImplGS.ErrorOccuredHandler -= _root.OnErrorOccurred;
        _root.Owner.Active = false;
        Destroy(_root.Owner);
        _root = null;
    }

    void OnErrorOccurred(object? sender, YHImplGS.ErrorEventArgs e)
    {
        // The order matters: an error without a message shows its code, even if that code is
        // BeingCancelled. Only a cancellation that brings a message gets to ShowCheckDlg.
        if (string.IsNullOrEmpty(e.errorMsg)) YHDialogBehavior.PopMsg(Misc.ScanToken("发生错误（{0}）"), new() { ["{0}"] = e.errorCode });
        else if (e.errorCode == Fault.BeingCancelled) YHImplGS.ShowCheckDlg();
        else YHDialogBehavior.PopMsg(e.errorMsg);
    }

    /// <summary>For what counts on while its dialog is closed.</summary>
    public static void RegisterUpdateAction(Action action) => Root.UpdateEventHandler.Add(action);

    public static void UnRegisterUpdateAction(Action action)
    {
        // No root means that nothing is registered, so none is made just to remove an action from
        // it.
        if (_root != null) _root.UpdateEventHandler.Remove(action);
    }

    protected override void OnFrame() => UpdateEventHandler.Raise();

    /// <summary>A dialog that is built here is seen at once: open or close it.</summary>
    public static T GetDialog<T>() where T : DialogBase
    {
        if (Root.openedDialogsCache.TryGetValue(typeof(T), out DialogBase? known)) return (T)known;

        SceneObject made = Copy(Template(DialogsPrefabDict[typeof(T)]), DialogsParent);
        made.Name = typeof(T).Name;
        // The prefab's own object must carry the T, as it is asked for there and not further
        // below.
        T dialog = made.GetComponent<T>()!;
        Root.openedDialogsCache[typeof(T)] = dialog;
        return dialog;
    }

    /// <summary>None unless it has been built; it may be closed.</summary>
    public static T? GetOpenedDialog<T>() where T : DialogBase => _root != null ? (T?)_root.openedDialogsCache.GetValueOrDefault(typeof(T)) : null;

    public static T OpenDialog<T>() where T : DialogBase
    {
        T dialog = GetDialog<T>();
        dialog.Open();
        return dialog;
    }

    public static T CloseDialog<T>() where T : DialogBase
    {
        T dialog = GetDialog<T>();
        dialog.Close();
        return dialog;
    }

    /// <summary>The dialogs still work until the frame ends, so their own handlers may call this.</summary>
    public static void CloseAll()
    {
        if (_root != null)
        {
            // Goes through a copy of the values, since a dialog's Close may ask for another
            // dialog, and building that one would change the dictionary during the loop.
            foreach (DialogBase dialog in _root.openedDialogsCache.Values.ToArray())
            {
                // Closing comes before destroying, so that each dialog can still clean up, such as
                // emptying its fields.
                dialog.Close();
                Destroy(dialog.Owner);
            }
            _root.openedDialogsCache.Clear();
            _root._mask.Owner.Active = _root._tips.Owner.Active = false;
        }
        // Also called when there was no root, so the host hears of each call and not only of those
        // that closed something.
        YHDelegate.OnCloseDialogBind?.Invoke();
    }

    /// <summary>
    /// Dialogs that are built but closed don't count, and without a root the answer is false.
    /// </summary>
    internal static bool IsAnyOpen => _root.Living()?.dialogsParent.Owner.FindBelow<DialogBase>() != null;

    /// <summary>The one on top comes last.</summary>
    internal static List<DialogBase> OpenDialogs => _root.Living()?.dialogsParent.Owner.FindAllBelow<DialogBase>() ?? [];

    /// <summary>Lays the mask right beneath the top dialog. The welcome dialog alone has none.</summary>
    public static void SoftMask()
    {
        if (_root == null) return;

        Transform mask = _root._mask;
        List<DialogBase> open = OpenDialogs;
        // With nothing open, or a login choice alone, the mask is off. With a reminder over the
        // login choice it is on, beneath the reminder.
        mask.Owner.Active = open is not ([] or [DialogLoginChoice]);
        // Say the mask is at 0 and the dialog at 3: taking the mask out moves the dialog to 2, so
        // the mask goes to 2 and the dialog is at 3 again. From 4, with the dialog at 2, the mask
        // goes to 2 and pushes the dialog to 3.
        if (mask.Owner.Active) mask.LayBeneath(open[^1].Transform);
    }

    public static void SetDialogsParentActive(bool active)
    {
        // Goes through Root, so even hiding the parent makes a root if there is none.
        DialogsParent.Owner.Active = active;
        SoftMask();
    }

    /// <summary>
    /// Tells whether the dialogs' parent is shown, which can be so with no dialog open; IsAnyOpen
    /// asks about the dialogs themselves.
    /// </summary>
    public static bool IsDialogActive() => _root != null && _root.dialogsParent.Owner.ActiveInScene;

    /// <summary>Requests are not counted: the first one that ends stops it.</summary>
    public static void BeginPlayingLoading() => OpenDialog<DialogLoading>();

    public static void StopPlayingLoading()
    {
        // Asked first, because CloseDialog would build a loading dialog just to close it.
        if (GetOpenedDialog<DialogLoading>() != null) CloseDialog<DialogLoading>();
    }

    public static void OpenWelcomDialog()
    {
        if (Region.IsAbroad) OpenDialog<DialogLoginChoiceOversea>();
        else OpenDialog<DialogLoginChoiceCN>();
    }

    /// <summary>Shows the terms of service in the region's popup.</summary>
    internal static void AskForAgreement(Action<bool> agreed)
    {
        // Uses GetDialog, as the popup's own Open takes the callback; OpenDialog would open it
        // without one.
        if (Region.IsAbroad) GetDialog<DialogProtocolPopupOversea>().Open(agreed, isCheck: false);
        else GetDialog<DialogProtocolPopup>().Open(agreed);
    }

    public static void OpenManageDialog()
    {
        DialogBind management = OpenDialog<DialogBind>();
        // The bound page needs the account's name, so LoggedIn must go together with a current
        // authentication that has one.
        if (YH.YunheImpl.LoggedIn) management.GetPanel<BindPanelBound>().Open(AccessAuthentication.CurrentAccessAuthentication!.YunheAccount!);
        else management.OpenPanel<BindPanelUnBound>();
        YHDelegate.OnOpenDialogBind?.Invoke();
    }

    public static void OpenSwitchDialog() => OpenDialog<DialogChangeAccount>();

    public static void SetChangeAccountTipActive(bool active) => RemindConfirmPanelChangeAccount1.SetTipButtonActive(active);

    public static void SetChangeAccountTipContent(string content) => RemindConfirmPanelChangeAccount1.SetTipContent(content);

    /// <summary>
    /// Set on the type and not on a dialog, so it can be called before one is built and makes no
    /// root.
    /// </summary>
    public static void SetLoginChoiceBtnGroupPos(float x, float y) => DialogLoginChoice.LayoutGroupPos = new Vector2(x, y);

    public static void SetLoginChoiceTermsOfServicePos(float x, float y) => DialogLoginChoice.TermsOfServicePos = new Vector2(x, y);
}
