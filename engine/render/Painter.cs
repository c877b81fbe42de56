using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws meshes and covers targets, in linear light.</summary>
static class Painter
{
    static GpuName? _nothing;       // OpenGL wants some vertex array, even for a shader that reads none
    static Material? _copy;
    static Shader? _depth;

    internal static Material CopyMaterial => _copy ? _copy : _copy = new Material(BuiltInAssets.Load<Shader>("Shader/Copy"));
    internal static Shader DepthShader => _depth ? _depth : _depth = BuiltInAssets.Load<Shader>("Shader/Depth");

    /// <summary>Covers the viewport; <paramref name="source"/> stands in for the material's _MainTex.</summary>
    internal static void Cover(Material material, int pass, Texture? source)
    {
        if (!Use(material.Shader.Passes[pass], material, material.Keywords, source, out _)) return;

        if (_nothing is not { IsValid: true }) _nothing = new GpuName(GpuName.Kind.VertexArray);
        Gpu.BindVertices(_nothing.Value);
        Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Counting.Draw(vertices: 3, triangles: 1);
    }

    /// <summary>The pass may belong to another shader than the material, whose values it then takes.</summary>
    internal static void Draw(Mesh mesh, int part, in Matrix toWorld, in Matrix worldToClip, ShaderPass pass, Material material, Shader shader)
    {
        uint keywords = shader == material.Shader ? material.Keywords : shader.KeywordsOf(material.Values);
        if (!Use(pass, material, keywords, null, out var program)) return;

        program.SetPlace(toWorld, worldToClip * toWorld);
        Gpu.SetFront(clockwise: !Rendering.InvertCulling);
        mesh.OnGpu.Draw(part);
    }

    static bool Use(ShaderPass pass, Material material, uint keywords, Texture? main, out ShaderProgram program)
    {
        program = pass.Program(keywords);
        if (!program.Works) return false;

        program.Use(material.Values, main);
        Gpu.StoreLinear(true);
        Gpu.SetClip(null);
        Gpu.Set(pass.State);
        return true;
    }
}
