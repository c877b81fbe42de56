using Engine;
using VTPublic.UI;

/// <summary>A dropdown whose list is as high as its template, however few options there are.</summary>
public class DropdownWithRegion : PubDropdown
{
    public override void Open()
    {
        base.Open();
        if (!Usable) return;

        if (Template == null) EngineLog.LogError("templateRectTransform was null", this);
        else if (OpenList == null) EngineLog.LogError("dropdownRectTransform was null", this);
        else OpenList.Transform.SetSize(1, Template.Rect.height);
    }
}
