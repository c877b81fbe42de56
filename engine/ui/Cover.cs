namespace Engine;

/// <summary>Scales the objects directly below until each fills this one: pictures behind a screen, with all that stands on them.</summary>
public sealed class Cover : Component, IResized
{
    internal override bool IsOnCanvas => true;

    protected internal override void OnEnabled() => OnResized();

    public void OnResized()
    {
        Rect room = Transform.Rect;
        for (int i = 0; i < Transform.Count; i++)
        {
            Rect picture = Transform[i].Rect;
            float scale = Math.Max(room.width / picture.width, room.height / picture.height);
            Transform[i].LocalScale = new Vector3(scale, scale, 1);
        }
    }
}
