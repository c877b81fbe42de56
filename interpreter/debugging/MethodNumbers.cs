namespace Interpreter;

/// <summary>
/// Frames name methods by a number that is unique among all domains of the process. A domain has a range of them, in the
/// order of its method rows.
/// </summary>
sealed class MethodNumbers
{
    static readonly List<MethodNumbers> s_ranges = [];

    readonly WeakReference<ScriptDomain> _domain;
    readonly int _first;
    readonly int _count;

    MethodNumbers(ScriptDomain domain, int first, int count)
    {
        _domain = new WeakReference<ScriptDomain>(domain);
        _first = first;
        _count = count;
    }

    public static MethodNumbers Reserve(ScriptDomain domain, int count)
    {
        lock (s_ranges)
        {
            int first = s_ranges.Count == 0 ? 0 : s_ranges[^1]._first + s_ranges[^1]._count;
            var range = new MethodNumbers(domain, first, count);
            s_ranges.RemoveAll(old => !old._domain.TryGetTarget(out _));
            s_ranges.Add(range);
            return range;
        }
    }

    /// <summary>The number of a method row; rows count from 1.</summary>
    public int this[int row] => _first + row - 1;

    /// <summary>The method row of a number, or 0 if the method belongs to another domain.</summary>
    public int RowOf(int number) => number >= _first && number < _first + _count ? number - _first + 1 : 0;

    public static ScriptDomain DomainOf(int number)
    {
        lock (s_ranges)
        {
            foreach (var range in s_ranges)
                if (range.RowOf(number) > 0 && range._domain.TryGetTarget(out var domain))
                    return domain;
        }
        throw new ObjectDisposedException(nameof(ScriptDomain));
    }
}
