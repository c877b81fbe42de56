using Engine;

namespace VTPublic.UI;

/// <summary>What a gamepad can reach.</summary>
public interface IUIControl
{
    /// <summary>True once the key is used up.</summary>
    bool InputCallback(string key, PressEvent type);

    /// <summary>Gives or takes the focus.</summary>
    void SetSelect(bool select);

    /// <summary>Shows or hides the picture of the button that works the control.</summary>
    void SetAttachShow(bool show);

    /// <summary>Whether the object is this control or lies inside it.</summary>
    bool ContainsUI(SceneObject? uiObject);

    void SetParent(UIGroup? parent);
}
