/*
 * Times a word filter loaded with 50,000 random words against a SearchValues built from the same
 * words. Run goes through four cases, which differ in the alphabet, in how many characters can
 * begin a word, and in the update mode. For each case, Compare refills the shared singletons,
 * builds both searches, finds a line in which neither of them hits, and has BestInTurns time that
 * line. The cases share Config, ShieldInfo, NameShiedlManager and one random generator, so they
 * must run one after another, and changing their order changes the texts they draw.
 */
using System.Buffers;
using System.Diagnostics;
using VTPublic.RenameUI;
using VTPublic.WordsCheck;

namespace Benchmarks.Client;

/// <summary>The word filter with 50,000 words, beside .NET's own search for many texts.</summary>
static class WordsBench
{
    /// <summary>
    /// The fixed seed repeats the same draws from run to run as long as the sequence of calls stays
    /// the same.
    /// </summary>
    static readonly Random Dice = new(1);
    /// <summary>
    /// Keeps only characters that ShieldConvet gives back unchanged, so that a drawn text does not
    /// turn into another one when the filter converts its characters singly.
    /// </summary>
    static readonly char[] Han = [.. Enumerable.Range(0x4e00, 3500).Select(code => (char)code).Where(c => WordsConvert.ShieldConvet($"{c}")[0] == c)];
    static readonly char[] Latin = [.. "abcdefghijkmnopqrstuvwxyz"];

    public static void Run()
    {
        using var client = new MeasuredClient();
        Compare("any first character", newMode: true, () => Draw(Han, 2, 6), () => Draw(Han, 100, 100));
        // Words of three to six characters, each beginning with one of the same five, so about
        // 10,000 words share a first character.
        Compare("five first characters, old mode", newMode: false, () => Draw(Han[..5], 1, 1) + Draw(Han, 2, 5), () => Alternate(Han[..5]));
        Compare("five first characters", newMode: true, () => Draw(Han[..5], 1, 1) + Draw(Han, 2, 5), () => Alternate(Han[..5]));
        Compare("Latin letters", newMode: true, () => Draw(Latin, 5, 9), () => Draw(Latin, 100, 100));
    }

    /// <summary>
    /// The upper bound of Next is exclusive, hence the added one: Draw(Han, 2, 6) gives two to six
    /// characters, which may repeat.
    /// </summary>
    static string Draw(char[] alphabet, int least, int most) => new(Dice.GetItems(alphabet, Dice.Next(least, most + 1)));

    /// <summary>Every other character begins a fifth of the words.</summary>
    static string Alternate(char[] firsts) => string.Concat(Enumerable.Range(0, 50).Select(_ => Draw(firsts, 1, 1) + Draw(Han, 1, 1)));

    static void Compare(string what, bool newMode, Func<string> word, Func<string> line)
    {
        string[] words = [.. Enumerable.Range(0, 50_000).Select(_ => word())];
        // Each 25th word gets an & behind its first character, and the new mode adds an ending:
        // "abc" becomes "a&bc,2". SearchValues gets the plain words instead.
        List<string> entries = [.. words.Select((text, i) => (i % 25 == 0 ? text.Insert(1, "&") : text) + (newMode ? ",2" : ""))];      // 2,000 combinations
        // The mode is set before the old instances go, so that whatever the new ones read of it
        // while loading agrees with the form of the entries.
        Config.IsUseNewUpdate = newMode;
        ShieldInfo.DestroyInstance();
        NameShiedlManager.DestroyInstance();
        foreach (ShieldType list in new[] { ShieldType.PUBLIC, ShieldType.SENTENCE, ShieldType.NAME }) ShieldInfo.Instance.UpdateFileInfo(list, entries, what);

        Console.WriteLine($"-- {what}");
        var chat = new ChatCheck();
        chat.InitChannel(false, "", "");
        SearchValues<string> theirs = null!;
        double theirBuilding = Timing.Milliseconds(() => theirs = SearchValues.Create(words, StringComparison.Ordinal));
        // This dictionary is built only to be timed and is then dropped.
        double ourBuilding = Timing.Milliseconds(() => new DictStringList().Init(entries, Config.WORDDATA));
        Console.WriteLine($"built in {ourBuilding:F1} ms, SearchValues in {theirBuilding:F1} ms: {ourBuilding / theirBuilding:F2} times");

        // Lines are drawn lazily until one passes both searches, because a hit would let
        // ContainsAny stop early and spoil the comparison. First throws if none of the 10,000
        // lines passes.
        string clean = Enumerable.Range(0, 10_000).Select(_ => line()).First(text => !text.AsSpan().ContainsAny(theirs) && !chat.IsShieldEx(text, false, ""));
        double[] best = BestInTurns(() => clean.AsSpan().ContainsAny(theirs), () => chat.ShieldWord(clean, ""), () => chat.IsSentenceShield(clean, false, ""));
        // Counted in a call of its own after the timing, so that what only the first calls
        // allocate is left out.
        long before = GC.GetAllocatedBytesForCurrentThread();
        chat.ShieldWord(clean, "");
        long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        Console.WriteLine($"a clean line of 100 characters: SearchValues {best[0]:F2} µs, ShieldWord {best[1] / best[0]:F2} times and {bytes} bytes, IsSentenceShield {best[2] / best[0]:F2} times");

        NameShiedlManager names = NameShiedlManager.Instance;
        // The real check stands first in the condition, so its cost is paid for each name tried,
        // whatever the comparison behind it says.
        names.nameGemerater.funIsNameValid = name => names.nameCheck.IsNameValid(name) && name == "";
        Console.WriteLine($"fifty random names tried in {Timing.Milliseconds(() => names.CreateName()):F2} ms");
    }

    /// <summary>Microseconds for each call. They take turns, so that a crowded machine treats them alike.</summary>
    static double[] BestInTurns(params Action[] calls)
    {
        const int Times = 50;
        double[] best = [.. calls.Select(_ => double.MaxValue)];
        // The clock is read only between whole rounds, so each call gets the same number of
        // batches, and at least one.
        for (var running = Stopwatch.StartNew(); running.Elapsed.TotalSeconds < 2;)
            foreach ((int i, Action call) in calls.Index())
            {
                long start = Stopwatch.GetTimestamp();
                for (int time = 0; time < Times; time++) call();
                // The quickest batch counts, as the one least disturbed: 50 calls in 100 µs give 2
                // µs.
                best[i] = Math.Min(best[i], Stopwatch.GetElapsedTime(start).TotalMicroseconds / Times);
            }
        return best;
    }
}
