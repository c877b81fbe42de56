using System.Globalization;

namespace Engine;

/// <summary>What a shader's text says: GLSL in pieces, and the lines with @ between them.</summary>
sealed class ShaderFile
{
    /// <summary>A piece of GLSL and its first line, so that a compiler's complaint leads there.</summary>
    internal readonly record struct Piece(string Text, int Line);

    /// <summary>A default is numbers or the name of a plain texture.</summary>
    internal readonly record struct Property(string Name, Vector4 Value, string? Texture);

    internal sealed class Pass(string name)
    {
        internal string Name { get; } = name;
        internal Blend Blend { get; set; }
        internal Cull? Cull { get; set; }
        internal DepthUse? Depth { get; set; }
        internal StencilUse Stencil { get; set; }

        /// <summary>Without a vertex part it covers the target.</summary>
        internal bool Covers => Vertex.Count == 0;

        /// <summary>
        /// Worked out anew at each read, because Covers is settled only once the whole text is
        /// read. Without settings, a pass with a vertex part gets Cull.Back and DepthUse.Write, one
        /// without it Cull.Off and DepthUse.Off.
        /// </summary>
        internal DrawState State => new(Blend, Cull ?? (Covers ? Engine.Cull.Off : Engine.Cull.Back), Depth ?? (Covers ? DepthUse.Off : DepthUse.Write), Stencil);
        internal int Queue { get; set; } = 2000;
        internal List<Piece> Both { get; } = [];
        internal List<Piece> Vertex { get; } = [];
        internal List<Piece> Fragment { get; } = [];
    }

    internal string Path { get; }
    internal List<Property> Properties { get; } = [];
    /// <summary>
    /// The position is the bit: Shader.KeywordsOf sets bit i for Keywords[i], and
    /// ShaderPass.Program turns it back into the name, so the order must not change after reading.
    /// </summary>
    internal List<string> Keywords { get; } = [];
    internal List<Pass> Passes { get; } = [];

    readonly Faults _faults;
    readonly IAssetSource? _assets;
    readonly List<Piece> _common = [];
    readonly List<string> _piece = [];
    List<Piece> _into;
    int _line, _pieceLine = 1;

    internal ShaderFile(string path, string text, Faults faults, IAssetSource? assets = null)
    {
        (Path, _faults, _assets, _into) = (path, faults, assets, _common);
        Read(text);
        if (Passes.Count == 0) Fault("There is no @pass");
    }

    void Read(string text)
    {
        (_line, _pieceLine) = (0, 1);
        foreach (string line in text.Split('\n'))
        {
            _line++;
            if (line.StartsWith('@')) ReadCommand(line.TrimEnd());
            else _piece.Add(line);
        }
        EndPiece();
    }

    /// <summary>Lines of the other text count from its own beginning.</summary>
    void Include(string name)
    {
        if (_assets?.Find(name, typeof(TextAsset), new TextPlace(Path, _line)) is not TextAsset other) return;

        int line = _line;
        Read(other.Text);
        (_line, _pieceLine) = (line, line + 1);
    }

    void Fault(string text) => _faults.Add(new TextPlace(Path, _line), text);

    void EndPiece()
    {
        if (_piece.Exists(l => !string.IsNullOrWhiteSpace(l))) _into.Add(new Piece(string.Join('\n', _piece), _pieceLine));
        _piece.Clear();
        _pieceLine = _line + 1;
    }

    void ReadCommand(string line)
    {
        // Has to come before the switch, which may change _into: the lines so far belong to the
        // old list.
        EndPiece();
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "@property": ReadProperty(words); break;
            case "@keywords": Keywords.AddRange(words[1..]); break;
            case "@include" when words.Length == 2: Include(words[1]); break;
            case "@pass": ReadPass(words); break;
            case "@vertex" when Passes.Count > 0: _into = Passes[^1].Vertex; break;
            case "@fragment" when Passes.Count > 0: _into = Passes[^1].Fragment; break;
            default: Fault($"{words[0]} is unknown here"); break;
        }
        // Bits from 29 up are taken by ShaderPass.MaskShape and its neighbours, so a 30th keyword
        // would share one with them.
        if (Keywords.Count > ShaderPass.MostKeywords) Fault($"There are more than {ShaderPass.MostKeywords} keywords");
    }

    void ReadProperty(string[] words)
    {
        if (words.Length is < 2 or > 3) { Fault("A property has a name and perhaps a default"); return; }

        string value = words.Length == 3 ? words[2] : "0";
        if (PlainTextures.Has(value)) { Properties.Add(new Property(words[1], default, value)); return; }

        if (TryReadNumbers(value, out Vector4 numbers)) Properties.Add(new Property(words[1], numbers, null));
        else Fault($"{value} is neither numbers nor a texture");
    }

    /// <summary>One to four, with commas between.</summary>
    internal static bool TryReadNumbers(string text, out Vector4 numbers)
    {
        Span<float> read = stackalloc float[4];
        int count = 0;
        bool fits = true;
        // For 1,2,3,4,5 the fifth part finds count at 4, so && skips a write past the span and
        // fits stays false from then on. An empty part, as in 1,,2, fails to parse.
        foreach (Range part in text.AsSpan().Split(','))
            fits &= count < 4 && float.TryParse(text.AsSpan(part), CultureInfo.InvariantCulture, out read[count++]);
        numbers = new Vector4(read[0], read[1], read[2], read[3]);
        return fits;
    }

    void ReadPass(string[] words)
    {
        var pass = new Pass(words.Length > 1 ? words[1] : "");
        if (pass.Name == "" || pass.Name.Contains('=')) Fault("A pass needs a name");
        pass.Both.AddRange(_common);
        Passes.Add(pass);
        _into = pass.Both;
        foreach (string word in words.Skip(2))
        {
            string[] setting = word.Split('=');
            if (setting.Length != 2 || !Set(pass, setting[0], setting[1])) Fault($"{word} is no setting of a pass");
        }
    }

    static bool Set(Pass pass, string name, string value)
    {
        switch (name)
        {
            // NumberStyles.None takes digits only, so queue=-5 fails the guard, ends in the
            // default and is reported by ReadPass.
            case "queue" when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out int queue):
                pass.Queue = queue;
                return true;
            case "cull" when Enum.TryParse(value, ignoreCase: true, out Cull cull):
                pass.Cull = cull;
                return true;
            case "blend" when Enum.TryParse(value, ignoreCase: true, out Blend blend):
                pass.Blend = blend;
                return true;
            case "depth" when Enum.TryParse(value, ignoreCase: true, out DepthUse depth):
                pass.Depth = depth;
                return true;
            case "stencil" when value == "once":
                pass.Stencil = StencilUse.Once;
                return true;
            default:
                return false;
        }
    }
}
