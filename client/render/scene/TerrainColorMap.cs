using Engine;

/// <summary>Lays a picture over the ground from above, for the shaders of all that grows or stands on it.</summary>
public class TerrainColorMap : Component
{
    public Texture? colorMap;
    public float colorMapStrength;
    public float colorMapHeight;
    public List<SceneObject?> terrainObjects = [];

    protected override void OnEnabled() => SetActive();

    protected override void OnStarted() => SetActive();

    protected override void OnDisabled() => DisableGlobally();

    public void SetActive()
    {
        if (colorMap != null) Publish(colorMap, colorMapStrength, colorMapHeight, BoundsToUV(GetTerrainBounds(terrainObjects)));
    }

    public static void DisableGlobally() => Publish(null, 0, 0, Vector4.zero);

    static void Publish(Texture? map, float strength, float height, Vector4 place)
    {
        ShaderValues global = ShaderValues.Global;
        global.Set("_TerrainColorMap", map);
        global.Set("_ColorMapStrength", strength);
        global.Set("_ColorMapHeight", height);
        global.Set("_ColorMapParam", place);
    }

    /// <summary>The map is square: the width along x serves both axes.</summary>
    public static Vector4 BoundsToUV(Bounds bounds) => new(bounds.Min.x, bounds.Min.z, 1 / (2 * bounds.Extents.x), 1);

    /// <summary>A corner that reaches farther on any axis replaces the earlier one as a whole. Baked maps rely on that.</summary>
    public static Bounds GetTerrainBounds(List<SceneObject?> objects)
    {
        Vector3 min = Vector3.one * 4096, max = Vector3.zero;
        foreach (SceneObject? ground in objects)
        {
            if (ground == null) continue;

            var terrain = ground.GetComponent<Terrain>();
            var mesh = ground.GetComponent<MeshRenderer>();
            if (terrain == null && mesh == null) continue;

            (Vector3 low, Vector3 high) = terrain != null ? (ground.Transform.Position, ground.Transform.Position + terrain.Size) : (mesh!.Bounds.Min, mesh.Bounds.Max);
            if (terrain != null ? Most(high - max) >= 0 : Most(high - max) > 0) max = high;
            if (Most(min - low) > 0) min = low;
        }

        var bounds = Bounds.Between(min, max);
        bounds.Extents.y = MathF.Max(bounds.Extents.y, 1);
        return bounds;
    }

    static float Most(Vector3 v) => MathF.Max(v.x, MathF.Max(v.y, v.z));
}
