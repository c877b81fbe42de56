using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The graphics card. It remembers what is set, so that setting it again costs nothing; therefore all binding and
/// switching goes through here. Without OpenGL nothing of this may be called.
/// </summary>
static unsafe class Gpu
{
    const int UnitCount = 16;       // OpenGL 3.3 has at least as many in a fragment shader
    const int WriteUnit = UnitCount - 1;

    static readonly (uint Texture, uint Sampler)[] _units = new (uint, uint)[UnitCount];
    static readonly uint[] _samplers = new uint[32];
    static uint _program, _vertexArray, _framebuffer;
    static int _activeUnit;
    static DrawState _state;
    static Rect? _clip;
    static bool _storesLinear, _frontIsClockwise;

    internal static GL Gl { get; private set; } = null!;

    internal static bool HasCompute { get; private set; }

    /// <summary>Counts the contexts of this process. Names from an earlier one mean nothing in this.</summary>
    internal static int Context { get; private set; }

    /// <summary>Pictures can be read as they are stored, without being turned linear.</summary>
    internal static bool ReadsStored { get; private set; }

    internal static void Start()
    {
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        Context++;
        HasCompute = Gl.GetInteger(GetPName.MajorVersion) * 10 + Gl.GetInteger(GetPName.MinorVersion) >= 43;
        ReadsStored = SDL_GL_ExtensionSupported("GL_EXT_texture_sRGB_decode");
        Array.Clear(_units);
        Array.Clear(_samplers);
        _program = 0;
        _vertexArray = 0;
        _framebuffer = 0;
        _activeUnit = 0;
        _clip = null;
        _storesLinear = false;
        Viewport = default;
        _state = default;
        _frontIsClockwise = false;
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Gl.Enable(EnableCap.TextureCubeMapSeamless);
    }

    /// <summary>What is still there goes with the context.</summary>
    internal static void Stop() => Context++;

    internal static void Use(uint program)
    {
        if (_program == program) return;

        _program = program;
        Gl.UseProgram(program);
    }

    internal static void BindVertices(uint vertexArray)
    {
        if (_vertexArray == vertexArray) return;

        _vertexArray = vertexArray;
        Gl.BindVertexArray(vertexArray);
    }

    /// <summary>
    /// Lets a shader read a texture; <paramref name="stored"/>: sRGB values as they are, <paramref name="compared"/>: whether
    /// a depth is farther than the shader's.
    /// </summary>
    internal static void Bind(int unit, GpuTexture texture, bool smooth = true, bool repeat = false, bool stored = false, bool compared = false)
    {
        uint sampler = Sampler(smooth, repeat, texture.HasMipMaps, stored, compared);
        if (_units[unit].Texture != texture.Name)
        {
            Activate(unit);
            Gl.BindTexture(texture.Shape, texture.Name);
            _units[unit].Texture = texture.Name;
        }
        if (_units[unit].Sampler == sampler) return;

        Gl.BindSampler((uint)unit, sampler);
        _units[unit].Sampler = sampler;
    }

    /// <summary>Binds a texture to be written, which may happen while others are being bound to be read.</summary>
    internal static void BindToWrite(TextureTarget shape, uint texture)
    {
        Activate(WriteUnit);
        Gl.BindTexture(shape, texture);
        _units[WriteUnit].Texture = texture;
    }

    static void Activate(int unit)
    {
        if (_activeUnit == unit) return;

        _activeUnit = unit;
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
    }

    static uint Sampler(bool smooth, bool repeat, bool mipMaps, bool stored, bool compared)
    {
        stored &= ReadsStored;
        int place = (smooth ? 1 : 0) | (repeat ? 2 : 0) | (mipMaps ? 4 : 0) | (stored ? 8 : 0) | (compared ? 16 : 0);
        if (_samplers[place] != 0) return _samplers[place];

        uint sampler = Gl.GenSampler();
        GLEnum near = smooth ? GLEnum.Linear : GLEnum.Nearest;
        GLEnum far = !mipMaps ? near : smooth ? GLEnum.LinearMipmapLinear : GLEnum.NearestMipmapNearest;
        GLEnum edge = repeat ? GLEnum.Repeat : GLEnum.ClampToEdge;
        Gl.SamplerParameter(sampler, GLEnum.TextureMagFilter, (int)near);
        Gl.SamplerParameter(sampler, GLEnum.TextureMinFilter, (int)far);
        Gl.SamplerParameter(sampler, GLEnum.TextureWrapS, (int)edge);
        Gl.SamplerParameter(sampler, GLEnum.TextureWrapT, (int)edge);
        Gl.SamplerParameter(sampler, GLEnum.TextureWrapR, (int)edge);
        if (stored) Gl.SamplerParameter(sampler, (GLEnum)0x8A48, 0x8A4A);      // TEXTURE_SRGB_DECODE, SKIP_DECODE
        if (compared) Gl.SamplerParameter(sampler, GLEnum.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        return _samplers[place] = sampler;
    }

    /// <summary>Whether the bound target takes sRGB values, else it takes light.</summary>
    internal static bool TargetStoresSrgb { get; set; }

    internal static void BindFramebuffer(uint framebuffer)
    {
        if (_framebuffer == framebuffer) return;

        _framebuffer = framebuffer;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    }

    /// <summary>Binds the target again after others were bound past this class.</summary>
    internal static void RestoreFramebuffer() => Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer);

    /// <summary>Fills the bound target, or only a part of it. Without a colour that stays.</summary>
    internal static void Clear(Color? color, bool depth, Rect? part = null)
    {
        SetClip(part);
        Set(default);
        StoreLinear(false);
        if (color is { } given)
        {
            Vector4 c = TargetStoresSrgb ? given : ColorSpace.ToLinear(given);
            Gl.ClearColor(c.x, c.y, c.z, c.w);
        }
        Gl.Clear((color == null ? 0 : ClearBufferMask.ColorBufferBit) | (depth ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0));
    }

    /// <summary>Leaves no hole in the bound target.</summary>
    internal static void FillAlpha()
    {
        Set(default);       // after a mask it hides colours
        Gl.ColorMask(false, false, false, true);
        Clear(new Color(0, 0, 0, 1), depth: false);
        Gl.ColorMask(true, true, true, true);
    }

    /// <summary>Reads what was drawn into the bound target, four bytes a pixel, rows from the bottom.</summary>
    internal static void Read(int x, int y, int width, int height, Span<byte> pixels)
    {
        fixed (byte* first = pixels) Gl.ReadPixels(x, y, (uint)width, (uint)height, GLEnum.Rgba, GLEnum.UnsignedByte, first);
    }

    internal static Rect Viewport { get; private set; }

    /// <summary>In pixels from the lower left.</summary>
    internal static void SetViewport(Rect pixels)
    {
        if (Same(Viewport, pixels)) return;

        Viewport = pixels;
        Gl.Viewport((int)pixels.x, (int)pixels.y, (uint)pixels.width, (uint)pixels.height);
    }

    /// <summary>Nothing is drawn outside of it; null takes it away.</summary>
    internal static void SetClip(Rect? pixels)
    {
        if (_clip is { } a && pixels is { } b ? Same(a, b) : _clip.HasValue == pixels.HasValue) return;

        if (pixels is { } clip)
        {
            if (_clip == null) Gl.Enable(EnableCap.ScissorTest);
            int left = (int)MathF.Round(clip.x), bottom = (int)MathF.Round(clip.y);
            int right = (int)MathF.Round(clip.x + clip.width), top = (int)MathF.Round(clip.y + clip.height);
            Gl.Scissor(left, bottom, (uint)Math.Max(0, right - left), (uint)Math.Max(0, top - bottom));
        }
        else Gl.Disable(EnableCap.ScissorTest);
        _clip = pixels;
    }

    // == of Rect allows a distance; half a pixel here would be seen.
    static bool Same(Rect a, Rect b) => a.x == b.x && a.y == b.y && a.width == b.width && a.height == b.height;

    /// <summary>Whether colours are taken as linear and blended in linear light, or written and blended as they come.</summary>
    internal static void StoreLinear(bool linear) => Switch(ref _storesLinear, linear, EnableCap.FramebufferSrgb);

    /// <summary>Meshes turn their front clockwise; a mirror turns it round.</summary>
    internal static void SetFront(bool clockwise)
    {
        if (_frontIsClockwise == clockwise) return;

        _frontIsClockwise = clockwise;
        Gl.FrontFace(clockwise ? FrontFaceDirection.CW : FrontFaceDirection.Ccw);
    }

    internal static void Set(in DrawState state)
    {
        if (state == _state) return;

        state.Apply(Gl, _state);
        _state = state;
    }

    static void Switch(ref bool now, bool on, EnableCap what)
    {
        if (now == on) return;

        now = on;
        if (on) Gl.Enable(what);
        else Gl.Disable(what);
    }

    /// <summary>Names may be given again after this, so a freed one must not count as bound.</summary>
    internal static void Forget(GpuName.Kind kind, uint name)
    {
        switch (kind)
        {
            case GpuName.Kind.Program when _program == name: _program = 0; break;
            case GpuName.Kind.VertexArray when _vertexArray == name: _vertexArray = 0; break;
            case GpuName.Kind.Framebuffer when _framebuffer == name: _framebuffer = 0; break;
            case GpuName.Kind.Texture:
                foreach (ref var unit in _units.AsSpan())
                    if (unit.Texture == name) unit.Texture = 0;
                break;
        }
    }
}
