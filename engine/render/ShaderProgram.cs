/*
 * Compiles one pass with one set of keywords into an OpenGL program and feeds its uniforms. The
 * constructor compiles both stages, links them and sorts the active uniforms into textures, plain
 * values and the two matrices of a draw. For a draw, Use comes first: it makes the program
 * current, binds textures and sends values only if they changed; SetPlace then sends the matrices
 * to the program in use. ShaderPass keeps the programs and makes a new one when IsValid is false.
 */
using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A compiled pass. It remembers whose values it holds, so a second draw with them sends nothing.</summary>
sealed unsafe partial class ShaderProgram : IDisposable
{
    readonly record struct Uniform(string Name, int Location, UniformType Type, int Count);

    readonly GpuName _name = new(GpuName.Kind.Program);
    readonly List<Uniform> _values = [], _textures = [];
    int _toWorld = -1, _toClip = -1;      // they change with each draw
    /// <summary>
    /// The values last sent, with the versions they and the global ones had. Uniforms stay in the
    /// program between draws, so while all three match, Use has no values to send.
    /// </summary>
    ShaderValues? _holds;
    int _holdsVersion, _globalVersion;

    internal ShaderProgram(ShaderFile file, ShaderFile.Pass pass, List<string> keywords)
    {
        uint vertex = Compile(ShaderType.VertexShader, file, pass, keywords);
        uint fragment = Compile(ShaderType.FragmentShader, file, pass, keywords);
        Works = vertex != 0 && fragment != 0 && Link(file, pass, vertex, fragment);
        if (!Works) return;

        FindUniforms();
    }

    /// <summary>False if the text has faults. The log has them, and nothing is drawn with it.</summary>
    internal bool Works { get; }

    /// <summary>
    /// Independent of Works: ShaderPass reuses a program by this alone, so a fault in the text is
    /// not by itself a reason to compile again.
    /// </summary>
    internal bool IsValid => _name.IsValid;

    static uint Compile(ShaderType type, ShaderFile file, ShaderFile.Pass pass, List<string> keywords)
    {
        // GLSL wants #version first; the keywords follow as #define so that all text after them
        // can test them.
        var code = new StringBuilder("#version 330 core\n");
        foreach (string keyword in keywords) code.Append("#define ").Append(keyword).Append(" 1\n");
        code.Append(ShaderText.Shared).Append(type == ShaderType.VertexShader ? ShaderText.Vertex : ShaderText.Fragment);
        if (pass.Covers) code.Append(type == ShaderType.VertexShader ? ShaderText.CoveringVertex : ShaderText.CoveringFragment);
        // A covering pass has its vertex stage from ShaderText alone, so its common pieces go to
        // the fragment stage only.
        if (!pass.Covers || type == ShaderType.FragmentShader) Append(code, pass.Both);
        Append(code, type == ShaderType.VertexShader ? pass.Vertex : pass.Fragment);

        uint shader = Gpu.Gl.CreateShader(type);
        Gpu.Gl.ShaderSource(shader, code.ToString());
        Gpu.Gl.CompileShader(shader);
        if (Gpu.Gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0) return shader;

        Report(file, Gpu.Gl.GetShaderInfoLog(shader));
        Gpu.Gl.DeleteShader(shader);
        return 0;
    }

    static void Append(StringBuilder code, List<ShaderFile.Piece> pieces)
    {
        foreach (var piece in pieces) code.Append("#line ").Append(piece.Line).Append('\n').Append(piece.Text).Append('\n');
    }

    bool Link(ShaderFile file, ShaderFile.Pass pass, uint vertex, uint fragment)
    {
        Gpu.Gl.AttachShader(_name.Value, vertex);
        Gpu.Gl.AttachShader(_name.Value, fragment);
        Gpu.Gl.LinkProgram(_name.Value);
        Gpu.Gl.DeleteShader(vertex);
        Gpu.Gl.DeleteShader(fragment);
        if (Gpu.Gl.GetProgram(_name.Value, ProgramPropertyARB.LinkStatus) != 0) return true;

        EngineLog.LogErrorFormat("{0}: pass {1}: {2}", file.Path, pass.Name, Gpu.Gl.GetProgramInfoLog(_name.Value));
        return false;
    }

    static void Report(ShaderFile file, string log)
    {
        // Drivers write 0:12(5): error or 0(12) : error.
        foreach (string line in log.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            // For 0:12(5): error the match is 0:12(5) with 12 as group 1, and trimming the rest
            // leaves error, so the log shows path(12): error.
            var place = DriverPlace().Match(line);
            string text = place.Success ? $"{file.Path}({place.Groups[1].Value}): {line[place.Length..].TrimStart(' ', ':')}" : $"{file.Path}: {line}";
            EngineLog.LogErrorFormat("{0}", text);
        }
    }

    [GeneratedRegex(@"^\d+[:(](\d+)[()\d]*")]
    private static partial Regex DriverPlace();

    void FindUniforms()
    {
        Gpu.Use(_name.Value);
        int count = Gpu.Gl.GetProgram(_name.Value, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = Gpu.Gl.GetActiveUniform(_name.Value, i, out int size, out UniformType type);
            int location = Gpu.Gl.GetUniformLocation(_name.Value, name);
            if (location < 0) continue;

            // OpenGL lists an array as name[0], while values are looked up by the bare name.
            var uniform = new Uniform(name.Replace("[0]", ""), location, type, size);
            if (name == "_ToWorld") _toWorld = location;
            else if (name == "_ToClip") _toClip = location;
            else if (IsTexture(type))
            {
                Gpu.Gl.Uniform1(location, _textures.Count);     // its unit for good
                _textures.Add(uniform);
            }
            else _values.Add(uniform);
        }
    }

    static bool IsTexture(UniformType type) => type is UniformType.Sampler2D or UniformType.Sampler2DArray or UniformType.Sampler2DShadow or UniformType.Sampler3D;

    /// <summary>
    /// Draws to come use this program with these values, and the global ones where the material has none.
    /// <paramref name="main"/> stands in for its _MainTex. Canvases read sRGB values as they are stored.
    /// </summary>
    internal void Use(ShaderValues values, Texture? main = null, bool stored = false)
    {
        Gpu.Use(_name.Value);
        Counting.Use(this, values, main);
        // Runs at every Use, before the early return: texture units belong to the context, not the
        // program, so another program may have bound others since.
        for (int unit = 0; unit < _textures.Count; unit++) Bind(unit, values, main, stored);

        var global = ShaderValues.Global;
        if (_holds == values && _holdsVersion == values.Version && _globalVersion == global.Version) return;

        (_holds, _holdsVersion, _globalVersion) = (values, values.Version, global.Version);
        foreach (var uniform in _values)
            if (Find(values, uniform.Name) is { } value) Send(uniform, value);
    }

    static ShaderValue? Find(ShaderValues values, string name) => values.Find(name) ?? ShaderValues.Global.Find(name);

    void Bind(int unit, ShaderValues values, Texture? main, bool stored)
    {
        var uniform = _textures[unit];
        var value = Find(values, uniform.Name);
        var texture = main != null && uniform.Name == "_MainTex" ? main : value?.Texture;
        // A live texture comes first, then a target; without valid pixels the plain texture named
        // by the value is bound, and a missing value hands Get a null, which means black.
        GpuTexture? pixels = texture ? texture.OnGpu : value?.Target;
        Counting.Read(pixels);
        if (texture) Gpu.Bind(unit, pixels!, texture.Smooth, texture.Repeat, stored, uniform.Type == UniformType.Sampler2DShadow);
        else if (pixels is { IsValid: true }) Gpu.Bind(unit, pixels);
        else Gpu.Bind(unit, PlainTextures.Get(value?.Plain), smooth: false);
    }

    static void Send(in Uniform uniform, ShaderValue value)
    {
        var v = value.Vector;
        switch (uniform.Type)
        {
            // Array cases stand before the single ones of their type, as the first match wins; an
            // array whose value has no Floats is sent nothing.
            case UniformType.Float when uniform.Count > 1:
                if (value.Floats is { } floats) Gpu.Gl.Uniform1(uniform.Location, (uint)Math.Min(uniform.Count, floats.Length), floats);
                break;
            case UniformType.Float: Gpu.Gl.Uniform1(uniform.Location, v.x); break;
            case UniformType.Int or UniformType.Bool: Gpu.Gl.Uniform1(uniform.Location, (int)v.x); break;
            case UniformType.FloatVec2: Gpu.Gl.Uniform2(uniform.Location, v.x, v.y); break;
            case UniformType.FloatVec3: Gpu.Gl.Uniform3(uniform.Location, v.x, v.y, v.z); break;
            case UniformType.FloatVec4 when uniform.Count > 1:
                // OpenGL counts vectors here, not floats, and reads that many from the array: a
                // vec4[8] given 12 floats sends min(8, 12 / 4) = 3.
                if (value.Floats is { } four) Gpu.Gl.Uniform4(uniform.Location, (uint)Math.Min(uniform.Count, four.Length / 4), four);
                break;
            case UniformType.FloatVec4: Gpu.Gl.Uniform4(uniform.Location, v.x, v.y, v.z, v.w); break;
            case UniformType.FloatMat4: Send(uniform.Location, value.Matrix); break;
        }
    }

    /// <summary>
    /// The parameter is a copy on the stack, so its address needs no fixed. With false OpenGL takes
    /// the memory column by column, so Matrix has to keep that layout.
    /// </summary>
    static void Send(int location, Matrix matrix) => Gpu.Gl.UniformMatrix4(location, 1, false, (float*)&matrix);

    /// <summary>Where the next draw stands; the program must be in use.</summary>
    internal void SetPlace(in Matrix toWorld, in Matrix toClip)
    {
        // A location of -1 means that the linked program doesn't use the matrix.
        if (_toWorld >= 0) Send(_toWorld, toWorld);
        if (_toClip >= 0) Send(_toClip, toClip);
    }

    public void Dispose() => _name.Dispose();
}
