using Engine;

/// <summary>
/// Draws a camera's picture in grey, and has the interface's shaders do the same through a keyword that all of them know.
/// </summary>
public class GreyScreen : Component, ICameraHook
{
    const string Keyword = "ENGINEUI_GRAY";

    /// <summary>Without it the scene keeps its colours and only the interface turns grey.</summary>
    public Shader? curShader;
    public float greyScaleAmount = 1;

    Material? _material;

    protected override void OnEnabled() => ShowInInterface(greyScaleAmount > 0);

    protected override void OnDisabled() => ShowInInterface(false);

    protected override void OnStarted()
    {
        if (curShader != null && !curShader.Works) Enabled = false;
    }

    /// <param name="amount">From 0, all colours, to 1.</param>
    public void SetGreyAmount(float amount)
    {
        greyScaleAmount = Math.Clamp(amount, 0, 1);
        ShowInInterface(greyScaleAmount > 0);
    }

    static void ShowInInterface(bool grey) => ShaderValues.Global.SetKeyword(Keyword, grey);

    public HookPlace Place => HookPlace.AfterRender;

    GreyPass? _pass;

    public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear)
    {
        _pass ??= new GreyPass(this);
        (_pass.Format, _pass.Picture) = (format, color);
        return _pass;
    }

    sealed class GreyPass(GreyScreen effect) : RenderPass
    {
        internal TargetFormat Format;
        internal Target Picture;

        static readonly Target Grey = new("_GreyPicture");

        public override void Execute(PassQueue renderer, CameraFrame frame)
        {
            if (effect.curShader == null || effect.greyScaleAmount <= 0) return;
            if (effect._material == null) effect._material = new Material(effect.curShader);

            effect._material.Values.Set("_LuminosityAmount", effect.greyScaleAmount);
            using var cmd = CommandList.Take("GreyScreen");
            cmd.Allocate(Grey, Format);
            cmd.Blit(Picture, Grey, effect._material);
            cmd.Blit(Grey, Picture);
        }

        public override void CleanUp(CommandList cmd) => cmd.Release(Grey);
    }
}
