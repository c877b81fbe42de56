/*
 * Keeps lines of text by name and builds a label from them. Adding, updating and removing only
 * alter the dictionary and raise a flag; OnAfterFrame then rebuilds the whole label once, however
 * many changes the frame had. Callers reach the component through Instance.
 */
using System.Text;
using Engine;

namespace Utility;

/// <summary>Shows named values in the label beside it, with an empty line between their groups.</summary>
public class CurveEditSceneDataDisplay : Component
{
    public record struct DisplayData(string displayName, string data, int displayGroup);

    static CurveEditSceneDataDisplay? m_Instance;

    readonly Dictionary<string, DisplayData> m_DisplayCacheData = [];
    bool _changed = true;

    public static CurveEditSceneDataDisplay? Instance
    {
        get
        {
            // A failed search is not remembered, so the next call searches again.
            if (m_Instance == null) m_Instance = Scene.Find("DataText")?.GetComponent<CurveEditSceneDataDisplay>();
            return m_Instance;
        }
    }

    /// <summary>Unless the name is there already.</summary>
    public void AppendDisplayData(DisplayData data) => _changed |= m_DisplayCacheData.TryAdd(data.displayName, data);

    /// <summary>
    /// Replaces the value, and raises the flag even if it is the same as before.
    /// </summary>
    public void UpdateDisplayData(DisplayData data) => (m_DisplayCacheData[data.displayName], _changed) = (data, true);

    public void RemoveDisplayData(string displayName) => _changed |= m_DisplayCacheData.Remove(displayName);

    protected override void OnAfterFrame()
    {
        if (!_changed) return;

        _changed = false;
        var text = new StringBuilder();
        // Groups appear by ascending number, not by the order of adding: lines of groups 2 and 1
        // give those of 1, an empty line, then those of 2.
        foreach (IGrouping<int, DisplayData> group in m_DisplayCacheData.Values.GroupBy(line => line.displayGroup).OrderBy(group => group.Key))
        {
            if (text.Length > 0) text.Append('\n');
            foreach (DisplayData line in group) text.Append(line.displayName).Append('：').Append(line.data).Append('\n');
        }
        Owner.GetComponent<Label>()!.Text = text.ToString();
    }
}
