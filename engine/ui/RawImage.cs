namespace Engine;

/// <summary>A whole texture or a part of it, such as a render texture or a loaded photo.</summary>
public class RawImage : Graphic
{
    [Stored] Texture? texture;
    public Texture? Texture
    {
        get => texture;
        set
        {
            texture = value;
            Repaint();
        }
    }

    // The part shown, from 0 to 1; what lies beyond that is up to the texture
    [Stored] Rect uv = new(0, 0, 1, 1);
    public Rect Uv
    {
        get => uv;
        set
        {
            uv = value;
            MarkDirty();
        }
    }

    internal override Texture? DrawnTexture => texture.Living();

    protected internal override void Build(List<UiVertex> quads) => quads.Add(Transform.Rect, uv, Color);
}
