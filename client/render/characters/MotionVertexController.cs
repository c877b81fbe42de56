using Engine;

/// <summary>Stretches a model back along the way that it has come, through its materials.</summary>
public class MotionVertexController : Component
{
    public const int SampleCount = 32;
    const string MotionDir = "_MotionDir", LengthSamples = "_MotionSamples", MotionParam1 = "_MotionParam1", MotionParam2 = "_MotionParam2";

    static readonly Vector4 NoStretch = new(0, 1, 0, 0);

    /// <summary>Each is the component's own place if missing.</summary>
    public Transform? top, bottom;
    public bool useNoise = true;
    public float maxLength = 2, speed = 1;

    /// <summary>How far the model stretches, from its bottom to its top.</summary>
    public Curve lengthCurve = new();

    /// <summary>With w above 0, it stretches against x and z, however it moves.</summary>
    public Vector4 customDir;

    [NotStored] public float[] lengthSamples = [];
    [NotStored] public List<Material> mats = [];

    Vector3 lastPos, newPos, dir;
    bool finished = true, enabled = true;
    float t;

    public bool Enable
    {
        get => enabled;
        set
        {
            enabled = value;
            if (value) SetMotionStart();
            else SetMotionEnd();
        }
    }

    public void SetMotionStart()
    {
        if (finished) (finished, t, lastPos, newPos) = (false, 0, GetTopPos(), GetTopPos());
    }

    public void SetMotionEnd()
    {
        if (finished) return;

        (finished, t, lastPos, newPos) = (true, 0, GetTopPos(), GetTopPos());
        foreach (Material material in mats) material.Values.Set(MotionDir, NoStretch);
    }

    protected override void OnFrame()
    {
        if (!enabled || finished) return;

        newPos = GetTopPos();
        t += Clock.Delta * speed * Clock.Scale;
        if (t >= 0.99f) SetMotionEnd();
        UpdateMotionVertex();
    }

    public void UpdateMotionVertex()
    {
        lastPos = Vector3.Lerp(lastPos, newPos, t);
        dir = ((lastPos - newPos) with { y = 0 }).normalized;

        Vector3 way = (customDir.w > 0 ? -new Vector3(customDir.x, 0, customDir.z).normalized : dir) * CalculateDistance(t), low = GetBottomPos(), high = GetTopPos();
        foreach (Material material in mats)
        {
            material.Values.Set(MotionDir, new Vector4(way.x, way.y, way.z, enabled && !finished ? 1 : 0));
            material.Values.Set(MotionParam1, new Vector4(low.x, low.y, low.z, useNoise ? 1 : 0));
            material.Values.Set(MotionParam2, new Vector4(high.y, high.y, high.z, SampleCount));
        }
    }

    /// <summary>0 at the start and the end of a stretch, 1 half way.</summary>
    public float CalculateDistance(float t) => Math.Max(0, 1 - (2 * t - 1) * (2 * t - 1));

    public Vector3 GetTopPos() => (top.Living() ?? Transform).Position;

    public Vector3 GetBottomPos() => (bottom.Living() ?? Transform).Position;

    // Materials

    public void InitSelfMaterials() => InitByRendererList(Owner.GetComponents<Renderer>());

    public void InitSelfAndChildrenMaterials() => InitByRendererList(Owner.FindAllBelow<Renderer>());

    public void InitByRendererList(List<Renderer> renderers)
    {
        if (renderers.Count == 0) return;

        SampleLengthDatas(SampleCount);
        InitMaterials([.. renderers.SelectMany(renderer => renderer.Materials).OfType<Material>()]);
    }

    public void InitMaterials(List<Material> materials)
    {
        if (materials.Count == 0) return;

        foreach (Material material in mats) material.Values.Set(MotionDir, NoStretch);
        mats = materials.FindAll(material => material.Has(MotionDir));
        foreach (Material material in mats) material.Values.Set(LengthSamples, lengthSamples);
    }

    public void SampleLengthDatas(int count) => GetSamples(count);

    /// <summary>The largest becomes <see cref="maxLength"/>.</summary>
    public void GetSamples(int count)
    {
        const float Least = 0.001f;
        if (lengthCurve.Count == 0) return;

        if (lengthSamples.Length != count) lengthSamples = new float[count];
        float largest = Least;
        for (int i = 0; i < count; i++) largest = Math.Max(largest, lengthSamples[i] = lengthCurve.Evaluate(lengthCurve[^1].Time * i / count));
        for (int i = 0; i < count && largest > Least; i++) lengthSamples[i] *= maxLength / largest;
    }
}
