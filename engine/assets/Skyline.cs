namespace Engine;

/// <summary>Places rectangles on a sheet, each as low as it fits on those placed before.</summary>
sealed class Skyline(int width, int height)
{
    readonly List<(int X, int Top, int Width)> _steps = [(0, 0, width)];
    readonly int _height = height;

    /// <summary>The rows in use so far.</summary>
    internal int Top { get; private set; }

    /// <summary>
    /// Places all sizes, the tallest first, which wastes least. The answers stand in the order given; what does not fit
    /// has none.
    /// </summary>
    internal (int X, int Y)?[] Place(IReadOnlyList<(int Width, int Height)> sizes)
    {
        var places = new (int X, int Y)?[sizes.Count];
        foreach (int i in Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width))
        {
            places[i] = Place(sizes[i].Width, sizes[i].Height);
        }

        return places;
    }

    (int X, int Y)? Place(int width, int height)
    {
        int lowest = int.MaxValue, first = -1;
        for (int i = 0; i < _steps.Count; i++)
        {
            int top = TopUnder(i, width);
            if (top >= lowest) continue;

            lowest = top;
            first = i;
        }

        if (first < 0 || lowest + height > _height) return null;

        int x = _steps[first].X;
        Cover(first, width, lowest + height);
        Top = Math.Max(Top, lowest + height);
        return (x, lowest);
    }

    /// <summary>How high a rectangle would lie that begins with this step.</summary>
    int TopUnder(int first, int width)
    {
        int top = 0;
        for (int i = first; width > 0; i++)
        {
            if (i == _steps.Count) return int.MaxValue;

            top = Math.Max(top, _steps[i].Top);
            width -= _steps[i].Width;
        }

        return top;
    }

    void Cover(int first, int width, int top)
    {
        int x = _steps[first].X, end = x + width, last = first;
        while (last < _steps.Count && _steps[last].X + _steps[last].Width <= end) last++;
        if (last < _steps.Count) _steps[last] = (end, _steps[last].Top, _steps[last].X + _steps[last].Width - end);

        _steps.RemoveRange(first, last - first);
        _steps.Insert(first, (x, top, width));
    }
}
