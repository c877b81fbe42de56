/*
 * Computes a CRC-32 byte by byte through a table of 256 entries, which the static constructor
 * fills before anything here is used.
 */
using System.Text;

namespace GameTool;

/// <summary>The checksum of zip and PNG files.</summary>
public static class CRC32
{
    const ulong Polynomial = 0xEDB88320, AllBits = 0xFFFFFFFF;

    public static readonly ulong[] Crc32Table = new ulong[256];

    static CRC32() => GetCRC32Table();

    public static void GetCRC32Table()
    {
        for (int i = 0; i < Crc32Table.Length; i++)
        {
            ulong entry = (ulong)i;
            for (int bit = 0; bit < 8; bit++) entry = (entry >> 1) ^ ((entry & 1) * Polynomial);
            Crc32Table[i] = entry;
        }
    }

    /// <summary>
    /// Empty data gives 0, since AllBits is then XORed with itself.
    /// </summary>
    public static ulong GetCRC32byte(byte[] data) => data.Aggregate(AllBits, (crc, next) => Crc32Table[(crc ^ next) & 0xFF] ^ (crc >> 8)) ^ AllBits;

    /// <summary>Characters outside ASCII count as "?".</summary>
    public static ulong GetCRC32Str(string sInputString) => GetCRC32byte(Encoding.ASCII.GetBytes(sInputString));

    /// <summary>
    /// No zeros are put in front, so a checksum of 0xAB comes out as "AB".
    /// </summary>
    public static string GetCRC32byteFormate(byte[] data) => $"{GetCRC32byte(data):X}";
}
