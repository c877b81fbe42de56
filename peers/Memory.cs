using System.Text.Encodings.Web;
using System.Text.Json;

namespace Peers;

/// <summary>All that the servers remember over a restart, in one file, and the one lock under which it changes.</summary>
public sealed class Memory
{
    static readonly JsonSerializerOptions Form = new() { WriteIndented = true, IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string? _file;

    // Each part is a JsonElement until its owner has asked for it.
    readonly Dictionary<string, object> _parts;
    byte[] _written;

    /// <param name="file">Without one, all is forgotten at the end.</param>
    /// <exception cref="JsonException">The file is damaged. It stays as it is.</exception>
    public Memory(string? file)
    {
        _file = file;
        _written = File.Exists(file) ? File.ReadAllBytes(file) : "{}"u8.ToArray();
        _parts = JsonSerializer.Deserialize<Dictionary<string, object>>(_written, Form) ?? [];
    }

    internal Lock Gate { get; } = new();

    /// <summary>The part of this name, the same object each time. Its public fields, and properties that can be set, are kept.</summary>
    public T Of<T>(string name) where T : class, new()
    {
        lock (Gate)
        {
            object? part = _parts.GetValueOrDefault(name);
            var typed = (T)(part is JsonElement stored ? stored.Deserialize<T>(Form)! : part ?? new T());
            _parts[name] = typed;
            return typed;
        }
    }

    /// <summary>Runs under the lock, and writes the file if something has changed.</summary>
    public T Change<T>(Func<T> work)
    {
        lock (Gate)
        {
            T result = work();
            Save();
            return result;
        }
    }

    public void Change(Action work) => Change(() =>
    {
        work();
        return true;
    });

    void Save()
    {
        if (_file == null || _ended) return;

        byte[] now = JsonSerializer.SerializeToUtf8Bytes(_parts, Form);
        if (now.AsSpan().SequenceEqual(_written)) return;

        WholeFile.Write(_file, now);
        _written = now;
    }

    bool _ended;

    /// <summary>Writes nothing from now on: the file may be the next servers' already while our connections still end.</summary>
    internal void End()
    {
        lock (Gate) _ended = true;
    }
}
