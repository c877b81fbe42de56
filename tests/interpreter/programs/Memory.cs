/*
 * Exercises code that works on storage directly: spans, inline arrays, refs, pointers, pinned
 * arrays and explicit layouts. Most methods write through one view of some memory and read it back
 * through another, so the returned text shows whether both reach the same bytes or a copy. Vector
 * is the common sample struct: Move changes X, and Length is X + Y. Results that spell out the
 * bytes of an int assume a little-endian machine.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Programs;

public static class Memory
{
    public static string Spans()
    {
        Span<int> row = stackalloc int[4];
        for (int i = 0; i < 4; i++) row[i] = i * i;
        int sum = 0;
        // Adds the old value, then increments the element in place: the sum is 0 + 1 + 4 + 9 = 14,
        // and row[3] ends as 10.
        foreach (ref int item in row) sum += item++;
        ReadOnlySpan<byte> bytes = "hé"u8;
        int[] numbers = [1, 2, 3, 4, 5, 6];
        // Reverses only indexes 2 and 3 of the array behind the span, giving 124356.
        numbers.AsSpan(2..4).Reverse();
        return $"{sum} {row[3]} {bytes.Length} {string.Join("", numbers)} {"abc".AsSpan(1).ToString()} {row[1..].IndexOf(5)}";
    }

    public static string Constants()
    {
        ReadOnlySpan<int> primes = [2, 3, 5, 7, 11];
        ReadOnlySpan<char> letters = ['a', 'z'];
        int[] table = { 3, 1, 4, 1, 5, 9, 2, 6 };
        double[,] grid = { { 1.5, 2 }, { 3, 4.5 } };
        return $"{primes[^1]} {letters[1]} {table.Sum()} {grid[1, 1] + grid[0, 0]} {grid.Length}";
    }

    [InlineArray(5)]
    struct Five { int _first; }

    [InlineArray(3)]
    struct Names<T> { T _first; }

    public static string InlineArrays()
    {
        var five = new Five();
        for (int i = 0; i < 5; i++) five[i] = i + 1;
        // The span views five itself, so writing 30 through it turns the sum into 1 + 2 + 30 + 4 +
        // 5 = 42.
        Span<int> span = five;
        span[2] = 30;
        var names = new Names<string>();
        names[1] = "mid";
        int sum = 0;
        foreach (int n in five) sum += n;
        return $"{sum} {five[^1]} {names[1]} {names[0] == null} {span[1..3].Length}";
    }

    ref struct Cursor(ReadOnlySpan<char> text)
    {
        readonly ReadOnlySpan<char> _text = text;
        public int At;
        /// <summary>
        /// Skips blanks, then returns the run up to the next blank as a slice of the text. At moves
        /// past the word, so repeated calls walk the text; at the end the slice is empty.
        /// </summary>
        public ReadOnlySpan<char> Word()
        {
            while (At < _text.Length && _text[At] == ' ') At++;
            int start = At;
            while (At < _text.Length && _text[At] != ' ') At++;
            return _text[start..At];
        }
    }

    public static string RefStructs()
    {
        var cursor = new Cursor("  move  12 left");
        string first = cursor.Word().ToString();
        int steps = int.Parse(cursor.Word());
        // The holes are evaluated left to right, so At is read after the last word and equals the
        // text length, 15.
        return $"{first}{steps}{cursor.Word()}{cursor.At}";
    }

    ref struct Slot(ref int target) { public ref int Target = ref target; }
    /// <summary>
    /// "+=" writes through the ref and makes n 9. "= ref" then points the field at another array,
    /// so the 100 lands there and n stays 9.
    /// </summary>
    public static int RefFields() { int n = 4; var slot = new Slot(ref n); slot.Target += 5; slot.Target = ref (new int[1])[0]; slot.Target = 100; return n; }

    static ref int Pick(int[] from, int at) => ref from[at];
    /// <summary>
    /// Returns a reference to one of the arguments, not a copy; on equal X it picks b.
    /// </summary>
    static ref readonly Vector First(in Vector a, in Vector b) => ref a.X < b.X ? ref a : ref b;
    struct Vector { public int X, Y; public void Move(int by) => X += by; public readonly int Length => X + Y; }
    static void Change(ref Vector v, in int by, out int old) { old = v.X; v.Move(by); }

    public static string References()
    {
        int[] row = [1, 2, 3];
        Pick(row, 1) = 50;
        ref int last = ref row[2];
        last++;
        // Moves the ref to another element, whereas the plain assignment below writes through it.
        // The row ends as 7,50,4.
        last = ref row[0];
        last = 7;
        var vectors = new Vector[2];
        vectors[1].Move(4);
        ref Vector v = ref vectors[1];
        v.Y = 2;
        Change(ref v, 10, out int old);
        return $"{string.Join(',', row)} {vectors[1].Length} {old} {First(vectors[0], vectors[1]).X}";
    }

    static readonly Vector Fixed = new() { X = 1 };
    /// <summary>
    /// Move on a readonly field works on a temporary copy, so Fixed.X stays 1. Boxing and unboxing
    /// copy as well, so only copy reaches 2.
    /// </summary>
    public static string DefensiveCopies() { Fixed.Move(5); object boxed = (object)Fixed; var copy = (Vector)boxed; copy.Move(1); return $"{Fixed.X} {((Vector)boxed).X} {copy.X}"; }

    struct Packet { public unsafe fixed byte Data[8]; public short Tail; }

    public static unsafe string Pointers()
    {
        int* four = stackalloc int[] { 1, 2, 3, 4 };
        int sum = 0;
        for (int* p = four; p < four + 4; p++) sum = sum * 10 + *p;
        byte[] bytes = new byte[6];
        // Writes four bytes starting at index 1, lowest byte first, giving 000403020100. The array
        // needs at least five bytes for this.
        fixed (byte* p = bytes) { *(int*)(p + 1) = 0x01020304; }
        fixed (char* c = "pin") sum += c[1];
        // Eight bytes of Data and a two-byte Tail make a size of 10.
        Packet packet = default;
        packet.Data[3] = 9;
        packet.Tail = 2;
        delegate*<int, int, int> max = &Math.Max;
        delegate*<int, int> twice = &Twice;
        return $"{sum} {Convert.ToHexString(bytes)} {packet.Data[3]} {sizeof(Packet)} {max(3, 8)} {twice(21)}";
    }

    static int Twice(int n) => n * 2;

    /// <summary>Memory that collections move about while a pointer into it is held.</summary>
    public static unsafe string PinnedArrays()
    {
        int wrong = 0;
        for (int round = 0; round < 20; round++)
        {
            byte[] garbage = new byte[500];
            byte[] data = new byte[1000];
            // Drops the 500-byte array allocated before data, leaving free space that a compacting
            // collection could slide data into if it were not pinned.
            garbage = new byte[1];
            fixed (byte* p = data)
            {
                nint before = (nint)p;
                GC.Collect(0);
                p[999] = (byte)round;
                // Two checks feed wrong: the address must be the same after the collection, and
                // the byte written through p must show up in the array. The expected result is "0
                // moved".
                fixed (byte* again = data) if ((nint)again != before) wrong++;
            }
            if (data[999] != round) wrong++;
        }
        return $"{wrong} moved";
    }

    /// <summary>
    /// Fields at equal offsets share bytes. With Whole 0x11223344, Low reads 44 and High, at offset
    /// 3, reads 11; Bits shows the raw form of Real, 3f800000 for 1.
    /// </summary>
    [StructLayout(LayoutKind.Explicit)]
    struct Union { [FieldOffset(0)] public int Whole; [FieldOffset(0)] public byte Low; [FieldOffset(3)] public byte High; [FieldOffset(4)] public float Real; [FieldOffset(4)] public int Bits; }

    /// <summary>
    /// Pack = 1 removes the padding after A, so the size is 1 + 4 + 2 = 7 and the bytes read
    /// 01020000000300.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    struct Packed { public byte A; public int B; public short C; }

    [StructLayout(LayoutKind.Sequential, Size = 32)]
    struct Padded { public int A; }

    public static unsafe string Layouts()
    {
        var union = new Union { Whole = 0x11223344, Real = 1f };
        Span<Packed> packed = [new() { A = 1, B = 2, C = 3 }];
        return $"{union.Low:x} {union.High:x} {union.Bits:x} {sizeof(Union)} {sizeof(Packed)} {sizeof(Padded)} {Convert.ToHexString(MemoryMarshal.AsBytes(packed))} {Marshal.SizeOf<Packed>()} {Unsafe.SizeOf<Vector>()}";
    }

    public static string Reinterpreted()
    {
        // Two ints fill one Vector, so four ints become two vectors over the same array, the
        // second with Length 3 + 4 = 7.
        Span<Vector> vectors = MemoryMarshal.Cast<int, Vector>(new[] { 1, 2, 3, 4 }.AsSpan());
        Vector read = MemoryMarshal.Read<Vector>([1, 0, 0, 0, 2, 0, 0, 0]);
        return $"{vectors.Length} {vectors[1].Length} {read.Length} {Unsafe.As<int, float>(ref vectors[0].X) > 0}";
    }

    static int Total(params ReadOnlySpan<int> numbers) { int sum = 0; foreach (int n in numbers) sum += n; return sum; }
    static int Count<T>(scoped ReadOnlySpan<T> items, T wanted) where T : IEquatable<T> => items.Count(wanted);
    public static string SpanParameters() => $"{Total()} {Total(1, 2, 3)} {Count("banana", 'a')} {Count<int>([1, 1], 1)}";

    /// <summary>
    /// Rent may hand out more than was asked for, so the memory is cut to exactly 4 before filling;
    /// otherwise the sum could exceed 12.
    /// </summary>
    public static int Buffers() { using var owner = System.Buffers.MemoryPool<int>.Shared.Rent(4); Memory<int> memory = owner.Memory[..4]; memory.Span.Fill(3); return memory.ToArray().Sum(); }

    interface ILabel { string Label { get; } }
    ref struct Tag(Span<char> text) : ILabel { readonly Span<char> _text = text; public readonly string Label => _text.ToString(); }
    /// <summary>
    /// A ref struct cannot be boxed to ILabel, so the call goes through a type parameter that
    /// allows ref structs.
    /// </summary>
    static string Read<T>(T labelled) where T : ILabel, allows ref struct => labelled.Label;
    public static string RefStructInterfaces() { Span<char> text = ['o', 'k']; return Read(new Tag(text)); }
}
