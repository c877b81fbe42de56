namespace Engine;

/// <summary>What lies under a point of the screen.</summary>
static class HitTest
{
    static readonly List<SceneObject> _found = [];
    static readonly Vector3[] _corners = new Vector3[4];

    /// <summary>The topmost object, and the camera of its canvas or the one that sees it.</summary>
    internal static SceneObject? First(Vector2 screen, out Camera? camera)
    {
        _found.Clear();
        camera = null;
        List<Canvas> canvases = CanvasFrame.BackToFront();
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            camera = canvases[i].Top.Camera;
            canvases[i].Order.Hit(screen, camera, _found, onlyFirst: true);
            if (_found.Count > 0) return _found[0];
        }
        return FindCollider(screen, out camera);
    }

    internal static void All(Vector2 screen, List<SceneObject> into)
    {
        into.Clear();
        List<Canvas> canvases = CanvasFrame.BackToFront();
        for (int i = canvases.Count - 1; i >= 0; i--)
            canvases[i].Order.Hit(screen, canvases[i].Top.Camera, into, onlyFirst: false);
        SceneObject? behind = FindCollider(screen, out _);
        if (behind != null) into.Add(behind);
    }

    /// <summary>False if the object has shrunk to nothing, or something else takes the presses at its middle.</summary>
    internal static bool Reaches(SceneObject target)
    {
        Canvas? canvas = target.FindAbove<Canvas>();
        if (canvas == null) return true;

        target.Transform.GetCorners(_corners);
        if (_corners[0] == _corners[2]) return false;

        Vector3 middle = (_corners[0] + _corners[2]) / 2;
        Camera? camera = canvas.Top.Camera;
        All(camera.Living()?.WorldToScreen(middle) ?? middle, _found);
        int own = _found.FindIndex(hit => hit == target || hit.Transform.IsBelow(target.Transform));
        if (own >= 0 || _found.Count == 0) return own <= 0;

        // It is scrolled out of sight, or takes no presses itself.
        Canvas? other = _found[0].FindAbove<Canvas>();
        return other == null || other.Top.SortOrder <= canvas.Top.SortOrder;
    }

    /// <summary>The nearest that a camera sees there; of several cameras the one that draws last and sees any.</summary>
    static SceneObject? FindCollider(Vector2 screen, out Camera? camera)
    {
        SceneObject? hit = null;
        camera = null;
        foreach (Camera each in Camera.All)
        {
            if (!each.IsSeenAt(screen) || (camera != null && each.Depth < camera.Depth)) continue;

            Collider? found = Physics.Cast(each.ScreenToRay(screen), each.Far, each.Layers);
            if (found == null) continue;

            (hit, camera) = (found.Owner, each);
        }
        return hit;
    }
}
