using Engine;

namespace VTPublic.UI;

/// <summary>The library's canvases over the whole screen. Each is found by its name, or made, and outlives the scenes.</summary>
static class OverlayCanvas
{
    internal static readonly Vector2 Resolution = new(1334, 750);

    internal static SceneObject FindOrMake(string name, int sortOrder, Vector2 resolution)
    {
        if (Scene.Find(name) is { } known) return known;

        var made = new SceneObject(name) { KeepOverLoads = true };
        made.AddComponent<Canvas>().SortOrder = sortOrder;
        made.AddComponent<CanvasScaler>().Reference = resolution;
        return made;
    }
}
