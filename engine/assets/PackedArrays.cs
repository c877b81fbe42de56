/*
 * Each array is stored as a 32-bit count followed by its elements' raw memory, so a reader must
 * ask for the same types in the same order as they were written.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Arrays of plain values in a file, each behind its length, so that reading one is a single copy.</summary>
static class PackedArrays
{
    internal static byte[] Write(Action<BinaryWriter> write)
    {
        var bytes = new MemoryStream();
        using (var file = new BinaryWriter(bytes)) write(file);
        return bytes.ToArray();
    }

    internal static void WriteArray<T>(this BinaryWriter file, T[] values) where T : unmanaged
    {
        file.Write(values.Length);
        file.Write(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    internal static T[] ReadArray<T>(this BinaryReader file) where T : unmanaged
    {
        long count = file.ReadUInt32(), left = file.BaseStream.Length - file.BaseStream.Position;
        // Checked before the array is allocated, and in long arithmetic, so that a damaged count
        // such as 4294967295 throws here instead of overflowing or claiming gigabytes.
        if (count * Unsafe.SizeOf<T>() > left) throw new InvalidDataException($"{left} bytes are too few for {count} of {typeof(T).Name}");

        var values = new T[count];
        file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }
}
