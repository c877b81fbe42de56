using Engine;
using Q7B3.Res;

/// <summary>Leaves still copies of a character behind it, which fade.</summary>
public class ModelPhantomGenerater : Component
{
    public class PhantomUnit
    {
        public float life, m_Timer;
        public required SceneObject root;

        /// <summary>Those that were baked for it.</summary>
        public List<Mesh> meshs = [];
        public Material? mats;
        public string matPoolName = "";
    }

    const float Endless = -1;
    const string m_ValueCount = "_Value";

    /// <summary>Seconds: of one afterimage, between two, and left of the whole effect.</summary>
    public float phantomLife = 0.3f, interval = 0.1f, effectLife;
    public Material? phantomMat;
    public bool active;

    readonly List<Renderer> m_Renderers = [];
    readonly List<PhantomUnit> m_Phantoms = [];
    readonly Dictionary<string, Queue<Material>> m_PhantomTypeMap = [];
    string m_currMatName = "";
    float m_IntervalTime;

    /// <summary>An effect that would last longer keeps its time and its look, and only takes the renderers.</summary>
    /// <param name="totalLife">-1 for no end.</param>
    public void Start(IEnumerable<Renderer> renderers, float totalLife, string matPath, float phantomLife, float interval)
    {
        m_Renderers.Clear();
        m_Renderers.AddRange(renderers);
        active = true;
        if (effectLife == Endless || (totalLife != Endless && effectLife > totalLife)) return;

        (effectLife, this.phantomLife, this.interval) = (totalLife, phantomLife, interval);
        (m_currMatName, phantomMat) = (matPath, ResManager.Instance.Load<Material>(matPath));
    }

    protected override void OnAfterFrame()
    {
        for (int i = m_Phantoms.Count - 1; i >= 0; i--)
            if (!Fade(m_Phantoms[i])) m_Phantoms.RemoveAt(i);
        if (!active) return;

        m_IntervalTime += Clock.Delta;
        if (interval <= m_IntervalTime)
        {
            m_IntervalTime -= interval;
            CreaterPhantom();
        }

        if (effectLife != Endless && (effectLife -= Clock.Delta) <= 0) (active, effectLife) = (false, 0);
    }

    /// <summary>Whether anything is left of it.</summary>
    bool Fade(PhantomUnit unit)
    {
        unit.m_Timer += Clock.Delta;
        float left = 1 - unit.m_Timer / unit.life;
        if (unit.mats != null) unit.mats.Values.Set(m_ValueCount, left);
        if (left > 0) return true;

        Release(unit);
        return false;
    }

    void Release(PhantomUnit unit)
    {
        Destroy(unit.root);
        unit.meshs.ForEach(Destroy);
        if (unit.mats != null) m_PhantomTypeMap[unit.matPoolName].Enqueue(unit.mats);
    }

    public void CreaterPhantom()
    {
        var unit = new PhantomUnit { life = phantomLife, root = new SceneObject("phantom"), matPoolName = m_currMatName, mats = TakeMaterial() };
        (unit.root.Transform.Position, unit.root.Transform.Rotation) = (Transform.Position, Transform.Rotation);
        m_Renderers.RemoveAll(static renderer => renderer == null);
        foreach (Renderer renderer in m_Renderers) Freeze(renderer, unit);
        m_Phantoms.Add(unit);
    }

    Material? TakeMaterial()
    {
        if (!m_PhantomTypeMap.TryGetValue(m_currMatName, out Queue<Material>? pool)) m_PhantomTypeMap[m_currMatName] = pool = [];
        if (!pool.TryDequeue(out Material? material) && phantomMat != null) material = Copy(phantomMat);
        if (material != null) material.Values.Set(m_ValueCount, 1);
        return material;
    }

    static void Freeze(Renderer renderer, PhantomUnit unit)
    {
        Mesh? mesh = renderer is MeshRenderer plain ? plain.Mesh : null;
        if (renderer is SkinnedMeshRenderer skinned)
        {
            skinned.Bake(mesh = new Mesh());
            unit.meshs.Add(mesh);
        }
        if (mesh == null) return;

        var still = new SceneObject(renderer.Name, unit.root.Transform).AddComponent<MeshRenderer>();
        (still.Mesh, still.SharedMaterials) = (mesh, [.. mesh.Triangles.Select(_ => unit.mats)]);
        Transform from = renderer.Transform, to = still.Transform;
        (to.Position, to.Rotation, to.LocalScale) = (from.Position, from.Rotation, from.WorldScale);
    }

    protected override void OnDestroyed()
    {
        m_Phantoms.ForEach(Release);
        m_Phantoms.Clear();
        foreach (Material material in m_PhantomTypeMap.Values.SelectMany(pool => pool)) Destroy(material);
        m_PhantomTypeMap.Clear();
    }
}
