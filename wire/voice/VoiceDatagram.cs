using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Wire;

/// <summary>
/// Between a player and the audio relay: channel, speaker and number (4 bytes each), a packet of sound, and a seal of 8 bytes under the
/// key of that player's sign-in, which shows strangers and damage alike. One without sound is a heartbeat; these have their own numbers.
/// </summary>
public readonly record struct VoiceDatagram(int Channel, int User, int Number, byte[] Sound)
{
    const int HeadLength = 12, SealLength = 8;

    public const int Largest = HeadLength + VoiceCodec.LargestPacket + SealLength;

    public bool IsHeartbeat => Sound.Length == 0;

    public byte[] Seal(byte[] key)
    {
        byte[] bytes = new byte[HeadLength + Sound.Length + SealLength];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, Channel);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), User);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(8), Number);
        Sound.CopyTo(bytes, HeadLength);
        SealOf(bytes, key).CopyTo(bytes.AsSpan(^SealLength));
        return bytes;
    }

    /// <summary>What the bytes claim to be; only <see cref="IsSealed"/> tells whether they are.</summary>
    public static VoiceDatagram? Read(ReadOnlySpan<byte> bytes) => bytes.Length is < HeadLength + SealLength or > Largest ? null : new(
        BinaryPrimitives.ReadInt32LittleEndian(bytes), BinaryPrimitives.ReadInt32LittleEndian(bytes[4..]),
        BinaryPrimitives.ReadInt32LittleEndian(bytes[8..]), bytes[HeadLength..^SealLength].ToArray());

    public static bool IsSealed(ReadOnlySpan<byte> bytes, byte[] key) => CryptographicOperations.FixedTimeEquals(SealOf(bytes, key), bytes[^SealLength..]);

    static ReadOnlySpan<byte> SealOf(ReadOnlySpan<byte> bytes, byte[] key) => HMACSHA256.HashData(key, bytes[..^SealLength]).AsSpan(0, SealLength);
}
