/*
 * Measures an embedded zip by walking its records from the front: file entries, then directory
 * entries, then the end record. Each header tells how far to jump to the next, so packed data is
 * never read. The stream must be seekable, and its position is left changed.
 */
using System.Buffers.Binary;

namespace Engine;

/// <summary>Finds the end of a zip file that lies inside a larger one, such as a phone's application package.</summary>
static class ZipLength
{
    const uint FileHeader = 0x04034b50, DirectoryHeader = 0x02014b50, EndHeader = 0x06054b50;

    internal static long Of(Stream file, long start)
    {
        Span<byte> header = stackalloc byte[46];
        long at = start;
        while (true)
        {
            file.Position = at;
            // The end record is only 22 bytes long and may be the last thing in the stream, so a
            // full 46 cannot be demanded.
            if (file.ReadAtLeast(header, 22, throwOnEndOfStream: false) < 22) throw new InvalidDataException($"The zip file at byte {start} breaks off");

            switch (BinaryPrimitives.ReadUInt32LittleEndian(header))
            {
                // Fixed part, packed size, name and extra field: 100 packed bytes under an
                // 8-letter name move on by 30 + 100 + 8 = 138.
                case FileHeader: at += 30 + Number(header, 18, 4) + Number(header, 26, 2) + Number(header, 28, 2); break;
                case DirectoryHeader: at += 46 + Number(header, 28, 2) + Number(header, 30, 2) + Number(header, 32, 2); break;
                // The closing comment, whose length stands at byte 20, belongs to the zip too.
                case EndHeader: return at + 22 + Number(header, 20, 2) - start;
                default: throw new InvalidDataException($"No zip file begins at byte {start}");
            }
        }
    }

    static long Number(ReadOnlySpan<byte> header, int at, int bytes) =>
        bytes == 2 ? BinaryPrimitives.ReadUInt16LittleEndian(header[at..]) : BinaryPrimitives.ReadUInt32LittleEndian(header[at..]);
}
