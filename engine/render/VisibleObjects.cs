/*
 * Gathers the mesh parts that a camera or a light can see and draws those that a filter takes.
 * Collect comes first: Find tests renderers by layer and bounds, then AddParts turns them into one
 * entry for each drawable list of triangles and sorts these. Draw can then run several times over
 * the same entries with different filters. The lists are reused, so each Collect replaces what the
 * one before it found.
 */
namespace Engine;

/// <summary>The parts of meshes that one camera sees.</summary>
sealed class VisibleObjects
{
    /// <summary>What shaders call their pass for depth and shadows. Those without one are drawn plainly there.</summary>
    internal const string DepthPass = "Depth";

    readonly record struct Part(Matrix Place, Mesh Mesh, int Index, Material Material, int Layer, int Queue, float Distance);

    /// <summary>
    /// Within a queue, parts of one shader come together if batching is on, and only then does
    /// distance count; with it off, Batch is 0 for all and distance decides alone.
    /// </summary>
    static readonly Comparison<Part> _frontToBack = static (a, b) => (a.Queue, Batch(a), a.Distance).CompareTo((b.Queue, Batch(b), b.Distance));
    static readonly Comparison<Part> _backToFront = static (a, b) => a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue) : b.Distance.CompareTo(a.Distance);

    static int Batch(in Part part) => Rendering.Batches ? part.Material.Shader.Id : 0;

    readonly List<Part> _parts = [];
    readonly List<Renderer> _seen = [];
    Shader? _replacement;
    bool _sortedBackToFront;

    /// <summary>What the camera sees. Who listens may still change it, so that is asked first.</summary>
    internal void Collect(Camera camera, Shader? replacement)
    {
        _replacement = replacement;
        Find(camera.Projection * camera.View, camera.Layers);
        foreach (var renderer in _seen)
            Handlers.Call<IBeforeDraw, Camera>(renderer.Owner, camera, static (listener, camera) => listener.OnBeforeDraw(camera));
        // Parts are read only after the listeners ran, so guests, meshes and materials they change
        // still count in this picture.
        _parts.Clear();
        AddGuests(camera);
        AddParts(camera.View);
    }

    void AddGuests(Camera camera)
    {
        foreach ((Mesh mesh, Matrix place, Material material, int layer) in camera.Guests)
        {
            // Layers holds a bit for each layer: with 8, only layer 3 passes. Guests get no test
            // against the view.
            if (!mesh || !material || (camera.Layers >> layer & 1) == 0) continue;

            float distance = camera.View.Point(place.Point(mesh.Bounds.Center)).z;
            for (int i = 0; i < mesh.Triangles.Count; i++) _parts.Add(new Part(place, mesh, i, material, layer, material.Queue, distance));
        }
        // Guests last for one Collect and must be added again for the next, even those skipped
        // above.
        camera.Guests.Clear();
    }

    /// <summary>What a light sees.</summary>
    internal void Collect(Matrix view, Matrix projection)
    {
        // All bits are set in -1, so no layer is left out.
        Find(projection * view, -1);
        _parts.Clear();
        AddParts(view);
    }

    void Find(in Matrix toClip, int layers)
    {
        _seen.Clear();
        foreach (var renderer in Renderer.All)
            if ((layers >> renderer.Owner.Layer & 1) != 0 && renderer.Drawn && Touches(toClip, renderer.Bounds)) _seen.Add(renderer);
    }

    void AddParts(in Matrix view)
    {
        foreach (var renderer in _seen) Add(renderer, view.Point(renderer.Bounds.Center).z);
        _parts.Sort(_frontToBack);
        _sortedBackToFront = false;
    }

    void Add(Renderer renderer, float distance)
    {
        // Asked again, since a listener may have taken the mesh away after Find saw it.
        var mesh = renderer.Drawn;
        if (!mesh) return;

        var materials = renderer.SharedMaterials;
        // A mesh with three lists of triangles and two materials draws only the first two.
        for (int i = 0; i < mesh.Triangles.Count && i < materials.Length; i++)
        {
            var material = materials[i];
            if (material != null) _parts.Add(new Part(renderer.Transform.ToWorld, mesh, i, material, renderer.Owner.Layer, material.Queue, distance));
        }
    }

    /// <summary>False if the box lies wholly beyond one side of what the camera sees.</summary>
    static bool Touches(in Matrix toClip, Bounds box)
    {
        for (int axis = 0; axis < 3; axis++)
            if (IsBeyond(toClip, box, axis, 1) || IsBeyond(toClip, box, axis, -1)) return false;
        return true;
    }

    static bool IsBeyond(in Matrix toClip, Bounds box, int axis, int side)
    {
        // The plane's distance, for the corner that lies farthest inside
        float Along(in Matrix m, int column) => m[3, column] + side * m[axis, column];

        // Seen from the plane x + 1 = 0, a box with centre -3 and extent 1 gives -2 + 1 = -1 and
        // is beyond; with extent 2 it gives 0 and still touches.
        float x = Along(toClip, 0), y = Along(toClip, 1), z = Along(toClip, 2);
        float middle = x * box.Center.x + y * box.Center.y + z * box.Center.z + Along(toClip, 3);
        return middle + MathF.Abs(x) * box.Extents.x + MathF.Abs(y) * box.Extents.y + MathF.Abs(z) * box.Extents.z < 0;
    }

    internal void Draw(in DrawFilter filter, in Matrix toClip)
    {
        // Sorts only if the last order was the other one; AddParts leaves the parts front to back.
        if (filter.BackToFront != _sortedBackToFront)
        {
            _sortedBackToFront = filter.BackToFront;
            _parts.Sort(_sortedBackToFront ? _backToFront : _frontToBack);
        }

        foreach (var part in _parts)
        {
            if (!filter.Takes(part.Layer, part.Queue)) continue;

            var material = filter.Override ? filter.Override : part.Material;
            var shader = _replacement ? _replacement : material.Shader;
            // Only the depth pass has a substitute; for any other pass that the shader lacks, the
            // part is skipped.
            var pass = shader.FindPass(filter.ShaderPass) ?? (filter.ShaderPass == DepthPass ? Painter.DepthShader.Passes[0] : null);
            if (pass != null) Painter.Draw(part.Mesh, part.Index, part.Place, toClip, pass, material, shader);
        }
    }
}
