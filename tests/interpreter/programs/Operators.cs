/*
 * Exercises user-defined operators and the built-in ones for tuples, ranges, nulls and increments.
 * Fraction is immutable and its operators return new values; Hero is a class whose "*=" changes
 * the object itself. The public methods apply them to small values and return the outcomes as text
 * or a number.
 */
namespace Programs;

public static class Operators
{
    readonly struct Fraction(int top, int bottom)
    {
        readonly int _top = top, _bottom = bottom;
        /// <summary>
        /// Results are not reduced: 1/2 + 1/3 gives 5/6, but 1/2 + 1/2 would give 4/4.
        /// </summary>
        public static Fraction operator +(Fraction a, Fraction b) => new(a._top * b._bottom + b._top * a._bottom, a._bottom * b._bottom);
        public static Fraction operator -(Fraction a) => new(-a._top, a._bottom);
        public static Fraction operator ++(Fraction a) => new(a._top + a._bottom, a._bottom);
        /// <summary>
        /// Cross-multiplies instead of dividing, which orders correctly only while both bottoms
        /// have the same sign.
        /// </summary>
        public static bool operator <(Fraction a, Fraction b) => a._top * b._bottom < b._top * a._bottom;
        public static bool operator >(Fraction a, Fraction b) => b < a;
        public static bool operator true(Fraction a) => a._top != 0;
        public static bool operator false(Fraction a) => a._top == 0;
        /// <summary>
        /// "a &amp;&amp; b" first asks operator false about a and calls this only if the answer is
        /// no. The result then goes to operator true, so f &amp;&amp; third tests third.
        /// </summary>
        public static Fraction operator &(Fraction a, Fraction b) => a._top == 0 ? a : b;
        public static implicit operator Fraction(int n) => new(n, 1);
        public static explicit operator double(Fraction a) => (double)a._top / a._bottom;
        public static explicit operator checked int(Fraction a) => checked(a._top / a._bottom);
        public static explicit operator int(Fraction a) => a._top / a._bottom;
        public static Fraction operator checked *(Fraction a, int n) => new(checked(a._top * n), a._bottom);
        public static Fraction operator *(Fraction a, int n) => new(unchecked(a._top * n), a._bottom);
        public override string ToString() => $"{_top}/{_bottom}";
    }

    public static string OwnNumbers()
    {
        Fraction half = new(1, 2), third = new(1, 3), f = half + third;
        f++;
        f += 2;
        string sign = f && third ? "both" : "not both";
        // f went from 5/6 through 11/6 to 23/6, and its int form truncates to 3. The unchecked
        // product 2^30 * 4 wraps to 0.
        return $"{f} {-half} {third < half} {half > 1} {(double)half} {(int)f} {sign} {new Fraction(1 << 30, 1) * 4}";
    }

    public static string CheckedForms()
    {
        // The checked context selects the checked operator, so the same product throws here.
        try { return $"{checked(new Fraction(1 << 30, 1) * 4)}"; } catch (OverflowException) { return "overflow"; }
    }

    class Hero
    {
        public int Level;
        public static Hero operator +(Hero a, int n) => new() { Level = a.Level + n };
        public void operator *=(int n) => Level *= n;
        public static implicit operator int(Hero h) => h.Level;
        public static bool operator ==(Hero? a, Hero? b) => a?.Level == b?.Level;
        public static bool operator !=(Hero? a, Hero? b) => !(a == b);
    }

    /// <summary>
    /// "+=" creates a new Hero, but "*=" works in place, so same, which refers to the same object,
    /// also sees 15.
    /// </summary>
    public static string OwnClasses() { var h = new Hero(); h += 5; Hero same = h; h *= 3; int n = h; return $"{n} {same.Level} {h == new Hero { Level = 15 }} {h != null} {(Hero?)null == null}"; }

    public static string Tuples()
    {
        (int a, string b) t = (1, "z");
        (t.a, int other) = (t.a + 1, 5);
        var (x, (y, _)) = (1, (2, 3));
        (x, y) = (y, x);
        var map = new Dictionary<(int, int), string> { [(1, 2)] = "v" };
        // A tuple of more than seven items nests the rest in a further tuple; last still reaches
        // the ninth.
        var long9 = (1, 2, 3, 4, 5, 6, 7, 8, last: 9);
        return $"{t} {other} {x}{y} {map[(1, 2)]} {long9.last} {t == (2, "z")} {(1, "a").CompareTo((1, "b"))} {t.GetHashCode() == (2, "z").GetHashCode()}";
    }

    public static string IndexAndRange()
    {
        int[] row = [0, 1, 2, 3, 4, 5];
        Index last = ^1; Range middle = 1..^1;
        return $"{row[last]} {row[middle].Length} {string.Join("", row[^2..])} {"hello"[1..3]} {middle} {row[..0].Length}";
    }

    public static string NullOperators()
    {
        Hero? none = null; List<int>? list = null; string? s = null;
        (list ??= []).Add(3);
        // With none null, the assignment is skipped.
        none?.Level = 4;
        return $"{none?.Level == null} {list.Count} {s?.Length ?? -1} {s ?? "d"} {list?[0]}";
    }

    /// <summary>
    /// Operands run left to right. a[1] gains 2 * 2 and becomes 24, and i is 3; j is 3 - 1 = 2,
    /// leaving i at 1; a[1] doubles to 48. The total is 10 + 144 + 30 + 1 + 2 = 187.
    /// </summary>
    public static int Increments() { int i = 1; int[] a = [10, 20, 30]; a[i++] += i++ * 2; int j = i-- - --i; a[i] <<= 1; return a[0] + a[1] * 3 + a[2] + i + j; }
}
