/*
 * Keeps quads in one list, ordered so that reuse needs to look only at its end. CreateFootPrint
 * takes an item from GetIdleItem, places it and shows it; Update counts its life down, hides it at
 * zero and moves it last, where a later GetIdleItem picks it up. Update has to run each frame, or
 * nothing expires and the pool grows with each step. Release destroys the objects and their
 * meshes.
 */
using Engine;

/// <summary>A pool of prints on the ground. Their shader fades them: its second coordinates are the time of the step and the life.</summary>
public class FootPrintManager
{
    public class FootPrintItem
    {
        public required SceneObject go;
        public required MeshRenderer renderer;
        public required Mesh mesh;

        /// <summary>Seconds left.</summary>
        public float life;
    }

    const float Height = 0.01f;

    /// <summary>
    /// Half a unit wide and one long; the scale of 0.5 in CreateFootPrint makes it 0.25 by 0.5.
    /// </summary>
    static readonly Vector3[] m_VertexCache = [new(-0.25f, 0, -0.5f), new(-0.25f, 0, 0.5f), new(0.25f, 0, 0.5f), new(0.25f, 0, -0.5f)];
    static readonly Vector2[] m_UVCache = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    static readonly int[] m_TriangleCache = [0, 1, 2, 2, 3, 0];

    /// <summary>The newest first, the expired ones last.</summary>
    readonly List<FootPrintItem> m_Footprints = [];

    public void CreateFootPrint(float life, Vector3 position, Quaternion rotation, Material? material)
    {
        FootPrintItem item = GetIdleItem(life);
        Transform place = item.go.Transform;
        (place.Position, place.Rotation, place.LocalScale) = (new Vector3(position.x, Height, position.z), rotation, Vector3.one * 0.5f);
        item.renderer.SharedMaterials = [material];
        item.go.Active = true;
    }

    public FootPrintItem GetIdleItem(float life)
    {
        ForgetDestroyed();
        // If the last item still lives, no other has expired either, so a new one is made.
        FootPrintItem item = m_Footprints is [.., { life: <= 0 } expired] ? expired : NewItem();
        m_Footprints.Remove(item);
        m_Footprints.Insert(0, item);

        var placed = new Vector2(Clock.Time, life);    // the shaders' _Time.y
        item.mesh.Uv2 = [placed, placed, placed, placed];
        item.life = life;
        return item;
    }

    /// <summary>
    /// Each item needs a mesh of its own, because Uv2 carries its own time and life.
    /// </summary>
    static FootPrintItem NewItem()
    {
        var go = new SceneObject("FootPrint");
        var renderer = go.AddComponent<MeshRenderer>();
        renderer.Mesh = new Mesh { Vertices = m_VertexCache, Uv = m_UVCache, Triangles = [m_TriangleCache] };
        return new FootPrintItem { go = go, renderer = renderer, mesh = renderer.Mesh };
    }

    /// <summary>A change of scene takes their objects, but not their meshes.</summary>
    void ForgetDestroyed()
    {
        foreach (FootPrintItem item in m_Footprints)
            if (item.go == null) EngineObject.Destroy(item.mesh);
        m_Footprints.RemoveAll(static item => item.go == null);
    }

    public void Update()
    {
        ForgetDestroyed();
        // Backwards, since moving an item to the end shifts only those already visited.
        for (int i = m_Footprints.Count - 1; i >= 0; i--)
        {
            FootPrintItem item = m_Footprints[i];
            // Hidden items are skipped, so expired ones keep their life of 0.
            if (!item.go.Active || (item.life -= Clock.Delta) > 0) continue;

            (item.life, item.go.Active) = (0, false);
            m_Footprints.RemoveAt(i);
            m_Footprints.Add(item);
        }
    }

    public void Release()
    {
        foreach (FootPrintItem item in m_Footprints)
        {
            EngineObject.Destroy(item.go);
            EngineObject.Destroy(item.mesh);
        }
        m_Footprints.Clear();
    }
}
