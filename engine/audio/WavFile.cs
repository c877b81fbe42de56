/*
 * Decodes a wav file into interleaved 16-bit samples. The outer Read walks the chunks, remembers
 * the format and hands it with the first data chunk after it to the inner Read, which checks and
 * converts. Whatever cannot be read ends in InvalidDataException.
 */
using System.Buffers.Binary;

namespace Engine;

static class WavFile
{
    const int Pcm = 1, Float = 3, Extensible = 0xFFFE;

    internal static (short[] Samples, int Channels, int Rate) Read(ReadOnlySpan<byte> file)
    {
        // The length test comes first because slicing at 8 would throw on a shorter file.
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8)) throw new InvalidDataException("No wav or ogg file");

        ReadOnlySpan<byte> format = default;
        for (ReadOnlySpan<byte> rest = file[12..]; rest.Length >= 8;)
        {
            // A recorder that was cut off leaves a data length beyond the file's end.
            int length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), rest.Length - 8);
            ReadOnlySpan<byte> chunk = rest.Slice(8, length);
            // 16 bytes are the least that the inner Read needs, as it takes the bit count from
            // bytes 14 and 15.
            if (rest.StartsWith("fmt "u8) && length >= 16) format = chunk;
            if (rest.StartsWith("data"u8) && !format.IsEmpty) return Read(format, chunk);

            // A chunk of 5 bytes takes 8 + 5 + 1 = 14. The limit covers a last chunk whose padding
            // byte is missing.
            rest = rest[Math.Min(8 + length + (length & 1), rest.Length)..];    // chunks start at even places
        }
        throw new InvalidDataException("The wav file holds no samples");
    }

    static (short[], int, int) Read(ReadOnlySpan<byte> format, ReadOnlySpan<byte> data)
    {
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        int rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        int bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        // An extensible format keeps its real kind at byte 24.
        if (kind == Extensible && format.Length >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        // Must precede the arithmetic below, which divides by the channels.
        if (channels == 0 || rate <= 0 || (kind, bits) is not ((Pcm, 8 or 16 or 24 or 32) or (Float, 32)))
            throw new InvalidDataException($"Wav files of kind {kind} with {channels} x {bits} bits at {rate} Hz are not read");

        int size = bits / 8;
        // Rounds down to whole frames: 10 bytes of 16-bit stereo are 5 samples, of which 4 are
        // kept.
        short[] samples = new short[data.Length / size / channels * channels];
        for (int i = 0; i < samples.Length; i++)
        {
            ReadOnlySpan<byte> sample = data.Slice(i * size, size);
            // 8-bit values are centred on 128, so 0 becomes -32768 and 255 becomes 32512. Wider
            // integers keep their top two bytes; 24 bits lose the lowest one.
            samples[i] = kind == Float ? (short)(Math.Clamp(BinaryPrimitives.ReadSingleLittleEndian(sample), -1, 1) * short.MaxValue)
                : bits == 8 ? (short)((sample[0] - 128) << 8)    // the only one without a sign
                : BinaryPrimitives.ReadInt16LittleEndian(sample[(size - 2)..]);
        }
        return (samples, channels, rate);
    }
}
