/*
 * Multiplies the quads of the graphic on the same object. Change rewrites the given list in place,
 * while new settings or switching the component mark the graphic dirty so that its mesh can be
 * made again.
 */
namespace Engine;

/// <summary>Draws its graphic four more times below itself, moved towards the corners. In the own colour it makes a text heavier.</summary>
public sealed class Outline : Component, IMeshEffect
{
    [Stored] Color color = new(0, 0, 0, 0.5f);
    public Color Color { get => color; set => Change(ref color, value); }

    [Stored] Vector2 distance = new(1, 1);
    public Vector2 Distance { get => distance; set => Change(ref distance, value); }

    void Change<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;

        field = value;
        MarkDirty();
    }

    protected internal override void OnEnabled() => MarkDirty();

    protected internal override void OnDisabled() => MarkDirty();

    void MarkDirty()
    {
        Owner.GetComponent<Graphic>()?.MarkDirty();
    }

    readonly List<UiVertex> _plain = [];

    public void Change(List<UiVertex> quads)
    {
        // The list is both source and target, so its content is set aside first. Four corners
        // become twenty, with the plain ones last so that they lie on top.
        _plain.Clear();
        _plain.AddRange(quads);
        quads.Clear();
        AddMoved(quads, -distance.x, -distance.y);
        AddMoved(quads, -distance.x, distance.y);
        AddMoved(quads, distance.x, -distance.y);
        AddMoved(quads, distance.x, distance.y);
        quads.AddRange(_plain);
    }

    void AddMoved(List<UiVertex> quads, float x, float y)
    {
        foreach (UiVertex plain in _plain)
        {
            UiVertex corner = plain;
            corner.Position += new Vector3(x, y);
            // The alphas are multiplied, so the outline fades with its graphic: 0.5 times 0.5
            // gives 0.25. The graphic's own colour is dropped.
            corner.Color = color with { a = color.a * plain.Color.a };
            quads.Add(corner);
        }
    }
}
