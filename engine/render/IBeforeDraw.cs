namespace Engine;

/// <summary>A component beside a renderer that wants to know when a camera is about to draw it.</summary>
public interface IBeforeDraw
{
    void OnBeforeDraw(Camera camera);
}
