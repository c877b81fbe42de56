using System.Text;

namespace Engine;

public sealed class TextAsset : EngineObject
{
    string? _text;

    internal TextAsset(byte[] bytes) => Bytes = bytes;

    public byte[] Bytes { get; }

    public string Text => _text ??= Decode(Bytes);

    /// <summary>UTF-8, whose mark at the beginning is no part of the text.</summary>
    internal static string Decode(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
}
