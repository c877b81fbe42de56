using Engine;

namespace VTPublic.UI;

/// <summary>Keeps the whole screen from being pressed while something takes its time. Only toasts are drawn above it.</summary>
public class LoadingDialog : PanelController
{
    public SceneObject? LoadingCanvasGO;
    public int DefaultPubCanvasOrder = 9999;
    public Vector2 DefaultResolution = OverlayCanvas.Resolution;

    Animator animator => Transform.Child<Animator>("ImageLoadingBg/ImageLoading");

    public void InitCanvas() => LoadingCanvasGO = OverlayCanvas.FindOrMake("LoadingCanvasGO", DefaultPubCanvasOrder, DefaultResolution);

    public override void Open()
    {
        base.Open();
        InitCanvas();
        Transform.SetParent(LoadingCanvasGO!.Transform, false);
        animator.Enabled = true;
        animator.Play("loading");
    }

    public override void Close()
    {
        base.Close();
        animator.Enabled = false;
    }
}
