/*
 * Exercises query operators, query syntax, anonymous types and expression trees over one shared
 * list. Players is never changed here, so each method can rely on its five entries and their
 * order. The data holds a tie at level 9 and one player without a clan, which exercise ordering,
 * joining and null handling.
 */
using System.Linq.Expressions;

namespace Programs;

public static class Linq
{
    class Player(string name, int level, string? clan) { public string Name => name; public int Level => level; public string? Clan => clan; public override string ToString() => name; }

    static readonly List<Player> Players = [new("ann", 3, "red"), new("bob", 9, "blue"), new("cid", 5, "red"), new("dan", 9, null), new("eve", 1, "blue")];

    /// <summary>
    /// ThenBy settles the tie at level 9, giving "bob,dan,cid,ann". MaxBy keeps the first of equal
    /// maxima, so it picks bob; the average is 27 / 5 = 5.4.
    /// </summary>
    public static string Methods() =>
        $"{string.Join(',', Players.Where(p => p.Level > 2).OrderByDescending(p => p.Level).ThenBy(p => p.Name).Select(p => p.Name))} {Players.MaxBy(p => p.Level)} {Players.Average(p => p.Level)} {Players.Any(p => p.Clan == null)}";

    public static string Queries()
    {
        var clans = from p in Players
                    where p.Clan != null
                    group p by p.Clan into clan
                    let best = clan.Max(p => p.Level)
                    orderby clan.Key
                    select $"{clan.Key}:{clan.Count()}:{best}";
        // The strict level test stops a player pairing with himself, which also drops dan, whose
        // null clan equals itself. "anncid" and "evebob" remain.
        var pairs = from a in Players from b in Players where a.Level < b.Level && a.Clan == b.Clan select a.Name + b.Name;
        return string.Join(' ', clans) + " " + string.Join(',', pairs);
    }

    public static string AnonymousTypes()
    {
        var rows = Players.Select((p, i) => new { p.Name, Rank = i * 10, Inner = new { p.Level } }).ToArray();
        return $"{rows[1]} {rows[0].Equals(new { Name = "ann", Rank = 0, Inner = new { Level = 3 } })} {rows.Distinct().Count()}";
    }

    public static string Joins()
    {
        var colours = new Dictionary<string, int> { ["red"] = 1, ["blue"] = 2 };
        // Join drops null keys, so dan is missing from the pairs. Zip stops after the two colours,
        // so its last pair belongs to bob.
        return string.Join(' ', Players.Join(colours, p => p.Clan, c => c.Key, (p, c) => (p.Name, c.Value)).OrderBy(r => r.Value).ThenBy(r => r.Name))
            + Players.ToLookup(p => p.Level)[9].Count() + Players.Zip(colours, (p, c) => p.Name + c.Key).Last();
    }

    public static string Lazy()
    {
        int calls = 0;
        // Nothing runs until a result is pulled. First tests ann and bob, making calls 2; the
        // later Skip and Take start over and read ann, bob and cid, making it 5.
        var query = Players.Select(p => { calls++; return p.Level; }).Where(l => l > 4);
        int before = calls;
        int first = query.First();
        return $"{before} {first} {calls} {query.Skip(1).Take(1).Single()} {calls}";
    }

    public static string ToContainers()
    {
        var map = Players.ToDictionary(p => p.Name);
        var levels = Players.Select(p => p.Level).ToHashSet();
        return $"{map["cid"].Level} {levels.Count} {Players.Aggregate("", (s, p) => s + p.Name[0])} {Players.Chunk(2).Count()} {Players.SelectMany(p => p.Name).Count()} {Players.OfType<object>().Count()} {Players.Cast<object>().First()}";
    }

    public static string ExpressionTrees()
    {
        int limit = 4;
        Expression<Func<Player, bool>> strong = p => p.Level > limit;
        // The cast holds because the lambda's body is a single comparison. Its left side is the
        // Level access, and the compiled and the queryable form both count 3.
        var body = (BinaryExpression)strong.Body;
        return $"{body.NodeType} {((MemberExpression)body.Left).Member.Name} {Players.Count(strong.Compile())} {Players.AsQueryable().Where(strong).Count()}";
    }
}
