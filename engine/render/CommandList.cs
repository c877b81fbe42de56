namespace Engine;

/// <summary>The commands of a pass. They run at once; the name stands before each in <see cref="Rendering.Trace"/>.</summary>
public sealed class CommandList : IDisposable
{
    static readonly Stack<CommandList> _free = new();

    string _name = "";
    PassQueue _queue = null!;

    CommandList() { }

    /// <summary>Only inside a pass. Give it back with Dispose.</summary>
    public static CommandList Take(string name)
    {
        var list = _free.Count > 0 ? _free.Pop() : new CommandList();
        (list._name, list._queue) = (name, PassQueue.Current);
        return list;
    }

    public void Dispose() => _free.Push(this);

    void Trace(TraceText command) => Rendering.Trace?.Add($"{_name}: {command.Finish()}");

    /// <summary>Makes a temporary target. What it holds is anything until something is drawn.</summary>
    public void Allocate(Target target, TargetFormat format, bool smooth = true)
    {
        Trace($"Allocate {target} {format.Width}x{format.Height} {format.Format} depth {format.DepthBits} samples {format.Samples}");
        _queue.Targets.Allocate(target, format, smooth);
    }

    public void Release(Target target)
    {
        Trace($"Release {target}");
        _queue.Targets.Release(target);
    }

    /// <summary>
    /// What is drawn from now on goes there, in later passes too. Without <paramref name="keep"/> the old content may be
    /// lost. A colour target given as depth lends its own.
    /// </summary>
    public void SetTarget(Target color, Target depth, bool keep = true, Target second = default)
    {
        Trace($"SetTarget {color} {depth}{(keep ? "" : " anew")}{(second == default ? "" : $" {second}")}");
        if (!Window.Draws) return;

        _queue.Targets.Get(color).Bind(depth == default ? null : _queue.Targets.Get(depth), second == default ? null : _queue.Targets.Get(second));
        SetViewportOf(color);
    }

    void SetViewportOf(Target target)
    {
        if (target == Target.Screen) { Gpu.SetViewport(_queue.Camera.PixelRect); return; }

        var texture = _queue.Targets.Get(target);
        Gpu.SetViewport(new Rect(0, 0, texture.Width, texture.Height));
    }

    /// <summary>So large that what is not the camera's lies outside.</summary>
    void SetViewportForPart(RenderTexture screen, RenderTexture target)
    {
        Rect part = _queue.Camera.PixelRect;
        float across = target.Width / part.width, up = target.Height / part.height;
        Gpu.SetViewport(new Rect(-part.x * across, -part.y * up, screen.Width * across, screen.Height * up));
    }

    /// <summary>Fills the part of the target that the viewport shows.</summary>
    public void Clear(bool color, bool depth, Color value = default)
    {
        Trace($"Clear{(color ? $" color {value}" : "")}{(depth ? " depth" : "")}");
        if (Window.Draws) Gpu.Clear(color ? value : null, depth, Gpu.Viewport);
    }

    public void SetView(Matrix view, Matrix projection)
    {
        Trace($"SetView");
        _queue.SetView(view, projection);
    }

    public void SetViewport(Rect pixels)
    {
        Trace($"SetViewport {pixels}");
        if (Window.Draws) Gpu.SetViewport(pixels);
    }

    /// <summary>Lets all shaders read the target under this name. After its release they read black.</summary>
    public void SetGlobal(string name, Target target)
    {
        Trace($"SetGlobal {name} {target}");
        _queue.Targets.Publish(name, target);
    }

    /// <summary>
    /// Covers the one with the other, through a shader that reads it as _MainTex. Of the screen, the camera's part counts.
    /// The target stays set; it can't read itself.
    /// </summary>
    public void Blit(Target from, Target to, Material? material = null, int pass = 0)
    {
        Trace($"Blit {from} {to}{(material ? $" {material.Shader.Name} {pass}" : "")}");
        if (!Window.Draws) return;

        var source = from == to ? null : _queue.Targets.Get(from);
        _queue.Targets.Get(to).Bind();
        if (from == Target.Screen && to != from) SetViewportForPart(_queue.Targets.Get(from), _queue.Targets.Get(to));
        else SetViewportOf(to);
        Painter.Cover(material ? material : Painter.CopyMaterial, pass, source);
    }

    /// <summary>The same for a source that nothing reads any more. If both are alike, they swap their pixels, which saves the copy.</summary>
    internal void HandOver(Target from, Target to)
    {
        if (!Window.Draws || from == Target.Screen || !_queue.Targets.Get(to).TrySwap(_queue.Targets.Get(from)))
        {
            Blit(from, to);
            return;
        }

        Trace($"Blit {from} {to}");
        _queue.Targets.Get(to).Bind();
        SetViewportOf(to);
    }

    /// <summary>Makes a target that holds the same as another, or as the depth that belongs to it.</summary>
    internal void Copy(Target from, Target to, bool depth)
    {
        Trace($"Copy {from} {to}");
        if (Window.Draws) _queue.Targets.Copy(from, to, depth);
    }

    /// <summary>Covers the viewport.</summary>
    public void DrawFullScreen(Material material, int pass = 0)
    {
        Trace($"DrawFullScreen {material.Shader.Name} {pass}");
        if (Window.Draws) Painter.Cover(material, pass, null);
    }

    /// <summary>Draws what the camera sees.</summary>
    public void DrawVisible(DrawFilter filter)
    {
        Trace($"DrawVisible {filter}");
        if (Window.Draws) _queue.Visible.Draw(filter, _queue.ViewToClip);
    }
}
