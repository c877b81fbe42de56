namespace Engine;

public struct UiVertex
{
    public Vector3 Position;
    public Color Color;
    public Vector2 Uv;
}

/// <summary>Changes what a graphic has built, four corners to a quad: lower left, upper left, upper right, lower right.</summary>
public interface IMeshEffect
{
    void Change(List<UiVertex> quads);
}
