/*
 * Draws a row of textured quads as one mesh, rebuilt in camera space for each camera about to
 * render. DrawWithCamera hangs on the static Camera.BeforeRender while the component is enabled.
 * It settles visibility first, then moves the fade by it, and only then asks ShouldDraw and calls
 * Build, as each step reads what the one before stored. Visibility and fade are kept per camera,
 * since one may see the light while another doesn't.
 */
using Engine;

/// <summary>Sits on a light and draws its flare for each camera that sees it. With a collider, other colliders can hide it.</summary>
public class LensFlare : Component
{
    const float Depth = 100;        // units before the camera

    public LensFlareAsset? lensFlareAsset;

    Collider? _coll;
    Material? _material;
    Mesh _mesh = null!;

    protected override void OnCreated()
    {
        _coll = Owner.GetComponent<Collider>();
        _material = PipelineShaders.MaterialOf("Hidden/VTLensFlare");
        _mesh = new Mesh();
        if (_material != null && lensFlareAsset != null) _material.Values.Set("_MainTex", lensFlareAsset.texture);
    }

    /// <summary>Whether cameras are drawn by a pipeline of passes. The engine has no other way.</summary>
    public static bool IsSRP() => true;

    protected override void OnEnabled() => Camera.BeforeRender += DrawWithCamera;

    protected override void OnDisabled() => Camera.BeforeRender -= DrawWithCamera;

    protected override void OnDestroyed()
    {
        Destroy(_material);
        Destroy(_mesh);
    }

    public void DrawWithCamera(Camera camera)
    {
        if (_material == null || lensFlareAsset == null) return;

        UpdateVisibility(camera);
        UpdateNormalizeTime(camera);
        Vector3 seen = camera.View.Point(Transform.Position);
        // A hidden flare is still drawn until its fade reaches 0. A light level with the camera or
        // behind it is left out, as z = 0 would divide by zero below.
        if (!ShouldDraw(camera) || seen.z <= 0) return;

        // Moves the point along the line of sight to depth 100: (10, 5, 50) becomes (20, 10, 100).
        Build(lensFlareAsset, seen * (Depth / seen.z), _normalizedTime.Get(camera));
        camera.DrawMesh(_mesh, Matrix.Identity, _material, Owner.Layer);
    }

    readonly PreCameraData<bool> _preVisible = new(), _visible = new();
    readonly PreCameraData<float> _normalizedTime = new();

    public void UpdateVisibility(Camera camera)
    {
        Vector3 eye = camera.Transform.Position, light = Transform.Position;
        bool inView = camera.WorldToViewport(light) is { x: > 0 and < 1, y: > 0 and < 1, z: > 0 };
        // The ray from the eye has to come back with this very collider; any other answer counts
        // as hiding the light.
        _visible.Set(camera, inView && (_coll == null || Physics.Cast(new Ray { Origin = eye, Direction = light - eye }) == _coll));
    }

    public void UpdateNormalizeTime(Camera camera)
    {
        bool visible = _visible.Get(camera);
        float fadeTime = lensFlareAsset.Living()?.fadeTime ?? 0;
        // A change of visibility restarts the fade at 0 or 1, wherever it stood. With a fadeTime
        // of 0.5 and a frame of 0.1 seconds the step is 0.2, so a flare coming into view goes 0.2,
        // 0.4 and so on.
        float time = visible == _preVisible.Get(camera) ? _normalizedTime.Get(camera) : visible ? 0 : 1;
        // A fade time near zero, or no asset, ends the fade in one frame and avoids the division.
        float step = MathF.Abs(fadeTime) < 1e-6f ? 1 : Clock.Delta / fadeTime;
        _preVisible.Set(camera, visible);
        _normalizedTime.Set(camera, Math.Clamp(visible ? time + step : time - step, 0, 1));
    }

    public bool ShouldDraw(Camera camera) => _visible.Get(camera) || _normalizedTime.Get(camera) > 0;

    static readonly Vector2[] Corners = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];

    Vector3[] _vertices = [];
    Vector2[] _uvs = [];
    Color[] _colors = [];

    /// <param name="light">Where the camera sees it, at the flare's depth.</param>
    void Build(LensFlareAsset asset, Vector2 light, float time)
    {
        if (_vertices.Length != 4 * asset.elements.Length) MakeRoom(asset.elements.Length);

        // The fade eases in and out: a time of 0.25 gives 0.0625 * 2.5, about 0.16. The angle goes
        // from degrees to radians.
        float fade = time * time * (3 - 2 * time), angle = Vector2.SignedAngle(light, Vector2.right) * 0.017453292f;
        int at = 0;
        foreach (LensFlareElement element in asset.elements)
        {
            (float sin, float cos) = element.rotateTowardsLensCenter ? MathF.SinCos(angle) : (0, 1);
            Vector2 center = light * (1 - element.distance);
            Vector2 size = new Vector2(element.aspectRatio * asset.aspectRatio, 1) * (element.size * asset.scale * fade);
            Vector4 piece = asset.GetElementTillingOffset(element.textureId);
            foreach (Vector2 corner in Corners)
            {
                Vector2 way = corner * 2 - Vector2.one, place = center + size * new Vector2(way.x * cos + way.y * sin, way.y * cos - way.x * sin);
                _vertices[at] = new Vector3(place.x, place.y, Depth);
                _uvs[at] = new Vector2(corner.x * piece.x + piece.z, corner.y * piece.y + piece.w);
                _colors[at++] = element.tint * asset.tint * (element.intensity * asset.intensity);
            }
        }
        (_mesh.Vertices, _mesh.Uv, _mesh.Colors) = (_vertices, _uvs, _colors);
        // The vertices are in camera space, so their own extent says nothing about the place in
        // the world; a huge box stands in for it while there is something to show.
        _mesh.Bounds = new Bounds { Center = Transform.Position, Extents = Vector3.one * (time > 0 ? 999999 : 0.00001f) / 2 };
    }

    void MakeRoom(int quads)
    {
        (_vertices, _uvs, _colors) = (new Vector3[4 * quads], new Vector2[4 * quads], new Color[4 * quads]);
        // Two triangles for each quad: quad 1 gets 4, 5, 6 and 4, 6, 7.
        _mesh.Triangles = [[.. Enumerable.Range(0, quads).SelectMany(quad => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => 4 * quad + corner))]];
    }
}
