using Engine;

namespace Q7B3.UI;

/// <summary>Tells whether a touch begins on its object or beside it, say to close a menu. The mouse counts only where it acts as a finger.</summary>
public class UIAreaClickEvent : Component
{
    /// <summary>With the place on the screen, in pixels.</summary>
    public event Action<Vector2>? onClickInArea;
    public event Action<Vector2>? onClickOutArea;

    readonly List<SceneObject> _hits = [];

    protected override void OnFrame()
    {
        if (Input.Touches.Count == 0 || Input.Touches[0].Phase != Phase.Began || EventSystem.Current == null) return;

        Vector2 place = Input.Touches[0].Position;
        EventSystem.Current.HitAll(place, _hits);
        (_hits.Contains(Owner) ? onClickInArea : onClickOutArea)?.Invoke(place);
    }
}
