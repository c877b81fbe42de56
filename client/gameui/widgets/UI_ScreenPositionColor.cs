using Engine;

/// <summary>Tells a material where an image lies: "_Param" is its lower left corner and its size, in parts of the canvas.</summary>
public class UI_ScreenPositionColor : Component
{
    public Image? pImage;
    public Canvas? pCanvas;
    public Material? pMat;

    /// <summary>The image's lower left corner in the world.</summary>
    public Vector2 pos => pImage != null ? pImage.Transform.PointToWorld(new(pImage.Transform.Rect.x, pImage.Transform.Rect.y)) : Vector2.zero;

    protected override void OnFrame()
    {
        if (pImage == null || pCanvas == null || pMat == null || pCanvas.Transform.Rect is not { width: > 0, height: > 0 } all) return;

        // Only a canvas without a camera has its corner in the world's origin
        Vector2 corner = (Vector2)pCanvas.Transform.PointToLocal(pos) - new Vector2(all.x, all.y);
        Rect image = pImage.Transform.Rect;
        pMat.Values.Set("_Param", new Vector4(corner.x / all.width, corner.y / all.height, image.width / all.width, image.height / all.height));
    }
}
