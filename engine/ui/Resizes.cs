namespace Engine;

/// <summary>
/// Rectangles whose size may have changed. They are compared once all who set them are done, so whatever is set to
/// and fro within a frame costs nothing.
/// </summary>
static class Resizes
{
    static readonly List<(Transform Transform, Rect Before, bool ByLayout)> _waiting = [];

    internal static void Note(Transform t, Rect before)
    {
        if (t.Owner.ActiveInScene) _waiting.Add((t, before, Layout.IsSetting(t)));
    }

    /// <summary>Tells the components of each object that has another size by now.</summary>
    internal static void Tell()
    {
        for (int i = 0; i < _waiting.Count; i++)    // those told may change more
        {
            (Transform t, Rect before, bool byLayout) = _waiting[i];
            if (t == null || !t.Owner.ActiveInScene || t.Rect == before) continue;

            using (var graphics = new SwitchedOn<Graphic>(t.Owner))
                foreach (Graphic graphic in graphics) graphic.MarkDirty();
            Handlers.Call<IResized, Transform>(t.Owner, t, static (resized, _) => resized.OnResized());
            if (!byLayout) Layout.MarkDirty(t);
        }
        _waiting.Clear();
    }

    internal static void Stop() => _waiting.Clear();
}
