/*
 * Exercises recent language features: extension blocks, the field keyword, primary constructors,
 * required members, collection expressions and partial members. TextExtensions supplies the
 * properties and methods that ExtensionMembers calls as if string and IEnumerable had them. The
 * public methods of Modern are independent and pack several results into one short value.
 */
using System.Diagnostics.CodeAnalysis;

namespace Programs;

static class TextExtensions
{
    extension(string text)
    {
        public int Vowels => text.Count(c => "aeiou".Contains(c));
        public string Repeat(int times) => string.Concat(Enumerable.Repeat(text, times));
        public static string Greeting => "hello";
    }

    extension<T>(IEnumerable<T> items) where T : notnull
    {
        public string Joined => string.Join('+', items);
        // Keeps indexes 0, step, 2 * step and so on: step 2 turns 1 to 5 into 1, 3, 5. It is lazy,
        // so a step of 0 fails only when the result is walked.
        public IEnumerable<T> Every(int step) => items.Where((_, i) => i % step == 0);
    }
}

/// <summary>What the newer versions of the language added.</summary>
public static class Modern
{
    public static string ExtensionMembers() => $"{"education".Vowels} {"ab".Repeat(3)} {string.Greeting} {new[] { 1, 2, 3, 4, 5 }.Every(2).Joined}";

    class Person
    {
        /// <summary>
        /// The initializer writes the backing field without running the setter, so an unset Name is
        /// null inside and reads as "nobody". The setter trims, making " ann " into "ann".
        /// </summary>
        public string Name { get => field ?? "nobody"; set => field = value?.Trim(); } = null!;
        /// <summary>
        /// The throw comes before the assignment, so a rejected value leaves the old Age in place.
        /// </summary>
        public int Age { get; set => field = value < 0 ? throw new ArgumentOutOfRangeException(nameof(value)) : value; }
    }

    public static string BackingFields()
    {
        var p = new Person { Age = 4 };
        string before = p.Name;
        p.Name = " ann ";
        try { p.Age = -1; } catch (ArgumentOutOfRangeException) { before += "!"; }
        return $"{before} {p.Name} {p.Age}";
    }

    class Service(string name, int port = 80) { public string Address => $"{name}:{port}"; public void Move() => port++; }
    /// <summary>
    /// Name and Service each capture name in their own storage. Move changes only the port held by
    /// Service, so the address becomes "h:444".
    /// </summary>
    class Secure(string name) : Service(name, 443) { public string Name => name; }
    public static string PrimaryConstructors() { var s = new Secure("h"); s.Move(); return s.Address + s.Name + new Service("x").Address; }

    /// <summary>
    /// SetsRequiredMembers lets callers of this constructor omit Key from the initializer; the
    /// parameterless one still demands it.
    /// </summary>
    class Config { public required string Key { get; init; } public int Size { get; init; } = 3; [SetsRequiredMembers] public Config(string key) => Key = key; public Config() { } }
    public static string RequiredAndInit() => new Config { Key = "a", Size = 4 }.Size + new Config("b").Key;

    public static string CollectionExpressions()
    {
        List<int> list = [1, 2]; int[] array = [.. list, 3]; Span<int> span = [.. array, 4]; IEnumerable<int> items = [5, .. list]; HashSet<int> set = [1, 1, 2]; IReadOnlyList<string> none = [];
        // The spreads copy: list 2, array 3, span 4, items 3, set 2 after dropping the duplicate,
        // none 0, so "234320".
        return $"{list.Count}{array.Length}{span.Length}{items.Count()}{set.Count}{none.Count}";
    }

    static readonly Lock Gate = new();
    /// <summary>
    /// The increment is a read and a write, so without the lock parallel turns could be lost and
    /// the total fall below 100.
    /// </summary>
    public static int Locks() { int n = 0; Parallel.For(0, 100, _ => { lock (Gate) n++; }); return n; }

    static string Pick(object o) => "object"; static string Pick(ReadOnlySpan<int> s) => "span";
    public static string OverloadsAndDefaults() { int Sum(int a, int b = 2, params List<int> more) => a + b + more.Sum(); return Pick([1]) + Sum(1) + Sum(b: 5, a: 1) + Sum(1, 2, 3, 4); }

    partial class Split { public partial int Value { get; } public partial string Text(); }
    partial class Split { public partial int Value => 6; public partial string Text() => "split"; }
    public static string Partials() => new Split().Text() + new Split().Value + nameof(List<>);



}

file class Hidden { public override string ToString() => "hidden"; }
