/*
 * Gives the base Renderer its stored mesh to draw, or null.
 */
namespace Engine;

public sealed class MeshRenderer : Renderer
{
    [Stored] Mesh? mesh;

    public Mesh? Mesh { get => mesh; set => mesh = value; }

    internal override Mesh? Drawn => mesh;
}
