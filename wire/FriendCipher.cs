using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Wire;

/// <summary>
/// The friends' connection carries <see cref="Frame"/>s whose body is a command (2 bytes) and its fields; a text stands behind its
/// length (2 bytes). After the handshake each body is sealed with AES-GCM. The nonce is its direction and its number in that direction.
/// </summary>
/// <param name="key">The text that the answer to the handshake carried.</param>
public sealed class FriendCipher(string key, bool isServer)
{
    public const int LargestFrame = 1 << 19;
    const int TagLength = 16, NonceLength = 12;

    readonly byte[] _key = SHA256.HashData(Encoding.UTF8.GetBytes(key));
    long _sealed, _opened;

    public byte[] Seal(ReadOnlySpan<byte> body)
    {
        byte[] closed = new byte[body.Length + TagLength];
        using var aes = new AesGcm(_key, TagLength);
        aes.Encrypt(Nonce(isServer, _sealed++), body, closed.AsSpan(..^TagLength), closed.AsSpan(^TagLength..));
        return closed;
    }

    /// <returns>Null if it is not the next body that the other side has sealed.</returns>
    public byte[]? Open(ReadOnlySpan<byte> closed)
    {
        if (closed.Length < TagLength) return null;

        byte[] body = new byte[closed.Length - TagLength];
        using var aes = new AesGcm(_key, TagLength);
        try
        {
            aes.Decrypt(Nonce(!isServer, _opened), closed[..^TagLength], closed[^TagLength..], body);
        }
        catch (AuthenticationTagMismatchException)
        {
            return null;
        }
        _opened++;
        return body;
    }

    static byte[] Nonce(bool fromServer, long number)
    {
        byte[] nonce = new byte[NonceLength];
        BinaryPrimitives.WriteInt64LittleEndian(nonce, number);
        nonce[^1] = fromServer ? (byte)1 : (byte)0;
        return nonce;
    }
}
