/*
 * Shows questions as dialogs on an overlay canvas, or passes just the message to the game if it
 * has set a prompt hook. ShowConfirm chooses between the two. ShowConfirmPanel prepares canvas and
 * prefab when they are missing, takes a dialog from the shared pool, fills it in and only then
 * activates it. Each dialog comes back through ReleaseComfirms when it closes, and a gamepad then
 * moves on to the topmost dialog that is left.
 */
using Engine;
using VTPublic.UI;

namespace VTPublic.ConfirmPanel;

/// <summary>Questions with one or two answers. Several may be open, the latest on top; answered ones are used again.</summary>
public class ConfirmPanelMgr : Singleton<ConfirmPanelMgr>
{
    static readonly PubLog m_logger = new("pubui");

    public int defaultLayerOrder = 2500;
    public string packageName = "com.vantor.xq.confirmpanel";
    public string prefabName = "prefab/pubconfirmwindow";

    SceneObject? confirmPrefab;
    SceneObject? confirmCanvas;

    /// <summary>Where the game shows questions itself, one of these gets the message; buttons and actions are dropped.</summary>
    public static Action<string>? ActShowPrompt;
    public static Action<string, Dictionary<string, string>?>? MutiLanActShowPrompt;
    public bool IsMutilingualism { get; set; }

    static ObjectPool<SceneObject> Pool => ConfirmPanelPool.ConfirmPool;
    public int countAll => Pool.countAll;
    public int countInactive => Pool.countInactive;
    public int countActive => Pool.countActive;

    /// <summary>Unlike the pool, this counts none that were destroyed while they were open.</summary>
    internal int OpenCount => confirmCanvas.Living()?.FindAllBelow<ConfirmPanel>().Count ?? 0;

    public void InitConfirmManager()
    {
        confirmCanvas = OverlayCanvas.FindOrMake("ConfirmCanvas", defaultLayerOrder, OverlayCanvas.Resolution);
        if (confirmPrefab == null) confirmPrefab = PubABManager.Load<SceneObject>(packageName, prefabName);
        if (confirmPrefab == null)
        {
            m_logger.Error("not find confirm prefab!");
            return;
        }
        // Copies of an inactive prefab start hidden, which gives ShowConfirmPanel time to fill
        // them in before they appear.
        confirmPrefab.Active = false;
        // Added to the prefab, so that every copy brings the component that ShowConfirmPanel asks
        // for.
        confirmPrefab.GetOrAdd<ConfirmPanel>();
    }

    public void ShowConfirm(ConfirmPanelData param)
    {
        if (ActShowPrompt != null || MutiLanActShowPrompt != null) ChooseAction(param.message, param.paramDict);
        else ShowConfirmPanel(param);
    }

    public void ChooseAction(string message, Dictionary<string, string>? paramDict) =>
        PromptHook.Tell(IsMutilingualism, ActShowPrompt, MutiLanActShowPrompt, message, paramDict);

    public void ShowConfirmPanel(ConfirmPanelData param)
    {
        if (confirmCanvas == null || confirmPrefab == null)
        {
            // The layer counts only while canvas or prefab is missing. It replaces the default, so
            // a canvas made later uses it as well.
            if (param.layer != 0) defaultLayerOrder = param.layer;
            InitConfirmManager();
        }
        // If the prefab could not be loaded, the question ends here and neither of its actions
        // runs. The next request tries to load again.
        if (confirmCanvas == null || confirmPrefab == null) return;

        // The pool is built without a way to make dialogs, so it has to be told before Get.
        Pool.OnCreateElementHandle = () => EngineObject.Copy(confirmPrefab, confirmCanvas.Transform);
        SceneObject dialog = Pool.Get();
        dialog.Name = "comfirm_panel";
        // The last sibling is drawn on top, and FindTopGroup relies on the same order when it
        // takes the last group.
        dialog.Transform.Index = confirmCanvas.Transform.Count;
        var panel = dialog.GetComponent<ConfirmPanel>()!;
        panel.InitComponent();
        panel.SetConfirmPanelInfo(param);
        // One layer above the topmost open dialog: over a 5 this one gets 6. With none open the
        // sum is null and the prefab's own layer is used, which also resets a dialog that was
        // higher up before.
        if (panel.Group is { } group) group.uiLayer = FindTopGroup()?.uiLayer + 1 ?? confirmPrefab.FindBelow<UIGroup>(inactive: true)!.uiLayer;
        dialog.Active = true;
        panel.FitMessage();
        if (param.comesByItself) Glass.Over(dialog.Transform);
    }

    /// <summary>Closes its dialog without an answer, if that is still open.</summary>
    public void Withdraw(ConfirmPanelData question)
    {
        // Compares the object itself, not its texts. A question already answered is no longer held
        // by a dialog, so nothing happens.
        ConfirmPanel? panel = confirmCanvas.Living()?.FindAllBelow<ConfirmPanel>().Find(open => open.Question == question);
        if (panel != null) panel.OnClose();
    }

    /// <summary>That of the latest open dialog, which gets a gamepad's keys.</summary>
    [return: Living]
    UIGroup? FindTopGroup() => confirmCanvas.Living()?.FindAllBelow<UIGroup>().LastOrDefault();

    public void ReleaseComfirms(SceneObject dialog)
    {
        Pool.Release(dialog);
        // OnClose has already deactivated the returned dialog, so the search is for one that is
        // still open.
        UIGroup? next = FindTopGroup();
        if (next != null && HandleInputManager.IsActiveHandle()) next.SetSelect(true);
    }

    public void CleanConfirmPool(int cleanNum) => Pool.Clean(cleanNum, EngineObject.Destroy);
}
