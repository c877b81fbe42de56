/*
 * Builds record values in static methods and returns their printed forms and comparison results as
 * one string. No method changes shared state, so they can run in any order. Trees hands one tree
 * to Depth and Total, which recurse over the Node types.
 */
namespace Programs;

public static class Records
{
    record Point(int X, int Y) { public int Sum => X + Y; }
    /// <summary>
    /// Returning true without calling the base means a Named prints only its name, as in "Named { n
    /// }".
    /// </summary>
    record Named(int X, int Y, string Name) : Point(X, Y) { protected override bool PrintMembers(StringBuilder b) { b.Append(Name); return true; } }
    readonly record struct Cell(int Column, int Row) { public static readonly Cell Origin = new(0, 0); }
    record struct Score { public int Wins; public double Rate { get; set; } }
    record Box<T>(T Value, params string[] Tags);
    abstract record Node;
    record Leaf(int Value) : Node;
    record Branch(Node Left, Node Right) : Node;

    public static string TextAndEquality()
    {
        var p = new Point(1, 2);
        Point named = new Named(1, 2, "n");
        // The runtime type takes part in record equality, so p.Equals(named) is False although X
        // and Y match.
        return $"{p} {named} {p == new Point(1, 2)} {p.Equals(named)} {named.Equals(new Named(1, 2, "n"))} {p != named} {p.GetHashCode() == new Point(1, 2).GetHashCode()} {p.Sum}";
    }

    public static string With()
    {
        Point named = new Named(1, 2, "n");
        // The copy is made by a virtual clone, so moved is still a Named; named keeps X = 1.
        Point moved = named with { X = 5 };
        var cell = Cell.Origin with { Row = 3 };
        return $"{moved} {moved.GetType().Name} {moved.X} {cell} {named.X}";
    }

    public static string Deconstruction()
    {
        var (x, y, name) = new Named(3, 4, "d");
        (int column, _) = new Cell(7, 8);
        return $"{x}{y}{name}{column}";
    }

    public static string InCollections()
    {
        var set = new HashSet<Cell> { new(1, 1), new(1, 1), new(2, 1) };
        var map = new Dictionary<Point, string> { [new(1, 2)] = "a", [new Named(1, 2, "x")] = "b" };
        return $"{set.Count} {map.Count} {map[new(1, 2)]} {new List<Cell> { new(4, 5) }.Contains(new(4, 5))}";
    }

    public static string RecordStructs()
    {
        var score = new Score { Wins = 2, Rate = 0.5 };
        Score copy = score;
        copy.Wins++;
        return $"{score} {copy} {score == copy} {copy.Equals(new Score { Wins = 3, Rate = 0.5 })}";
    }

    /// <summary>
    /// Arrays compare by reference, so null Tags on both sides leave the result to Value.
    /// </summary>
    public static string GenericRecords() => $"{new Box<int>(4, "a", "b")} {new Box<Cell>(new(1, 2)) { Tags = null! } == new Box<Cell>(new(1, 2)) { Tags = null! }}";

    static int Depth(Node node) => node switch { Leaf => 1, Branch(var l, var r) => 1 + Math.Max(Depth(l), Depth(r)), _ => 0 };
    /// <summary>
    /// Order matters: a leaf above 10 is capped before the general leaf arm sees it. Trees gets 10
    /// + 2 + 3 = 15.
    /// </summary>
    static int Total(Node node) => node switch { Leaf(> 10) => 10, Leaf { Value: var v } => v, Branch b => Total(b.Left) + Total(b.Right), _ => 0 };

    public static string Trees() { Node tree = new Branch(new Leaf(40), new Branch(new Leaf(2), new Leaf(3))); return $"{Depth(tree)} {Total(tree)} {tree}"; }
}
