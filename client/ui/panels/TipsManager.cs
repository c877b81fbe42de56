using Engine;

namespace VTPublic.UI;

/// <summary>Toasts: short messages that go by themselves. Two are seen at most, the older one above the newer.</summary>
public class TipsManager : Singleton<TipsManager>
{
    static readonly PubLog m_logger = new("pubui");

    public int TipsLimit = 2;
    public string packageName = "com.vantor.baseui";
    public string prefabName = "tips_item.prefab";

    SceneObject? tipsManager;
    Canvas? tipsCanvas;
    SceneObject? tipsPrefab;
    readonly List<SceneObject> tipsObjects = [];    // those seen, the oldest first
    int tipsCount = 1;

    int _layerOrder = 10000;
    public int DefaultLayerOrder
    {
        get => _layerOrder;
        set
        {
            _layerOrder = value;
            if (tipsCanvas != null) tipsCanvas.SortOrder = value;
        }
    }

    /// <summary>Which of the two hooks gets the prompts, where the game shows them itself.</summary>
    public bool isMutilingualism { get; set; }
    public static Action<string>? ActShowPrompt;
    public static Action<string, Dictionary<string, string>?>? MutiLanActShowPrompt;

    /// <summary>The game's package that has the template, in place of the library's.</summary>
    public static string? sExtraFile { get; set; }

    public void InitTipsManager()
    {
        tipsManager = OverlayCanvas.FindOrMake("TipsManager", DefaultLayerOrder, OverlayCanvas.Resolution);
        tipsCanvas = tipsManager.GetComponent<Canvas>();
        if (tipsPrefab == null) tipsPrefab = LoadTemplate();
        if (tipsPrefab == null)
        {
            m_logger.Error("not find tips prefab!");
            return;
        }
        tipsPrefab.Active = false;
        tipsPrefab.GetOrAdd<Tips>();
    }

    SceneObject? LoadTemplate() => string.IsNullOrEmpty(sExtraFile)
        ? PubABManager.Load<SceneObject>(packageName, prefabName)
        : PubInterfaceMgr.Instance.GetPubInterface()?.ResourceLoad<SceneObject>(sExtraFile, prefabName, false);

    public void SetTipsCanvasAsParent(Transform tipsTrans)
    {
        if (tipsCanvas == null) InitTipsManager();
        if (tipsCanvas != null) tipsTrans.SetParent(tipsCanvas.Transform);
    }

    public void EasyShowPrompt(string message, Dictionary<string, string>? paramDict = null) => ShowPrompt(message, null, paramDict);

    /// <param name="message">A text's key.</param>
    /// <param name="parent">Without one the toast goes on the canvas of all toasts.</param>
    public void ShowPrompt(string message, Transform? parent, Dictionary<string, string>? paramDict = null)
    {
        if (ActShowPrompt != null || MutiLanActShowPrompt != null) ChooseAcion(message, paramDict);
        else Show(message, parent, paramDict);
    }

    public void ChooseAcion(string message, Dictionary<string, string>? paramDict) =>
        PromptHook.Tell(isMutilingualism, ActShowPrompt, MutiLanActShowPrompt, message, paramDict);

    void Show(string message, Transform? parent, Dictionary<string, string>? paramDict)
    {
        if (tipsCanvas == null || tipsPrefab == null) InitTipsManager();
        if (tipsCanvas == null || tipsPrefab == null) return;

        DropEqual(message, paramDict);
        SceneObject toast = EngineObject.Copy(tipsPrefab, parent.Living() ?? tipsCanvas.Transform);
        toast.Name = $"tips_item_{tipsCount}";
        toast.Active = true;
        toast.GetComponent<Tips>()!.ShowPrompt(message, paramDict);
        tipsCount = tipsCount % 100000 + 1;
    }

    void DropEqual(string message, Dictionary<string, string>? paramDict)
    {
        for (int i = tipsObjects.Count - 1; i >= 0; i--)
        {
            Tips? tips = TipsOf(tipsObjects[i]);
            if (tips != null && tips.Shows(message, paramDict)) tips.DestroyTips();
        }
        DropMissing();
    }

    static Tips? TipsOf(SceneObject toast) => toast.Living()?.GetComponent<Tips>();

    void DropMissing() => tipsObjects.RemoveAll(static toast => toast == null);

    /// <summary>Takes in a toast that has found its size, and moves the others up to make room.</summary>
    public void ShowTips(SceneObject toast)
    {
        DropMissing();
        if (tipsObjects.Count >= TipsLimit) TipsOf(tipsObjects[0])!.DestroyTips();
        tipsObjects.Add(toast);
        Layout.Now(toast.Transform);

        float above = 0;    // from one pivot to the next
        for (int i = tipsObjects.Count - 1; i >= 0; i--)
        {
            Tips tips = TipsOf(tipsObjects[i])!;
            Rect plate = tips.Transform.Rect;
            if (tipsObjects[i] != toast) above -= plate.y;
            tips.MoveTo(tips.finalPos.x, tips.finalPos.y + above);
            above += plate.y + plate.height + tips.interval;
        }
    }

    public void DestroyTips(SceneObject toast) => tipsObjects.Remove(toast);
}
