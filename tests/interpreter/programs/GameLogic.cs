/*
 * Exercises small combinations of user types with runtime features: enum grids, interface lists,
 * null references and generic catch clauses.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Programs;

/// <summary>Small pieces in the style of game logic.</summary>
public static class GameLogic
{
    enum Side { Left, Right }

    public static string GridOfOwnType()
    {
        var grid = new Side[2, 2];
        grid[1, 1] = Side.Right;
        // An unset cell holds the enum's zero value, Left, so the text is "Right Left".
        return $"{grid[1, 1]} {grid[0, 1]}";
    }

    class Lease : IDisposable { public void Dispose() { } }

    public static string StandardInterfaceInAList()
    {
        var lease = new Lease();
        List<IDisposable> leases = [lease];
        object boxed = lease;
        return $"{leases.Remove(lease)} {boxed.Equals(lease)}";
    }

    /// <summary>
    /// An absent key gives a null reference, not an exception, so it must be tested with IsNullRef
    /// before being read.
    /// </summary>
    public static bool MissingPlace() => Unsafe.IsNullRef(ref CollectionsMarshal.GetValueRefOrNullRef(new Dictionary<int, object>(), 1));

    static string Rethrown<T>(Exception thrown) where T : Exception
    {
        try
        {
            try { throw thrown; }
            catch (T error) { if (error.Message == "again") throw; return "inner"; }
        }
        catch (Exception error) { return "outer " + error.Message; }
    }

    public static string HandlersThatThrow() =>
        $"{Rethrown<IOException>(new IOException("once"))} {Rethrown<IOException>(new IOException("again"))} {Rethrown<IOException>(new FormatException("other"))}";
}
