/*
 * As a camera hook, supplies a pass that runs after the transparent objects and blurs the colour
 * target in place. Pass creates it once and sets it up anew on each call with the current targets
 * and settings. The pass copies depth and colour aside, then blurs from the copies back into the
 * colour target.
 */
using Engine;

/// <summary>Gives depth of field to a lobby camera that draws into a colour texture; its setup has none of its own.</summary>
public class DepthOfFieldHook : Component, ICameraHook
{
    public DepthOfField settings = new() { enableDOF = true };

    BlurInPlace? _pass;

    public HookPlace Place => HookPlace.AfterTransparent;

    public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear)
    {
        // Kept for later calls, so the material lookup and the inner passes are made once.
        _pass ??= new BlurInPlace();
        _pass.Setup(format, color, depth, settings);
        return _pass;
    }

    sealed class BlurInPlace : RenderPass
    {
        static readonly Target Sharp = new("_SharpTexture"), Distances = new("_CameraDepthTexture");

        readonly Material? _material = PipelineShaders.MaterialOf("Pipeline/Shaders/GaussianDepthOfField");
        readonly RenderThreads _threads = new();
        readonly CopyDepthPass _copyDepth = new();
        readonly CopyColorPass _copyColor = new();
        readonly CustomDepthOfField _blur = new();
        Target _color, _depth;

        internal void Setup(TargetFormat format, Target color, Target depth, DepthOfField settings)
        {
            (_color, _depth) = (color, depth);
            _threads.Setup(color, depth);
            _copyDepth.Setup(depth, Distances);
            // The blur writes to the colour target, so it has to read the picture from a copy.
            _copyColor.Setup(color, Sharp);
            if (_material != null) _blur.Setup(format, Sharp, color, _material, settings);
        }

        public override void Execute(PassQueue renderer, CameraFrame frame)
        {
            // Without the material the blur was not set up either, so the picture is left as it
            // is.
            if (_material == null) return;

            _threads.Execute(renderer, frame);
            // Both copies must be made before the blur, which reads the sharp picture and
            // overwrites its source.
            _copyDepth.Execute(renderer, frame);
            _copyColor.Execute(renderer, frame);
            _blur.Execute(renderer, frame);
            using var cmd = CommandList.Take("DepthOfField Hook");
            cmd.SetTarget(_color, _depth);      // the flat shadows come next, and take what is bound
        }
    }
}
