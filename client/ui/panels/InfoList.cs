/*
 * Shows console messages as copies of a template below a scroll view's content, oldest first, and
 * drops the oldest when MaxCount is reached. InitComponent has to run first, since AddInfo ignores
 * messages while the template or the content is missing.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>The latest lines of a console.</summary>
public class InfoList : Component
{
    [NotStored] public int MaxCount = 20;

    SceneObject? infoPrefab;
    Transform? infoParent;
    readonly List<SceneObject> infoList = [];

    public void InitComponent()
    {
        infoPrefab = PubABManager.Load<SceneObject>("com.vantor.gm", "prefab/TextCommandInfoPrefab");
        infoParent = Transform.Find("ScrollViewInfo/Viewport/Content");
        infoList.Clear();
    }

    public void AddInfo(string msg)
    {
        if (infoPrefab == null || infoParent == null) return;

        if (infoList.Count >= MaxCount)
        {
            Destroy(infoList[0]);
            infoList.RemoveAt(0);
        }
        SceneObject line = Copy(infoPrefab, infoParent);
        // The message goes in as a text key, without parameters.
        line.GetComponent<PubText>()!.SetKey(msg);
        infoList.Add(line);
    }

    public void ClearInfo()
    {
        infoList.ForEach(Destroy);
        infoList.Clear();
    }
}
