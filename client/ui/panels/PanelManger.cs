using Engine;

namespace VTPublic.UI;

/// <summary>
/// The library's panels, one for each class. A feature names the panel's template once; the first opening makes the panel on a
/// canvas that all share. Panels are drawn in the order in which they were made.
/// </summary>
public class PanelManger : Singleton<PanelManger>
{
    public struct PanelInfo
    {
        /// <summary>The template lies in a package of the game, not of the library.</summary>
        public bool IsExtraFile;
        public string AssetName;
        public string PackageName;
        public PanelController? Controller;
    }

    static readonly PubLog m_logger = new("pubui");

    public int DefaultPubCanvasOrder = 1000;
    public Vector2 DefaultResolution = OverlayCanvas.Resolution;
    public SceneObject? PubCanvasGO;
    Dictionary<Type, PanelInfo> type2PanelInfo = [];

    /// <summary>Forgets what was registered before.</summary>
    /// <param name="rt">The canvas for the panels, if there is one already.</param>
    /// <param name="defaultOrder">-1 keeps the order.</param>
    public void Initialize(Transform? rt, int defaultOrder)
    {
        if (defaultOrder != -1) DefaultPubCanvasOrder = defaultOrder;
        if (rt != null)
        {
            PubCanvasGO = rt.Owner;
            Sort(DefaultPubCanvasOrder);
        }
        type2PanelInfo = [];
    }

    public override void UnInit()
    {
        type2PanelInfo.Clear();
        PubABManager.Clean();
    }

    public void InitCanvas() => PubCanvasGO = OverlayCanvas.FindOrMake("PubCanvas", DefaultPubCanvasOrder, DefaultResolution);

    public void SetPubCanvasSortingOrder(int order)
    {
        if (PubCanvasGO == null) InitCanvas();
        Sort(order);
    }

    void Sort(int order)
    {
        PubCanvasGO!.GetComponent<Canvas>()?.SortOrder = order;
    }

    /// <summary>The first registration of a class stays.</summary>
    public void AddPanelPrefab(Type tp, string assetName, string packageName, bool isExtra) =>
        type2PanelInfo.TryAdd(tp, new PanelInfo { AssetName = assetName, PackageName = packageName, IsExtraFile = isExtra });

    public T? OpenPanel<T>(string assetName, string packageName, bool isExtra) where T : PanelController
    {
        AddPanelPrefab(typeof(T), assetName, packageName, isExtra);
        return OpenPanel<T>();
    }

    /// <returns>Null if the class is not registered, or its template not to be found.</returns>
    public T? OpenPanel<T>() where T : PanelController
    {
        T? panel = CreatePanel<T>();
        if (panel == null) return null;

        panel.Owner.Active = true;
        panel.Open();
        return panel;
    }

    internal T? CreatePanel<T>() where T : PanelController
    {
        if (!type2PanelInfo.TryGetValue(typeof(T), out PanelInfo info)) return null;
        if (info.Controller != null) return (T)info.Controller;

        SceneObject? template = LoadTemplate(info);
        if (template == null)
        {
            m_logger.Warning("NotFind Panel AssetName : {0}", info.AssetName);
            return null;
        }
        SceneObject made = Place(template);
        T panel = made.GetOrAdd<T>();    // a template may carry it, with its parts filled in
        panel.InitComponent();
        type2PanelInfo[typeof(T)] = info with { Controller = panel };
        return panel;
    }

    static SceneObject? LoadTemplate(PanelInfo info) => info.IsExtraFile
        ? PubInterfaceMgr.Instance.GetPubInterface()?.ResourceLoad<SceneObject>(info.PackageName, info.AssetName, false)
        : PubABManager.Load<SceneObject>(info.PackageName, info.AssetName);

    SceneObject Place(SceneObject template)
    {
        if (PubCanvasGO == null) InitCanvas();
        SceneObject made = EngineObject.Copy(template, PubCanvasGO!.Transform);
        made.Transform.LocalPosition = Vector3.zero;
        made.Transform.LocalScale = Vector3.one;
        return made;
    }

    [return: Living]
    public T? GetPanel<T>() where T : PanelController =>
        type2PanelInfo.TryGetValue(typeof(T), out PanelInfo info) && info.Controller != null ? (T)info.Controller : null;

    public void ClosePanel<T>() where T : PanelController
    {
        if (GetPanel<T>() is not { } panel) return;

        panel.Close();
        panel.Owner.Active = false;
    }

    /// <summary>Destroys all panels at once, open or not. They stay registered, so the next opening makes them again.</summary>
    public void DestoryPanel()
    {
        while (PubCanvasGO != null && PubCanvasGO.Transform.Count > 0) EngineObject.DestroyNow(PubCanvasGO.Transform[0].Owner);
    }
}
