namespace Engine;

/// <summary>A pass of a shader: its settings, and a program for each set of keywords that was asked for.</summary>
sealed class ShaderPass(ShaderFile file, ShaderFile.Pass text)
{
    /// <summary>The rest of the 32 bits belongs to how a canvas is drawn.</summary>
    internal const int MostKeywords = 29;

    internal const uint MaskShape = 1u << 29, LinearPicture = 1u << 30, LinearTarget = 1u << 31;

    readonly Dictionary<uint, ShaderProgram> _programs = [];

    internal string Name => text.Name;
    internal DrawState State { get; } = text.State;
    internal int Queue => text.Queue;

    /// <summary>A bit for each of the shader's keywords that is on.</summary>
    internal ShaderProgram Program(uint keywords)
    {
        if (_programs.TryGetValue(keywords, out var program) && program.IsValid) return program;

        var names = new List<string>();
        for (int i = 0; i < file.Keywords.Count; i++)
            if ((keywords >> i & 1) != 0) names.Add(file.Keywords[i]);
        if ((keywords & MaskShape) != 0) names.Add(nameof(MaskShape));
        if ((keywords & LinearPicture) != 0) names.Add(nameof(LinearPicture));
        if ((keywords & LinearTarget) != 0) names.Add(nameof(LinearTarget));
        return _programs[keywords] = new ShaderProgram(file, text, names);
    }

    internal void Free()
    {
        foreach (var program in _programs.Values) program.Dispose();
        _programs.Clear();
    }
}
