using Engine;

/// <summary>Tells the game logic of a click on the collider beside it.</summary>
public class SceneObjectOnClick : Component, IPointerClick
{
    public Action? onClick;

    public void OnPointerClick(PointerEvent? e) => onClick?.Invoke();
}
