using Engine;

namespace VTPublic.UI;

/// <summary>What the event system has selected; nothing where there is none.</summary>
static class UISelection
{
    [Living]
    internal static SceneObject? Now
    {
        get => EventSystem.Current?.Selected;
        set => EventSystem.Current?.Select(value);
    }
}
