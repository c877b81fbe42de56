using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI;

namespace VTPublic.Cert.UI;

public class UIBehavior : Component
{
    public virtual void Open() => Owner.Active = true;

    public virtual void Close() => Owner.Active = false;
}

/// <summary>Its object begins inactive, so <c>OnCreated</c> runs inside the first opening, before the dialog's own part of that.</summary>
public class DialogBase : UIBehavior
{
    /// <summary>Its handlers outlast it, and a late answer must open nothing for a player who has gone on.</summary>
    private protected bool IsShown => this != null && Owner.Active;

    public virtual void Open(object[] args)
    {
        Open();
        Transform.Index = Transform.Parent!.Count - 1;
    }
}

/// <summary>The dialogs of the certificates. All lie in one template with a canvas of its own, and are only shown and hidden.</summary>
public class CertUIManager : UIBehavior
{
    public const string packageName = "com.vantor.cert";
    public const int DefaultCanvasOrder = 1000;
    const string RootName = "CertUIParent";

    /// <summary>The open ones; the last is on top.</summary>
    static readonly List<DialogBase> s_ActiveDlg = [];

    static CertUIManager? _root;
    static Action? UpdateEventHandler;

    public Vector2 DefaultResolution = OverlayCanvas.Resolution;

    Transform _canvas = null!, _backGround = null!;
    CertTips? _tips;
    Transform _tipsParent = null!;
    DriveMessage _rowTemplate = null!;

    public static SceneObject s_CertUIParent => Root.Owner;

    static CertUIManager Root
    {
        get
        {
            if (_root != null) return _root;

            SceneObject made = Copy(PubABManager.Load<SceneObject>(packageName, RootName)!);
            (made.Name, made.KeepOverLoads) = (RootName, true);
            return _root!;
        }
    }

    protected override void OnCreated()
    {
        _root = this;
        s_ActiveDlg.Clear();
        _canvas = Transform.Child<Transform>("UICanvas");
        _canvas.Owner.AddComponent<Canvas>().SortOrder = DefaultCanvasOrder;
        _canvas.Owner.AddComponent<CanvasScaler>().Reference = DefaultResolution;
        _backGround = Transform.Child<Transform>("BackGround");
        _backGround.SetParent(_canvas, false);
        _rowTemplate = GetDialog<DriveMessage>();    // later the first one to be found is a row

        _tips = Owner.FindBelow<CertTips>(inactive: true);
        TipsManager.Instance.InitTipsManager();
        SceneObject? toasts = Scene.Find("TipsManager");
        if (toasts == null) Utils.Log("Error ：Cant Find TipsManager GameObject");
        _tipsParent = toasts.Living()?.Transform ?? _canvas;
    }

    protected override void OnDestroyed()
    {
        UpdateEventHandler = null;
        if (_tips != null) Destroy(_tips.Owner);
    }

    public static void DestoryPanel()
    {
        if (_root != null) DestroyNow(_root.Owner);
    }

    public static void RegisterUpdateAction(Action action) => UpdateEventHandler += action;

    public static void UnRegisterUpdateAction(Action action) => UpdateEventHandler -= action;

    protected override void OnFrame() => UpdateEventHandler?.Invoke();

    public static T GetDialog<T>() where T : DialogBase
    {
        return s_CertUIParent.FindBelow<T>(inactive: true) ?? throw new InvalidOperationException(string.Format("Dialog:{0} is not exits.", typeof(T).FullName));
    }

    public static T OpenDialog<T>() where T : DialogBase => OpenDialog<T>([]);

    public static T OpenDialog<T>(object[] args) where T : DialogBase
    {
        T dialog = GetDialog<T>();
        SetParent(dialog);
        dialog.Open(args);
        CheckHideBackGround();
        return dialog;
    }

    public static T CloseDialog<T>() where T : DialogBase
    {
        T dialog = GetDialog<T>();
        CloseDialog(dialog);
        return dialog;
    }

    internal static void CloseDialog(DialogBase dialog)
    {
        dialog.Close();
        s_ActiveDlg.Remove(dialog);
        CheckHideBackGround();
    }

    public static void CloseAllDialog()
    {
        while (_root != null && s_ActiveDlg.Count > 0) CloseDialog(s_ActiveDlg[^1]);
    }

    /// <summary>Puts it on the canvas, as the topmost of the open ones.</summary>
    public static void SetParent(DialogBase dlg)
    {
        dlg.Transform.SetParent(Root._canvas, false);
        (dlg.Transform.AnchoredPosition, dlg.Transform.LocalScale) = (Vector2.zero, Vector3.one);
        dlg.Transform.Index = Root._canvas.Count - 1;
        s_ActiveDlg.RemoveAll(open => open.Name == dlg.Name);
        s_ActiveDlg.Add(dlg);
    }

    public static bool IsAnyOpen => _root != null && s_ActiveDlg.Count > 0;

    public static DialogBase? GetActiveDialog(string name) => _root != null ? s_ActiveDlg.Find(open => open.Name == name) : null;

    /// <summary>Lays the background right below the topmost dialog.</summary>
    public static void CheckHideBackGround()
    {
        Transform ground = Root._backGround;
        ground.Owner.Active = s_ActiveDlg.Count > 0;
        if (s_ActiveDlg.Count > 0) ground.LayBeneath(s_ActiveDlg[^1].Transform);
    }

    public static void PopMsg(string msg, Dictionary<string, string>? paramDict, float time)
    {
        if (Root._tips != null) Root._tips.PopMsg(msg, time, Root._tipsParent, paramDict);
    }

    public static DriveMessage OpenDriveMessage(Dictionary<string, object> dArg, Transform parent)
    {
        DriveMessage row = Copy(Root._rowTemplate.Owner, parent).GetComponent<DriveMessage>()!;
        row.Open([dArg]);
        return row;
    }
}
