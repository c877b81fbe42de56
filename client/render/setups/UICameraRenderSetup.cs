using Engine;

/// <summary>Draws canvases and transparent objects over what other cameras have drawn, however near that was.</summary>
public class UICameraRenderSetup : CameraSetup
{
    ClearDepthOnlyPass? _clearDepth;
    TransparentPass? _transparent;

    public void Init()
    {
        _clearDepth ??= new();
        _transparent ??= new();
    }

    public override void Setup(PassQueue renderer, CameraFrame frame)
    {
        Init();
        renderer.Add(_clearDepth!);
        _transparent!.Setup(Target.Screen, Target.Screen);
        renderer.Add(_transparent);
    }
}
