using Engine;

namespace VTPublic;

/// <summary>Takes the colours out of the whole picture on days of mourning.</summary>
public class GreyScreenMgr : Singleton<GreyScreenMgr>
{
    /// <summary>The camera whose picture turns grey; the scene that owns it sets it.</summary>
    public static Camera? SceneCamera { get; set; }

    /// <summary>0 is off, everything above is on.</summary>
    public static int IgreyStatus { get; set; }

    public void AddGreyShader()
    {
        if (SceneCamera == null) throw new InvalidOperationException("The grey screen has no camera");
        SceneCamera.Owner.AddComponent<GreyScreen>();
    }

    /// <summary>Applies the status. Without a camera it is only kept: the next scene asks for it.</summary>
    public void SetGreyScreen()
    {
        if (SceneCamera == null) return;

        GreyScreen? effect = SceneCamera.Owner.GetComponent<GreyScreen>();
        if (effect == null && IgreyStatus > 0) effect = SceneCamera.Owner.AddComponent<GreyScreen>();
        if (effect != null) effect.SetGreyAmount(IgreyStatus);
    }
}
