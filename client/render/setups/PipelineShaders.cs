using Engine;

/// <summary>The shaders of the passes, which are packaged with the client.</summary>
static class PipelineShaders
{
    /// <summary>None where the shader is missing; what needs it is left out then.</summary>
    internal static Material? MaterialOf(string path)
    {
        Shader? shader = Bundle.BuiltIn.Load<Shader>(path);
        if (shader != null) return new Material(shader);

        EngineLog.LogErrorFormat("Unable to load shader '{0}' ", path);
        return null;
    }
}
