using Engine;

/// <summary>Scales what was laid out for one canvas so that it fits the present one, if need be between the screen's cut-outs.</summary>
public class AutoAdaptiveUI_B3 : Component
{
    /// <summary>0 goes by the width, 1 by the height.</summary>
    public float Match;

    public bool safeArea;
    public Vector2 editorCanvasSize = new(2436, 1125);

    Canvas? _rootCanvas;

    protected override void OnFrame() => ResetSize();

    public void ResetSize()
    {
        Canvas? canvas = GetRootCanvas();
        if (canvas == null) return;

        Vector2 screen = new(Device.Width, Device.Height), safe = safeArea ? screen with { x = GetSafaArea().width } : screen;
        Vector3 scale = Vector3.one * float.Lerp(GetRatio(0, safe, screen, canvas), GetRatio(1, safe, screen, canvas), Math.Clamp(Match, 0, 1));
        if (scale != Transform.LocalScale) Transform.LocalScale = scale;
    }

    public Canvas? GetRootCanvas()
    {
        if (_rootCanvas == null) _rootCanvas = Owner.FindAbove<Canvas>()?.Top;
        return _rootCanvas;
    }

    public Rect GetSafaArea() => Device.SafeArea;

    /// <summary>1 where a size is zero.</summary>
    public float GetRatio(int axis, Vector2 safeSize, Vector2 screenSize, Canvas canvas)
    {
        Vector2 has = safeSize * new Vector2(canvas.Transform.Rect.width, canvas.Transform.Rect.height), needs = screenSize * editorCanvasSize;
        float ratio = axis == 0 ? has.x / needs.x : has.y / needs.y;
        return float.IsFinite(ratio) && ratio > 0 ? ratio : 1;
    }

    /// <summary>What is stretched between its anchors can't be scaled as well.</summary>
    public bool CheckMinMax()
    {
        if (Transform.AnchorMin == Transform.AnchorMax) return true;

        EngineLog.LogError("AutoAdaptiveUI_B3::Min和Max必须要保持一致，否这会出适配bug!!!!");
        return false;
    }
}
