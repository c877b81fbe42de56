using System.Buffers.Binary;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace StandIns;

/// <summary>
/// Compressed or encrypted log files are a row of blocks: "XLOG", one byte (1 compressed, 2 encrypted), the length of
/// the rest in 4 bytes, low bytes first, and the rest. Encrypted, that is a nonce (12), a tag (16) and AES-GCM data.
/// </summary>
public sealed class LogPacking
{
    /// <summary>Any text. Without one nothing can be encrypted.</summary>
    public static string Key { get; set; } = "";

    const int HeadLength = 9, NonceLength = 12, TagLength = 16;

    readonly bool _compress, _encrypt;

    internal LogPacking(bool compress, bool encrypt)
    {
        if (encrypt && Key == "") throw new CryptographicException("The log has to be encrypted, but there is no key for it");

        (_compress, _encrypt) = (compress, encrypt);
    }

    internal bool IsPlain => !_compress && !_encrypt;

    internal byte[] Pack(ReadOnlySpan<byte> text)
    {
        if (IsPlain) return text.ToArray();

        byte[] body = _compress ? Compress(text) : text.ToArray();
        if (_encrypt) body = Encrypt(body);
        byte[] block = new byte[HeadLength + body.Length];
        "XLOG"u8.CopyTo(block);
        block[4] = (byte)((_compress ? 1 : 0) | (_encrypt ? 2 : 0));
        BinaryPrimitives.WriteInt32LittleEndian(block.AsSpan(5), body.Length);
        body.CopyTo(block, HeadLength);
        return block;
    }

    /// <summary>The plain text of a log file. A block that was cut off at its end is left out.</summary>
    /// <exception cref="CryptographicException">The key is not the one it was written with.</exception>
    public static string Read(string path)
    {
        ReadOnlySpan<byte> rest = File.ReadAllBytes(path);
        if (!rest.StartsWith("XLOG"u8)) return Encoding.UTF8.GetString(rest);

        var text = new MemoryStream();
        while (rest.Length >= HeadLength)
        {
            int flags = rest[4], length = BinaryPrimitives.ReadInt32LittleEndian(rest[5..]);
            if (length > rest.Length - HeadLength) break;

            byte[] body = rest.Slice(HeadLength, length).ToArray();
            if ((flags & 2) != 0) body = Decrypt(body);
            if ((flags & 1) != 0) new DeflateStream(new MemoryStream(body), CompressionMode.Decompress).CopyTo(text);
            else text.Write(body);
            rest = rest[(HeadLength + length)..];
        }
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }

    static byte[] Compress(ReadOnlySpan<byte> text)
    {
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal)) deflate.Write(text);
        return packed.ToArray();
    }

    static byte[] Encrypt(byte[] plain)
    {
        byte[] body = new byte[NonceLength + TagLength + plain.Length];
        Span<byte> nonce = body.AsSpan(0, NonceLength), tag = body.AsSpan(NonceLength, TagLength);
        RandomNumberGenerator.Fill(nonce);
        using AesGcm aes = Cipher();
        aes.Encrypt(nonce, plain, body.AsSpan(NonceLength + TagLength), tag);
        return body;
    }

    static byte[] Decrypt(byte[] body)
    {
        byte[] plain = new byte[body.Length - NonceLength - TagLength];
        using AesGcm aes = Cipher();
        aes.Decrypt(body.AsSpan(0, NonceLength), body.AsSpan(NonceLength + TagLength), body.AsSpan(NonceLength, TagLength), plain);
        return plain;
    }

    static AesGcm Cipher() => new(SHA256.HashData(Encoding.UTF8.GetBytes(Key)), TagLength);
}
