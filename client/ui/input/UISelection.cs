using Engine;

namespace VTPublic.UI;

/// <summary>What the event system has selected; nothing where there is none.</summary>
static class UISelection
{
    internal static SceneObject? Now
    {
        get
        {
            EventSystem? events = EventSystem.Current;
            return events != null ? events.Selected : null;
        }
        set
        {
            EventSystem? events = EventSystem.Current;
            if (events != null) events.Select(value);
        }
    }
}
