namespace Engine;

/// <summary>A shader with values for its properties.</summary>
public sealed class Material : EngineObject
{
    Shader _shader = null!;
    int? _queue;
    uint _keywords;
    int _ownKeywords = -1, _globalKeywords = -1;

    public Material(Shader shader)
    {
        Name = shader.Name;
        Shader = shader;
    }

    /// <summary>Another one keeps all values and adds its own defaults.</summary>
    public Shader Shader
    {
        get => _shader;
        set
        {
            _shader = value;
            _ownKeywords = -1;
            Values.Complete(value.File);
        }
    }

    /// <summary>Smaller ones are drawn first; from 2501 on from back to front. Without a value of its own the shader's.</summary>
    public int Queue
    {
        get => _queue ?? _shader.Passes[0].Queue;
        set => _queue = value;
    }

    public ShaderValues Values { get; } = new();

    /// <summary>Asks the properties that the shader lists.</summary>
    public bool Has(string name) => _shader.File.Properties.Exists(p => p.Name == name);

    /// <inheritdoc cref="Shader.KeywordsOf"/>
    internal uint Keywords
    {
        get
        {
            var global = ShaderValues.Global;
            if (_ownKeywords == Values.KeywordVersion && _globalKeywords == global.KeywordVersion) return _keywords;

            (_ownKeywords, _globalKeywords) = (Values.KeywordVersion, global.KeywordVersion);
            return _keywords = _shader.KeywordsOf(Values);
        }
    }

    internal override EngineObject CopyAsset()
    {
        var copy = new Material(_shader) { Name = Name, _queue = _queue };
        Values.CopyTo(copy.Values);
        return copy;
    }
}
