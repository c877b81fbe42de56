/*
 * Cuts a text into compute shaders and runs them through OpenGL. The constructor only splits the
 * text; a kernel is compiled by the first Dispatch that needs it, so faults in its GLSL surface
 * there. Callers get an index from FindKernel, hand over inputs with Set and then call Dispatch,
 * which passes on what is stored by then. Textures belong to one kernel, numbers to the whole
 * program, and both stay set for later runs.
 */
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// GLSL 4.30 in kernels, each below a line "@kernel NAME"; what stands above the first goes into all. It needs
/// <see cref="Rendering.Compute"/>.
/// </summary>
public sealed partial class ComputeProgram : EngineObject
{
    sealed class Kernel(string name, string code)
    {
        internal string Name { get; } = name;
        internal string Code { get; } = code;
        internal Dictionary<string, Texture> Textures { get; } = [];
        internal GpuName? Compiled { get; set; }
    }

    readonly List<Kernel> _kernels = [];
    readonly Dictionary<string, float> _numbers = [];

    public ComputeProgram(string name, string text)
    {
        Name = name;
        string[] pieces = KernelLine().Split(text);
        for (int i = 1; i < pieces.Length; i += 2) _kernels.Add(new Kernel(pieces[i], pieces[0] + pieces[i + 1]));
    }

    [GeneratedRegex(@"^@kernel +(\w+)", RegexOptions.Multiline)]
    private static partial Regex KernelLine();

    public int FindKernel(string name) =>
        _kernels.FindIndex(kernel => kernel.Name == name) is >= 0 and int index ? index : throw new ArgumentException($"{this} has no kernel \"{name}\"", nameof(name));

    /// <summary>For a sampler2D any texture, for an image2D a render texture in <see cref="PixelFormat.Rgba8"/>.</summary>
    public void Set(int kernel, string name, Texture texture) => _kernels[kernel].Textures[name] = texture;

    /// <summary>For all kernels.</summary>
    public void Set(string name, float number) => _numbers[name] = number;

    /// <summary>Runs so many groups. Whatever comes next sees what they wrote.</summary>
    public void Dispatch(int kernel, int x, int y, int z)
    {
        if (!Rendering.Compute) throw new NotSupportedException($"{this} needs OpenGL 4.3");

        Kernel chosen = _kernels[kernel];
        // If Compile throws, nothing is stored, and the next run tries again.
        if (chosen.Compiled is not { IsValid: true }) chosen.Compiled = Compile(chosen);
        uint program = chosen.Compiled.Value;
        Gpu.Use(program);
        // A name that this kernel doesn't use has location -1, which OpenGL ignores, so numbers
        // meant for other kernels do no harm.
        foreach ((string name, float number) in _numbers) Gpu.Gl.Uniform1(Gpu.Gl.GetUniformLocation(program, name), number);

        int unit = 0;
        foreach ((string name, Texture texture) in chosen.Textures)
        {
            // bound in both ways, since only the kernel knows whether it samples or writes
            GpuTexture pixels = texture.OnGpu;
            Gpu.Bind(unit, pixels, smooth: false, stored: true);
            if (pixels.Format == PixelFormat.Rgba8) Gpu.Gl.BindImageTexture((uint)unit, pixels.Name, 0, false, 0, GLEnum.ReadWrite, GLEnum.Rgba8);
            // One number stands for both the texture unit and the image unit, so it fits a sampler
            // as well as an image.
            Gpu.Gl.Uniform1(Gpu.Gl.GetUniformLocation(program, name), unit++);
        }
        Gpu.Gl.DispatchCompute((uint)x, (uint)y, (uint)z);
        Gpu.Gl.MemoryBarrier(MemoryBarrierMask.AllBarrierBits);
    }

    GpuName Compile(Kernel kernel)
    {
        var program = new GpuName(GpuName.Kind.Program);
        uint shader = Gpu.Gl.CreateShader(ShaderType.ComputeShader);
        Gpu.Gl.ShaderSource(shader, "#version 430 core\n" + kernel.Code);
        Gpu.Gl.CompileShader(shader);
        string faults = Gpu.Gl.GetShaderInfoLog(shader);
        Gpu.Gl.AttachShader(program.Value, shader);
        Gpu.Gl.LinkProgram(program.Value);
        Gpu.Gl.DeleteShader(shader);
        // A shader that failed to compile can't be linked, so this one check covers both steps.
        if (Gpu.Gl.GetProgram(program.Value, ProgramPropertyARB.LinkStatus) != 0) return program;

        throw new InvalidDataException($"{this}, kernel {kernel.Name}: {faults}{Gpu.Gl.GetProgramInfoLog(program.Value)}");
    }

    internal override void Release() => _kernels.ForEach(kernel => kernel.Compiled?.Dispose());
}
