using Engine;

/// <summary>Tints the scenery below it for a slow moment.</summary>
public class BulletTimeController : Component
{
    public Color color;
    public float speed = 2;     // of the level, a second

    /// <summary>What <see cref="TipsShaders"/> has found.</summary>
    public List<Renderer> targetRenderer = [];

    float curValue, d;

    public void SetKey(bool open)
    {
        ShaderValues.Global.Set("_Is_UseDivertColor", open ? 1 : 0);
        ShaderValues.Global.Set("_Is_UseDivertColor2", open ? 1 : 0);
        (curValue, d) = (Math.Clamp(curValue, 0, 1), open ? 1 : -1);
    }

    protected override void OnFrame()
    {
        curValue += Clock.Delta * speed * d;
        ShaderValues.Global.Set("_DivertLevel1", Math.Clamp(curValue, 0, 1));
        ShaderValues.Global.Set("_DivertLevel2", Math.Clamp(curValue, 0, 1));
    }

    public void UpdateColor()
    {
        foreach (Renderer renderer in Owner.FindAllBelow<Renderer>())
        {
            Material? material = renderer.SharedMaterials.FirstOrDefault();
            if (material == null) continue;

            material.Values.Set("_DivertColor", color);
            material.Values.Set("_DivertColor2", color);
        }
    }

    /// <summary>For authors: lists the renderers that can't be tinted, once for each colour that their shader lacks.</summary>
    public void TipsShaders()
    {
        List<Renderer> all = Owner.FindAllBelow<Renderer>();
        targetRenderer = [.. all.Where(renderer => Lacks(renderer, "_DivertColor2")), .. all.Where(renderer => Lacks(renderer, "_DivertColor"))];
    }

    static bool Lacks(Renderer renderer, string property) => renderer.SharedMaterials.FirstOrDefault() is var material && (material == null || !material.Has(property));
}
