using Engine;

namespace VTPublic.UI;

/// <summary>The templates of a list's item views, and views that are spare at the moment. They wait active, but far from any screen.</summary>
sealed class ItemPool(ScrollView list)
{
    static readonly Vector3 Away = new(999999, 999999, 999999);

    Transform? itemPoolTrans;

    Transform Place
    {
        get
        {
            if (itemPoolTrans != null) return itemPoolTrans;

            itemPoolTrans = new SceneObject("ItemPool", list.Transform).Transform;
            itemPoolTrans.LocalPosition = Away;
            return itemPoolTrans;
        }
    }

    // By template: first the one that is copied, then spare views
    readonly Dictionary<string, List<Transform>> itemPrefabsDict = [];

    internal void Clear()
    {
        foreach (List<Transform> views in itemPrefabsDict.Values)
            foreach (Transform view in views) EngineObject.DestroyNow(view.Owner);
        itemPrefabsDict.Clear();
    }

    internal void Add(SceneObject template)
    {
        SceneObject copy = EngineObject.Copy(template, Place);
        if (copy.GetComponent<ReuseObject>() == null) copy.AddComponent<ReuseObject>().reuseName = template.Name;
        if (copy.GetComponent<LayoutElement>() == null)
        {
            Rect rect = copy.Transform.Rect;
            copy.AddComponent<LayoutElement>().Preferred = new Vector2(rect.width, rect.height);
        }
        itemPrefabsDict[template.Name] = [copy.Transform];
    }

    /// <summary>A spare view or a new one; nothing without such a template.</summary>
    internal Transform? Take(string name)
    {
        if (!itemPrefabsDict.TryGetValue(name, out List<Transform>? views)) return null;
        if (views.Count < 2) return EngineObject.Copy(views[0].Owner, Place).Transform;

        Transform view = views[^1];
        views.RemoveAt(views.Count - 1);
        return view;
    }

    internal bool Made(Transform view) => view.Owner.GetComponent<ReuseObject>() is { } mark && itemPrefabsDict.ContainsKey(mark.reuseName);

    /// <param name="most">Spare views that are kept of each template.</param>
    internal void Return(Transform view, int most)
    {
        List<Transform> views = itemPrefabsDict[view.Owner.GetComponent<ReuseObject>()!.reuseName];
        if (views.Count > most)
        {
            EngineObject.DestroyNow(view.Owner);
            return;
        }
        views.Add(view);
        PutAside(view);
    }

    internal void PutAside(Transform view) => view.SetParent(Place, keepPlace: false);
}
