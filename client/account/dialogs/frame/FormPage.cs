using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>Gives the dialog's plate the size of the page that is open, with room for those of its optional rows that are shown.</summary>
public class FormPage : Component
{
    const float Gap = 16;

    /// <summary>Above the middle of the screen. A taller plate grows downwards, since tips and the phone's banners stand over it.</summary>
    const float HighestTop = 257;

    /// <summary>Without optional rows.</summary>
    public Vector2 plateSize;

    public List<SceneObject> optionalRows = [];

    /// <summary>Units from the top of the plate to the first of them.</summary>
    public float rowsAt;

    float _added;

    protected override void OnEnabled() => Fit();

    protected override void OnAfterFrame()
    {
        float wanted = 0;
        foreach (SceneObject row in optionalRows)
            if (row.Active) wanted += row.Transform.SizeDelta.y + Gap;
        if (wanted != _added) Fit();
    }

    /// <summary>At once, for a page that has changed its rows in the frame in which it opens.</summary>
    internal void Fit()
    {
        _added = 0;
        foreach (SceneObject row in optionalRows)
        {
            if (!row.Active) continue;

            row.Transform.AnchoredPosition = new Vector2(0, -(rowsAt + _added + row.Transform.SizeDelta.y / 2));
            _added += row.Transform.SizeDelta.y + Gap;
        }

        Transform plate = Transform;
        while (plate.AnchorMin != plate.AnchorMax) plate = plate.Parent!;    // pages are stretched over it
        plate.SizeDelta = plateSize + Vector2.up * _added;
        plate.Pivot = new Vector2(0.5f, Math.Max(0.5f, 1 - HighestTop / plate.SizeDelta.y));
    }
}
