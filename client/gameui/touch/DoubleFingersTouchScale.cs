using Engine;

/// <summary>Scales an object by the distance between two fingers, wherever they are.</summary>
public class DoubleFingersTouchScale : Component
{
    public Transform? controlTrans;
    public float maxScale = 1.6f, minScale = 1;

    /// <summary>The scale that a pinch starts from after each enabling.</summary>
    public float scaleValue = 1.35f;

    /// <summary>Scale for a pixel.</summary>
    public float factor = 0.1f;

    float currentScale;
    float? lastDistance;

    protected override void OnEnabled() => (currentScale, lastDistance) = (scaleValue, null);

    protected override void OnFrame()
    {
        if (Input.Touches is not [var first, var second] || controlTrans == null)
        {
            lastDistance = null;
            return;
        }
        float distance = Vector2.Distance(first.Position, second.Position);
        currentScale = Math.Clamp(currentScale + (distance - (lastDistance ?? distance)) * factor, minScale, maxScale);
        controlTrans.LocalScale = Vector3.one * currentScale;
        lastDistance = distance;
    }
}
