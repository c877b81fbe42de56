/*
 * Declares the types through which code handles materials: a Material ties a Shader to its
 * ShaderValues and a queue, and a RenderTexture is a Texture that is made from a TargetFormat or
 * borrowed for one. The method and constructor bodies throw NotImplementedException, and the
 * initialised properties hold their type's default.
 */
namespace Engine;

public sealed class Shader : EngineObject { }

public class ShaderValues
{
    public void Set(string name, float value) => throw new NotImplementedException();
    public void Set(string name, Vector4 value) => throw new NotImplementedException();
    public void Set(string name, Color value) => throw new NotImplementedException();
    public void Set(string name, Matrix value) => throw new NotImplementedException();
    /// <summary>
    /// A bare null fits both this overload and the one for float[], so the compiler refuses it;
    /// give it a type, as in (Texture?)null.
    /// </summary>
    public void Set(string name, Texture? value) => throw new NotImplementedException();
    public void Set(string name, float[] values) => throw new NotImplementedException();
    public float GetFloat(string name) => throw new NotImplementedException();
    public Vector4 GetVector(string name) => throw new NotImplementedException();
    public Texture? GetTexture(string name) => throw new NotImplementedException();
    public void SetKeyword(string name, bool on) => throw new NotImplementedException();
    public void ClearKeywords() => throw new NotImplementedException();
    /// <summary>
    /// One set of values for the whole program, beside the set that each Material has. The default!
    /// only quiets the nullable check; the value is null.
    /// </summary>
    public static ShaderValues Global { get; } = default!;
}

public sealed class Material : EngineObject
{
    public Material(Shader shader) => throw new NotImplementedException();
    public Shader Shader { get; set; } = default!;
    public int Queue { get; set; } = default!;
    public ShaderValues Values { get; } = default!;
    public bool Has(string name) => throw new NotImplementedException();
}

public sealed class RenderTexture : Texture
{
    public RenderTexture(TargetFormat format) => throw new NotImplementedException();
    /// <summary>
    /// Borrow and GiveBack are a pair: who borrows has to give back.
    /// </summary>
    public static RenderTexture Borrow(TargetFormat format) => throw new NotImplementedException();
    public void GiveBack() => throw new NotImplementedException();
}
