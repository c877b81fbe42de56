using Engine;

namespace Q7B3.UI;

public class UIElementEventTrigger : Component
{
    /// <summary>Gets the trigger's own object.</summary>
    public delegate void UIElementEventHandler(SceneObject go);
}
