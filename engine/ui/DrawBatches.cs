/*
 * Turns the draw order of a canvas into few draw calls and keeps the result until something
 * changes. Draw asks Update for the runs; Update works out the opacity and masks around each
 * graphic, sorts the graphics into batches, and writes their corners in world space into one
 * buffer. Sorting has to be finished before writing, since a batch's place in the buffer depends
 * on the size of those before it. Lists and the corner array are reused from one rebuild to the
 * next.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A canvas's quads in the world, put together into runs that are drawn in one call each. A graphic joins an earlier
/// run of its kind if it covers nothing that was drawn since.
/// </summary>
sealed class DrawBatches(Canvas canvas) : IDisposable
{
    struct Batch
    {
        internal UiRun Run;
        internal Rect Bounds;       // on the screen, of all its graphics together
        internal int Filled;        // quads written so far
    }

    struct Placed
    {
        internal Graphic Graphic;
        /// <summary>
        /// An index, because the list may move its items when it grows.
        /// </summary>
        internal int Batch;
        internal float Alpha;
    }

    struct Around
    {
        internal float Alpha;
        internal Rect Open;         // the part of the screen that the masks leave
        internal Rect? Clip;        // the part of it that rectangular ones cut out
    }

    readonly List<Batch> _batches = [];
    readonly List<Placed> _placed = [];
    readonly List<Around> _around = [];
    UiVertex[] _corners = [];
    UiBuffer? _buffer;

    bool _stale = true;
    int _orderSeen = -1, _movesSeen = -1;

    internal void MarkStale() => _stale = true;

    internal void Draw(Matrix toClip)
    {
        Update();
        // Runs exist only after Write has uploaded their quads, so the buffer is there.
        if (_runs.Count > 0) UiPainter.Draw(_buffer!, CollectionsMarshal.AsSpan(_runs), toClip);
    }

    readonly List<UiRun> _runs = [];

    /// <summary>The runs, placed anew if anything has changed.</summary>
    internal List<UiRun> Update()
    {
        Span<DrawOrder.Step> steps = CollectionsMarshal.AsSpan(canvas.Order.Steps);
        // The walk over all steps comes last, and only if the cheap checks find nothing. Other
        // changes, such as a new tint, are noticed only through MarkStale.
        if (!_stale && _orderSeen == CanvasFrame.TreeVersion && !HasMoved(steps)) return _runs;

        _stale = false;
        _orderSeen = CanvasFrame.TreeVersion;
        _movesSeen = Transform.RectangleMoves;
        _batches.Clear();
        _placed.Clear();
        FindSurroundings();
        // By ref, so that PlacedAt lands in the list's own item and not in a copy; HasMoved
        // compares against it later.
        foreach (ref DrawOrder.Step step in steps)
        {
            step.PlacedAt = step.Graphic.Transform.PlaceAge;
            Sort(step);
        }
        Write();
        return _runs;
    }

    bool HasMoved(Span<DrawOrder.Step> steps)
    {
        if (_movesSeen == Transform.RectangleMoves) return false;

        // Noted before the walk, so a move elsewhere costs one walk only. If the count goes from 7
        // to 8 and no graphic here has a new age, the next call returns at once.
        _movesSeen = Transform.RectangleMoves;
        foreach (ref DrawOrder.Step step in steps)
            if (step.PlacedAt != step.Graphic.Transform.PlaceAge) return true;
        return false;
    }

    /// <summary>
    /// Each entry starts as a copy of its outer one, which therefore has to stand earlier in the
    /// list. Opacities multiply: a group of 0.5 inside another of 0.5 gives 0.25. A negative Outer
    /// starts from the canvas, with the groups above it counted in.
    /// </summary>
    void FindSurroundings()
    {
        _around.Clear();
        foreach (DrawOrder.Surroundings from in canvas.Order.Surrounding)
        {
            Around around = from.Outer >= 0 ? _around[from.Outer] : new Around
            {
                Alpha = CanvasGroup.AlphaAround(canvas.Transform.Parent),
                Open = canvas.Top.Covered,
            };
            if (from.Group != null) around.Alpha *= from.Group.Alpha;
            // A shape narrows only Open, which decides what is left out; a window also sets Clip,
            // which goes along with the run.
            if (from.Shape != null) around.Open = around.Open.Within(OnScreen(from.Shape.Transform, from.Shape.QuadBounds));
            if (from.Window != null)
            {
                around.Open = around.Open.Within(OnScreen(from.Window, from.Window.Rect));
                around.Clip = around.Open;
            }
            _around.Add(around);
        }
    }

    /// <summary>Puts a graphic into a batch, or leaves it out if nothing of it is seen.</summary>
    void Sort(in DrawOrder.Step step)
    {
        Graphic graphic = step.Graphic;
        Around around = _around[step.Around];
        float alpha = around.Alpha * graphic.Alpha;
        // Steps with another stencil mode stay even when transparent, since later graphics may
        // depend on what they do to the stencil.
        if (graphic.Quads.Count == 0 || (step.Stencil == UiStencil.Test && (alpha <= 0 || !graphic.HasColor))) return;

        Rect bounds = OnScreen(graphic.Transform, graphic.QuadBounds);
        if (!bounds.Touches(around.Open)) return;

        var run = new UiRun
        {
            Material = graphic.DrawnMaterial,
            Texture = graphic.DrawnTexture,
            Clip = around.Clip,
            Depth = canvas.Order.Surrounding[step.Around].Depth,
            Stencil = step.Stencil,
        };
        int place = FindBatch(run, bounds);
        // Taken only after FindBatch, which may add to the list and so move its items. New and
        // joined batches both get their quads counted here, as a run starts with none.
        ref Batch batch = ref CollectionsMarshal.AsSpan(_batches)[place];
        batch.Run.QuadCount += graphic.Quads.Count / 4;
        batch.Bounds = batch.Bounds.Around(bounds);
        _placed.Add(new Placed { Graphic = graphic, Batch = place, Alpha = alpha });
    }

    // Farther back, the search costs more than a call saves
    const int LookBack = 16;

    /// <summary>
    /// Searches from the latest batch backwards. With batches A and B, a graphic of A's kind joins
    /// A if it does not touch B; if it does, it has to be drawn after B and opens a new batch.
    /// </summary>
    int FindBatch(in UiRun run, Rect bounds)
    {
        Span<Batch> batches = CollectionsMarshal.AsSpan(_batches);
        for (int i = batches.Length - 1; i >= 0 && i >= batches.Length - LookBack; i--)
        {
            // Steps that change the stencil share no batch, and nothing is moved to before them.
            if (run.Stencil != UiStencil.Test || batches[i].Run.Stencil != UiStencil.Test) break;
            // Asked before the overlap, because within one batch quads keep their order and may
            // cover each other.
            if (Match(batches[i].Run, run)) return i;
            if (batches[i].Bounds.Touches(bounds)) break;
        }
        _batches.Add(new Batch { Run = run, Bounds = bounds });
        return _batches.Count - 1;
    }

    /// <summary>
    /// The stencil is not compared: FindBatch gets here only when both sides are Test.
    /// </summary>
    static bool Match(in UiRun a, in UiRun b)
        => ReferenceEquals(a.Material, b.Material) && ReferenceEquals(a.Texture, b.Texture) && a.Depth == b.Depth && a.Clip == b.Clip;

    /// <summary>
    /// Gives each batch a stretch of its own, then fills it in drawing order. With batches of 3 and
    /// 2 quads, the second starts at quad 3; once one is filled, its next goes to corner (3 + 1) *
    /// 4 = 16.
    /// </summary>
    void Write()
    {
        _runs.Clear();
        int quads = 0;
        foreach (ref Batch batch in CollectionsMarshal.AsSpan(_batches))
        {
            batch.Run.FirstQuad = quads;
            quads += batch.Run.QuadCount;
            _runs.Add(batch.Run);
        }
        // At least doubles, so slow growth does not allocate each time. The old corners need no
        // copying, as all are written anew.
        if (_corners.Length < quads * 4) _corners = new UiVertex[Math.Max(quads * 4, _corners.Length * 2)];
        foreach (Placed placed in _placed)
        {
            ref Batch batch = ref CollectionsMarshal.AsSpan(_batches)[placed.Batch];
            Write(placed, (batch.Run.FirstQuad + batch.Filled) * 4);
            batch.Filled += placed.Graphic.Quads.Count / 4;
        }
        if (quads > 0) (_buffer ??= new UiBuffer()).Upload(_corners.AsSpan(0, quads * 4));
    }

    void Write(in Placed placed, int at)
    {
        Graphic graphic = placed.Graphic;
        Matrix place = graphic.Transform.ToWorld;
        // The first three columns are the object's axes in the world, the fourth its origin;
        // corners are summed from them below.
        var right = new Vector3(place[0, 0], place[1, 0], place[2, 0]);
        var up = new Vector3(place[0, 1], place[1, 1], place[2, 1]);
        var ahead = new Vector3(place[0, 2], place[1, 2], place[2, 2]);
        var origin = new Vector3(place[0, 3], place[1, 3], place[2, 3]);
        // Only for text without a camera and not tilted. One shift for the whole label keeps the
        // spacing of its glyphs: 10.4 becomes 10.
        if (graphic is Label && canvas.Top.Camera == null && right.y == 0)
            origin = new Vector3(MathF.Round(origin.x), MathF.Round(origin.y), origin.z);   // glyphs stand on whole pixels

        Color color = graphic.Tint;
        color.a *= placed.Alpha;
        foreach (UiVertex quad in graphic.Quads)
        {
            ref UiVertex corner = ref _corners[at++];
            corner.Position = origin + right * quad.Position.x + up * quad.Position.y + ahead * quad.Position.z;
            corner.Color = quad.Color * color;
            corner.Uv = quad.Uv;
        }
    }

    /// <summary>The upright rectangle that a part of an object takes up on the screen, in pixels.</summary>
    Rect OnScreen(Transform t, Rect local)
    {
        Matrix place = t.ToWorld;
        Camera? camera = canvas.Top.Camera;
        Vector3 least = Vector3.positiveInfinity, most = Vector3.negativeInfinity;
        for (int corner = 0; corner < 4; corner++)
        {
            // Bit 0 of the number picks left or right, bit 1 bottom or top, so 0 to 3 visit all
            // four corners. A turned object gets a box larger than itself: a square of 10 turned
            // by 45 degrees takes about 14.1 each way.
            var at = new Vector3(local.x + (corner & 1) * local.width, local.y + (corner >> 1) * local.height);
            at = place.Point(at);
            if (camera != null) at = camera.WorldToScreen(at);
            least = Vector3.Min(least, at);
            most = Vector3.Max(most, at);
        }
        return Rect.MinMaxRect(least.x, least.y, most.x, most.y);
    }

    public void Dispose()
    {
        _buffer?.Dispose();
        _buffer = null;
        // Makes the next Update build everything again, and with it a new buffer, so drawing after
        // this still works.
        _stale = true;
    }
}
