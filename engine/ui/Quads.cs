/*
 * Writes rectangles as four corners each into a vertex list and finds the rectangle around such a
 * list.
 */
namespace Engine;

static class Quads
{
    internal static void Add(this List<UiVertex> quads, Rect place, Rect uv, Color color)
    {
        float right = place.x + place.width, top = place.y + place.height;
        float uvRight = uv.x + uv.width, uvTop = uv.y + uv.height;
        // The corners go round from bottom left over top left and top right to bottom right, with
        // places and picture coordinates in step.
        quads.Add(new UiVertex { Position = new Vector3(place.x, place.y), Uv = new Vector2(uv.x, uv.y), Color = color });
        quads.Add(new UiVertex { Position = new Vector3(place.x, top), Uv = new Vector2(uv.x, uvTop), Color = color });
        quads.Add(new UiVertex { Position = new Vector3(right, top), Uv = new Vector2(uvRight, uvTop), Color = color });
        quads.Add(new UiVertex { Position = new Vector3(right, place.y), Uv = new Vector2(uvRight, uv.y), Color = color });
    }

    internal static Rect Bounds(this List<UiVertex> quads)
    {
        // Without corners the start values below would stay and give a rectangle turned inside
        // out.
        if (quads.Count == 0) return default;

        // Each starts at the far end, so the first corner replaces all four.
        float left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
        foreach (UiVertex corner in quads)
        {
            left = Math.Min(left, corner.Position.x);
            right = Math.Max(right, corner.Position.x);
            bottom = Math.Min(bottom, corner.Position.y);
            top = Math.Max(top, corner.Position.y);
        }
        return Rect.MinMaxRect(left, bottom, right, top);
    }
}
