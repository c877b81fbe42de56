namespace Engine;

/// <summary>A text file in GLSL; its passes are compiled when something is first drawn with them.</summary>
public sealed class Shader : EngineObject
{
    internal static Shader? Read(AssetFile file)
    {
        var text = new ShaderFile(file.Path, file.Text, file.Faults, file.Assets);
        return text.Passes.Count > 0 ? new Shader(text) : null;
    }

    internal Shader(ShaderFile file)
    {
        Name = file.Path;
        File = file;
        Passes = file.Passes.ConvertAll(p => new ShaderPass(file, p));
    }

    /// <summary>False where the graphics card can't run it; the log says why.</summary>
    public bool Works => !Window.Draws || Passes.All(static pass => pass.Program(0).Works);

    internal ShaderFile File { get; }
    internal IReadOnlyList<ShaderPass> Passes { get; }

    /// <summary>Null if there is none of that name; no name means the first.</summary>
    internal ShaderPass? FindPass(string? name)
    {
        if (name == null) return Passes[0];

        for (int i = 0; i < Passes.Count; i++)
            if (Passes[i].Name == name) return Passes[i];
        return null;
    }

    /// <summary>A bit for each of the shader's keywords that is on there or globally.</summary>
    internal uint KeywordsOf(ShaderValues values)
    {
        uint keywords = 0;
        for (int i = 0; i < File.Keywords.Count; i++)
            if (values.Has(File.Keywords[i]) || ShaderValues.Global.Has(File.Keywords[i])) keywords |= 1u << i;
        return keywords;
    }

    internal override void Release()
    {
        foreach (var pass in Passes) pass.Free();
    }
}
