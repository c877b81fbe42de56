/*
 * Exercises number, character, enum and nullable operations and returns the outcomes as one text
 * or number, so that two ways of running the code can be compared. The methods are independent of
 * one another and take no input. Values mostly sit in local variables, so the operations are
 * carried out at run time instead of being folded into constants.
 */
using System.Globalization;
using System.Numerics;

namespace Programs;

public static class Arithmetic
{
    /// <summary>
    /// Gives the result as text, or the first four letters of the exception's type, so an
    /// OverflowException shows as "Over".
    /// </summary>
    static string Try(Func<object> act) { try { return Convert.ToString(act(), CultureInfo.InvariantCulture)!; } catch (Exception e) { return e.GetType().Name[..4]; } }

    public static string Checked()
    {
        int big = int.MaxValue; uint u = 3; long l = long.MinValue; double d = 1e30; byte b = 255;
        // The divisor comes to -1, and long.MinValue / -1 throws although division isn't checked.
        // Only the last two entries succeed, with 3 and 15.
        return string.Join(' ', Try(() => checked(big + 1)), Try(() => checked(u - 4)), Try(() => checked((int)l)), Try(() => checked((long)d)), Try(() => checked((byte)big)), Try(() => checked(b++)),
            Try(() => checked(big * 2)), Try(() => checked((uint)-big)), Try(() => checked(-l)), Try(() => l / (big - int.MaxValue - 1)), Try(() => checked((ushort)u)), Try(() => checked((nint)5 * 3)));
    }

    public static string Wrapping()
    {
        unchecked
        {
            int big = int.MaxValue; long l = 0x1_2345_6789L; double d = -1.9;
            return $"{big + 1} {(byte)big} {(short)l} {(uint)-1} {(int)d} {(sbyte)200} {(ulong)-1L} {(char)65} {-7 % 3} {-7 / 2} {7u - 8u} {(byte)(0 - 1)}";
        }
    }

    public static string Shifts()
    {
        int n = -7; long l = 1; uint u = 0x80000000;
        // Shift counts are masked to the width of the left operand: 1 << 33 shifts by 1 and gives
        // 2, and so does l << 65.
        return $"{n >> 1} {n >>> 28} {l << 40} {1 << 33} {u >> 31} {(n & 0xF0) | 3} {n ^ 5} {~n} {(byte)1 << 9} {l << 65}";
    }

    public static string Reals()
    {
        double zero = 0; float f = 0.1f;
        return string.Create(CultureInfo.InvariantCulture, $"{1 / zero} {-1 / zero} {double.IsNaN(zero / zero)} {zero / zero == zero / zero} {f + f + f} {0.1 + 0.2} {(float)0.1 == 0.1} {5.5 % 2} {Math.Round(2.5)} {(int)2.99f} {1e300 * 1e10} {zero == -zero} {!(double.NaN < 1)}");
    }

    public static string Wide()
    {
        Int128 big = Int128.MaxValue; nint n = 5; var half = (Half)1.5;
        return string.Create(CultureInfo.InvariantCulture, $"{big / 7} {BigInteger.Pow(3, 80)} {n * 2 - 1} {half + (Half)1} {1.10m * 3} {decimal.MaxValue} {new Complex(1, 2) * Complex.ImaginaryOne} {UInt128.One << 100} {10m / 4 == 2.5m}");
    }

    public static string Characters() { char c = 'a'; c++; c += (char)2; int sum = 'a' + 'b'; return $"{c} {sum} {(char)(c - 32)} {c > 'b'} {"0123"[2] - '0'}"; }

    public static string Comparisons()
    {
        uint u = uint.MaxValue; int i = -1; ulong ul = ulong.MaxValue; double nan = double.NaN;
        // An int and a uint are both widened to long before comparing, so -1 < 4294967295 is true
        // and u == i is false.
        return $"{u > 1} {i < u} {u == i} {ul > 5} {nan > 1} {nan <= 1} {nan != nan} {(u > 5 ? 1 : 2)} {i <= -1 && !(i > -1)}";
    }

    /// <summary>
    /// Relies on the product wrapping modulo 2^32, so it needs an unchecked context.
    /// </summary>
    public static uint Hash() { uint h = 2166136261; foreach (char c in "the quick brown fox") { h ^= c; h *= 16777619; h = BitOperations.RotateLeft(h, 5); } return h; }

    public static string Nullables()
    {
        int? a = 3, none = null; bool? maybe = null;
        return $"{a + 1} {a + none == null} {none ?? 9} {a > none} {none == null} {maybe | true} {maybe & false} {a.GetValueOrDefault() + none.GetValueOrDefault()} {(object)a is int} {a?.CompareTo(2)} {(long?)a}";
    }

    enum Small : byte { A = 1, B = 2, C = 254 }
    [Flags] enum Bits : long { None = 0, Low = 1, High = 1L << 40, All = Low | High }

    public static string Enums()
    {
        // The underlying byte goes from 254 to 255 and then wraps to 1, so s ends as A.
        Small s = Small.C; s++; s += 2;
        Bits bits = Bits.Low | Bits.High;
        return $"{s} {(int)s} {bits} {bits & ~Bits.Low} {bits.HasFlag(Bits.High)} {Enum.Parse<Small>("B")} {Enum.IsDefined((Small)9)} {Small.B - Small.A} {(Bits)2} {Small.A < Small.B} {Enum.GetUnderlyingType(typeof(Bits)).Name} {Enum.TryParse("low", true, out Bits parsed)} {parsed:D} {Small.A:X}";
    }

    public static long Mixed()
    {
        long sum = 0;
        for (int i = 1; i < 2000; i++)
        {
            // The remainder is taken after the multiplication, in long.
            sum += i * 31L % 7;
            if ((i & 3) == 0) sum ^= (long)i << (i % 40);
            else if (i % 5 == 0) sum -= (long)Math.Sqrt(i) * (sbyte)i;
            else sum += (ushort)(i * i) >> 2;
        }
        return sum;
    }
}
