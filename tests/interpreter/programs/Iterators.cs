/*
 * Exercises iterator methods and the foreach pattern, above all when their code runs. Bodies
 * advance only as far as the consumer pulls, and finally and using blocks run on completion,
 * failure or early disposal. Most cases pass a log into the iterator and return it with the
 * values, so the order of events is part of the result. The rest cover recursion, enumerators
 * found by pattern, untyped iterators and spans between yields.
 */
using System.Collections;

namespace Programs;

public static class Iterators
{
    static IEnumerable<int> Squares(int count, StringBuilder log)
    {
        try
        {
            log.Append("start ");
            for (int i = 0; i < count; i++) yield return i * i;
            log.Append("end ");
        }
        finally { log.Append("closed "); }
    }

    public static string FinallyAfterBreak()
    {
        var log = new StringBuilder();
        int sum = 0;
        // The sum reaches 55 when 25 breaks the loop. Leaving foreach disposes the iterator, which
        // runs its finally but not the code after its loop: the log is "start closed " without
        // "end ".
        foreach (int square in Squares(100, log)) { sum += square; if (square > 20) break; }
        return $"{sum} {log}";
    }

    public static string FinallyAtTheEnd() { var log = new StringBuilder(); return string.Join(',', Squares(4, log)) + log; }

    static IEnumerable<string> Outer(StringBuilder log)
    {
        try { foreach (string s in Inner(log)) yield return s + s; }
        finally { log.Append("outer "); }
    }

    static IEnumerable<string> Inner(StringBuilder log)
    {
        try { yield return "a"; yield return "b"; throw new InvalidOperationException("broken"); }
        finally { log.Append("inner "); }
    }

    public static string FailureInside()
    {
        var log = new StringBuilder();
        // Inner throws on the third pull. The finally blocks unwind from the inside out before the
        // catch body runs, giving "aa bb inner outer broken".
        try { foreach (string s in Outer(log)) log.Append(s).Append(' '); }
        catch (InvalidOperationException e) { log.Append(e.Message); }
        return log.ToString();
    }

    public static string TwoWalksAtOnce()
    {
        // Each GetEnumerator call yields a separate walk with its own position, so a stands at 1
        // while b is still at 0.
        var squares = Squares(3, new StringBuilder());
        using IEnumerator<int> a = squares.GetEnumerator(), b = squares.GetEnumerator();
        a.MoveNext(); a.MoveNext(); b.MoveNext();
        return $"{a.Current} {b.Current} {squares.Count()}";
    }

    class Tree(int value, params Tree[] children) : IEnumerable<int>
    {
        public IEnumerator<int> GetEnumerator()
        {
            yield return value;
            // Values come out parent first, then child by child, each passing through one
            // enumerator per level: "1 2 3 4".
            foreach (Tree child in children) foreach (int v in child) yield return v;
        }

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    public static string Recursive() => string.Join(' ', new Tree(1, new Tree(2, new Tree(3)), new Tree(4)));

    struct Countdown(int from)
    {
        public readonly Steps GetEnumerator() => new(from);
        /// <summary>
        /// Starts one above from because MoveNext decrements before it tests: 4 gives 4, 3, 2, 1,
        /// and zero or less gives nothing.
        /// </summary>
        public struct Steps(int from) { int _at = from + 1; public readonly int Current => _at; public bool MoveNext() => --_at > 0; }
    }

    /// <summary>
    /// Lets foreach accept a plain int, so PatternBased appends 321 to 4321 and returns "4321321".
    /// </summary>
    static Countdown.Steps GetEnumerator(this int from) => new(from);

    public static string PatternBased()
    {
        int sum = 0;
        foreach (int i in new Countdown(4)) sum = sum * 10 + i;
        foreach (int i in 3) sum = sum * 10 + i;
        return sum.ToString();
    }

    static IEnumerator Routine() { yield return 5; yield return "x"; yield return null; }
    public static int Untyped() { int n = 0; for (IEnumerator r = Routine(); r.MoveNext();) n += r.Current is int i ? i : 1; return n; }

    class Disposed(List<string> log, string name) : IDisposable { public void Dispose() => log.Add(name); }

    static IEnumerable<int> WithUsing(List<string> log)
    {
        using var a = new Disposed(log, "a");
        yield return 1;
        // The using ends when the consumer asks for the third value, so "b" is logged between 2
        // and 3, and "a" after 3.
        using (new Disposed(log, "b")) yield return 2;
        yield return 3;
    }

    public static string UsingInside() { List<string> log = []; foreach (int i in WithUsing(log)) log.Add(i.ToString()); return string.Join(' ', log); }

    static IEnumerable<T> Interleave<T>(IEnumerable<T> a, IEnumerable<T> b)
    {
        using var left = a.GetEnumerator();
        using var right = b.GetEnumerator();
        bool more = true;
        while (more)
        {
            // Cleared on each pass and set again if either side still delivers, so the longer
            // sequence runs on alone: "ace" and "bdfgh" give "abcdefgh".
            more = false;
            if (left.MoveNext()) { yield return left.Current; more = true; }
            if (right.MoveNext()) { yield return right.Current; more = true; }
        }
    }

    public static string GenericIterator() => string.Join("", Interleave("ace", "bdfgh")) + string.Join("", Interleave([1, 2], [9]));

    public static string SpansBetweenYields()
    {
        static IEnumerable<int> Sums()
        {
            // A span cannot live across a yield, so row is used up before the first one and only
            // sum is carried over: 6, then 10.
            Span<int> row = stackalloc int[3];
            row.Fill(2);
            int sum = row[0] + row[1] + row[2];
            yield return sum;
            ReadOnlySpan<char> text = "four";
            sum += text.Length;
            yield return sum;
        }
        return string.Join(' ', Sums());
    }
}
