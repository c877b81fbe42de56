using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Pages of one texture, on which glyphs of all fonts and sizes stand in rows. The whole part of an upright texture
/// coordinate counts the pages.
/// </summary>
static class GlyphPages
{
    const int Side = 1024, FirstPages = 4;

    /// <summary>A row takes glyphs of nearly its height.</summary>
    sealed class Row(int page, int y, int height)
    {
        internal readonly int Page = page, Y = y, Height = height;
        internal int Used = 1;
    }

    static readonly List<Row> _rows = [];
    static GpuTexture? _pages;
    static int _page, _nextY = 1;       // a free pixel around each glyph keeps its neighbours out

    /// <summary>Changes when all glyphs are gone.</summary>
    internal static int Age { get; private set; }

    /// <summary>Puts a picture of ink, rows from the top, on a page and tells where it is.</summary>
    internal static (Vector2 Min, Vector2 Max) Add(int width, int height, ReadOnlySpan<byte> ink)
    {
        if (width > Side - 2 || height > Side - 2) throw new ArgumentOutOfRangeException(nameof(height), $"A character of {width} x {height} pixels is too large");

        var row = FindRow(width, height);
        int x = row.Used, y = row.Y;
        row.Used += width + 1;
        if (Window.Draws) Upload(row.Page, x, y, width, height, ink);

        float bottom = row.Page + (float)(y + height) / Side, top = row.Page + (float)y / Side;
        return (new Vector2((float)x / Side, bottom), new Vector2((float)(x + width) / Side, top));
    }

    static Row FindRow(int width, int height)
    {
        foreach (var row in _rows)
            if (height <= row.Height && height * 5 >= row.Height * 4 && row.Used + width < Side) return row;

        int rowHeight = Math.Min(Side - 2, height + height / 8);
        if (_nextY + rowHeight >= Side) (_page, _nextY) = (_page + 1, 1);
        var added = new Row(_page, _nextY, rowHeight);
        _rows.Add(added);
        _nextY += rowHeight + 1;
        return added;
    }

    static void Upload(int page, int x, int y, int width, int height, ReadOnlySpan<byte> ink)
    {
        if (_pages is not { IsValid: true }) SetPages(new GpuTexture(Side, Side, PixelFormat.R8, layers: Math.Max(FirstPages, page + 1)));
        else if (page >= _pages.Layers) Grow(_pages);
        _pages!.Upload(x, y, width, height, ink, page);
    }

    static void Grow(GpuTexture old)
    {
        byte[] pixels = new byte[old.Layers * Side * Side];
        Gpu.BindToWrite(old.Shape, old.Name);
        Gpu.Gl.GetTexImage(old.Shape, 0, Silk.NET.OpenGL.PixelFormat.Red, PixelType.UnsignedByte, pixels.AsSpan());
        SetPages(new GpuTexture(Side, Side, PixelFormat.R8, layers: old.Layers * 2));
        for (int i = 0; i < old.Layers; i++) _pages!.Upload(0, 0, Side, Side, pixels.AsSpan(i * Side * Side, Side * Side), i);
        old.Dispose();
    }

    static void SetPages(GpuTexture pages)
    {
        _pages = pages;
        ShaderValues.Global.Set("_Glyphs", pages);
    }

    internal static void Reset()
    {
        Age++;
        _rows.Clear();
        _pages = null;
        (_page, _nextY) = (0, 1);
    }
}
