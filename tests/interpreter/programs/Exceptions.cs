/*
 * Exercises exception handling: clause choice, filters, the order of finally blocks, exceptions
 * that replace others, and faults raised by the runtime or passed through host code. Most methods
 * append marks to a log as control passes through a block, so the returned string is the execution
 * order itself. GameException carries a code and an optional inner exception, and SaveException
 * derives from it with a fixed code of 7.
 */
namespace Programs;

public static class Exceptions
{
    class GameException(string message, int code, Exception? inner = null) : Exception(message, inner)
    {
        public int Code => code;
        public string Hint { get; init; } = "none";
    }

    /// <summary>
    /// Message is overridden, so the "!" also appears when the text is read through a base-typed
    /// variable: "cannot save a.sav!".
    /// </summary>
    class SaveException(string file) : GameException($"cannot save {file}", 7) { public override string Message => base.Message + "!"; }

    public static string OwnClasses()
    {
        try { throw new SaveException("a.sav") { Hint = "disk" }; }
        catch (GameException e) { return $"{e.GetType().Name} {e.Message} {e.Code} {e.Hint} {e is SaveException} {e.InnerException == null}"; }
    }

    public static string OwnInner()
    {
        try
        {
            // The initialiser on Data adds to the existing dictionary rather than replacing it.
            // GetBaseException then follows the inner chain down to the SaveException.
            try { throw new SaveException("b"); }
            catch (Exception e) { throw new GameException("outer", 2, e) { Data = { ["slot"] = 3 } }; }
        }
        catch (Exception e) { return $"{e.Message} {((GameException)e.InnerException!).Code} {e.Data["slot"]} {e.GetBaseException().Message}"; }
    }

    public static string OrderOfClauses()
    {
        var log = new StringBuilder();
        // Pass 0 throws nothing and logs "tf"; the others log "tf" and then their clause's mark.
        // In pass 4 the code 7 fails the filter, so SaveException falls to the last clause.
        for (int i = 0; i < 5; i++)
        {
            try
            {
                try
                {
                    log.Append('t');
                    if (i == 1) throw new InvalidOperationException("a");
                    if (i == 2) throw new ArgumentException("b");
                    if (i == 3) { object? o = null; o!.ToString(); }
                    if (i == 4) throw new SaveException("s");
                }
                finally { log.Append('f'); }
            }
            catch (InvalidOperationException e) when (e.Message == "a") { log.Append('A'); }
            catch (ArgumentException e) { log.Append(e.Message); }
            catch (GameException e) when (e.Code > 100) { log.Append("never"); }
            catch (Exception e) { log.Append(e.GetType().Name); }
        }
        return log.ToString();
    }

    static bool Note(StringBuilder log, string text, bool answer) { log.Append(text).Append(' '); return answer; }

    /// <summary>
    /// A handler is searched for before the stack unwinds, so both filters run ahead of the inner
    /// finally: "inner outer finally f".
    /// </summary>
    public static string FiltersRunBeforeFinally()
    {
        var log = new StringBuilder();
        try
        {
            try { throw new FormatException("f"); }
            catch (FormatException) when (Note(log, "inner", false)) { }
            finally { log.Append("finally "); }
        }
        catch (Exception e) when (Note(log, "outer", true)) { log.Append(e.Message); }
        return log.ToString();
    }

    public static string FailingFilter()
    {
        try { throw new FormatException("first"); }
        catch (Exception) when (int.Parse("x") > 0) { return "wrong"; }     // a filter that fails counts as false
        catch (Exception e) { return e.Message; }
    }

    public static string Rethrow()
    {
        var log = new StringBuilder();
        try
        {
            try { throw new FormatException("f"); }
            catch (FormatException) { log.Append("1 "); throw; }
            finally { log.Append("2 "); }
        }
        catch (Exception e) { log.Append(e.Message); }
        return log.ToString();
    }

    /// <summary>
    /// Leaves the try in four ways, and its finally runs for all of them: continue at 0, goto at 1
    /// (inner 'g' first), falling through at 2, return at 3. The log reads "0g123" and the result
    /// is 3.
    /// </summary>
    static int Leave(StringBuilder log)
    {
        for (int i = 0; ; i++)
        {
            try
            {
                if (i == 0) continue;
                if (i == 1) { try { goto next; } finally { log.Append('g'); } }
                if (i == 3) return i;
            }
            finally { log.Append(i); }
        next:;
        }
    }

    public static string WaysOutOfATry() { var log = new StringBuilder(); return $"{Leave(log)} {log}"; }

    /// <summary>
    /// The unwinding starts at 0 and logs 0 and 1; level 1 throws "at 1", which level 2 replaces
    /// with "at 2". Level 3 logs 3 and runs a whole nested Descend(0) while that exception is
    /// pending, then level 4 logs 4: "012304at 2".
    /// </summary>
    public static string FailureInFinallyOfRecursion()
    {
        var log = new StringBuilder();
        void Descend(int left)
        {
            try { if (left > 0) Descend(left - 1); }
            finally
            {
                try { log.Append(left); }
                finally { if (left == 3) Descend(0); }
                if (left is 1 or 2) throw new FormatException($"at {left}");
            }
        }

        try { Descend(4); }
        catch (FormatException e) { log.Append(e.Message); }
        return log.ToString();
    }

    public static string FailureInFinally()
    {
        // An exception leaving a finally replaces the one in flight, so only "kept" reaches the
        // catch.
        try { try { throw new FormatException("lost"); } finally { throw new InvalidOperationException("kept"); } }
        catch (Exception e) { return e.Message; }
    }

    public static string FailureInCatch()
    {
        var log = new StringBuilder();
        // The exception thrown by the catch still waits for the sibling finally, hence "f " comes
        // before "ba".
        try { try { throw new FormatException("a"); } catch (Exception e) { throw new GameException("b", 1, e); } finally { log.Append("f "); } }
        catch (GameException e) { return log + e.Message + e.InnerException!.Message; }
    }

    class Handle(StringBuilder log, char name) : IDisposable { public void Dispose() => log.Append(name); }

    public static string UsingUnwinds()
    {
        var log = new StringBuilder();
        // Disposal runs from the inside out and finishes before the catch body: "ba!".
        try { using var a = new Handle(log, 'a'); using (new Handle(log, 'b')) throw new FormatException("!"); }
        catch (FormatException e) { log.Append(e.Message); }
        return log.ToString();
    }

    /// <summary>
    /// The explicit static constructor, though empty, ties initialisation to the first access,
    /// which lies inside Read's try.
    /// </summary>
    static class Broken { public static readonly int Value = int.Parse("broken"); static Broken() { } }

    public static string StaticConstructorFails()
    {
        string Read() { try { return Broken.Value.ToString(); } catch (TypeInitializationException e) { return e.InnerException!.GetType().Name; } }
        // A failed type initialiser is not run again; the second access throws
        // TypeInitializationException too, so "FormatException" appears twice.
        return Read() + " " + Read();
    }

    static string Fault(Action act) { try { act(); return "none"; } catch (Exception e) { return e.GetType().Name; } }

    public static string FaultsOfTheRuntime()
    {
        int[] row = [1];
        // Comes to 0 without being a constant, because C# rejects division by a constant zero at
        // compile time. It also yields the length -1 further down.
        int zero = row.Length - 1;
        object text = "s";
        // A string array behind an object[] variable: storing an int compiles but fails with
        // ArrayTypeMismatchException.
        object[] texts = new string[1];
        string? none = null;
        List<int>? list = null;
        // The order matters for row[0]: the failed division leaves it at 1, so the checked
        // addition of int.MaxValue overflows.
        return string.Join(' ',
            Fault(() => row[row.Length]++), Fault(() => row[0] /= zero), Fault(() => _ = (int)text), Fault(() => texts[0] = 1), Fault(() => _ = none!.Length),
            Fault(() => _ = new int[zero - 1]), Fault(() => list!.Add(1)), Fault(() => _ = (GameException)text), Fault(() => _ = (int)(object)null!), Fault(() => { checked { row[0] += int.MaxValue; } }),
            Fault(() => _ = (IDisposable)text), Fault(() => throw null!), Fault(() => new List<int>().First()));
    }

    public static string StackTextNamesTheMethod()
    {
        try { Thrower(); return ""; }
        catch (GameException e) { return $"{e.StackTrace!.Contains("Thrower")} {e.ToString().Contains("deep down")}"; }
    }

    static void Thrower() => throw new GameException("deep down", 3);

    public static string ThroughHostCode()
    {
        try { new List<int> { 1, 2 }.ForEach(n => { if (n == 2) throw new SaveException("host"); }); return "no"; }
        catch (SaveException e) { return e.Message; }
    }

    public static string Aggregates()
    {
        // Parallel.For gathers failures into an AggregateException, and how many iterations got to
        // throw can vary; Distinct reduces them to a single "p".
        try { Parallel.For(0, 3, i => throw new GameException("p", i)); return "no"; }
        catch (AggregateException e) { return string.Join(',', e.Flatten().InnerExceptions.Select(x => ((GameException)x).Message).Distinct()); }
    }

    /// <summary>
    /// Level 0 throws code 0, which only level 1's filter accepts; it then throws code 1 for level
    /// 2, and so on up. An inner finally runs before the next catch body, giving "f1f2f3f3".
    /// </summary>
    public static string Nested()
    {
        string log = "";
        void Level(int n)
        {
            try { if (n == 0) throw new GameException("x", n); Level(n - 1); }
            catch (GameException e) when (e.Code == n - 1) { log += n; throw new GameException("x", n); }
            finally { log += "f"; }
        }
        try { Level(3); } catch (GameException e) { log += e.Code; }
        return log;
    }
}
