namespace Engine;

/// <summary>What one name stands for in a shader.</summary>
sealed class ShaderValue
{
    internal Vector4 Vector;
    internal Matrix Matrix;
    internal float[]? Floats;
    internal Texture? Texture;
    internal GpuTexture? Target;        // a camera's temporary target
    internal string? Plain;             // the texture in place of a missing one

    internal ShaderValue Clone() => new()
    {
        Vector = Vector,
        Matrix = Matrix,
        Floats = (float[]?)Floats?.Clone(),
        Texture = Texture,
        Plain = Plain,
    };
}

/// <summary>Values and keywords of one material, or of all that has none of its own.</summary>
public class ShaderValues
{
    readonly Dictionary<string, ShaderValue> _values = [];
    readonly HashSet<string> _keywords = [];

    public static ShaderValues Global { get; } = new();

    /// <summary>Change with each value, or with each keyword.</summary>
    internal int Version { get; private set; }
    internal int KeywordVersion { get; private set; }

    public void Set(string name, float value) => Change(name).Vector = new Vector4(value, 0, 0, 0);
    public void Set(string name, Vector4 value) => Change(name).Vector = value;

    /// <summary>Shaders compute in linear light, so the colour becomes linear here, and <see cref="GetVector"/> gives it so.</summary>
    public void Set(string name, Color value) => Change(name).Vector = ColorSpace.ToLinear(value);

    public void Set(string name, Matrix value) => Change(name).Matrix = value;

    public void Set(string name, Texture? value)
    {
        var changed = Change(name);
        (changed.Texture, changed.Target) = (value, null);
    }

    public void Set(string name, float[] values)
    {
        var changed = Change(name);
        if (changed.Floats?.Length != values.Length) changed.Floats = new float[values.Length];
        values.CopyTo(changed.Floats, 0);
    }

    internal void Set(string name, GpuTexture? target) => Change(name).Target = target;

    ShaderValue Change(string name)
    {
        Version++;
        if (!_values.TryGetValue(name, out var value)) _values[name] = value = new ShaderValue();
        return value;
    }

    public float GetFloat(string name) => GetVector(name).x;
    public Vector4 GetVector(string name) => Find(name)?.Vector ?? default;
    public Texture? GetTexture(string name) => Find(name)?.Texture;

    internal ShaderValue? Find(string name) => _values.GetValueOrDefault(name);

    public void SetKeyword(string name, bool on)
    {
        if (on ? _keywords.Add(name) : _keywords.Remove(name)) KeywordVersion++;
    }

    public void ClearKeywords()
    {
        if (_keywords.Count == 0) return;

        _keywords.Clear();
        KeywordVersion++;
    }

    public bool Has(string keyword) => _keywords.Contains(keyword);

    /// <summary>Takes the defaults of a shader where there is no value yet.</summary>
    internal void Complete(ShaderFile shader)
    {
        foreach (var property in shader.Properties)
        {
            if (_values.TryGetValue(property.Name, out var known)) known.Plain = property.Texture;
            else _values[property.Name] = new ShaderValue { Vector = property.Value, Plain = property.Texture };
        }
        Version++;
    }

    internal void CopyTo(ShaderValues other)
    {
        foreach (var (name, value) in _values) other._values[name] = value.Clone();
        other._keywords.UnionWith(_keywords);
        other.Version++;
        other.KeywordVersion++;
    }
}
