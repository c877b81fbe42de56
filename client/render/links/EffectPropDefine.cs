using Engine;

public enum EffectDetailLevel { Low, Mid, High }

/// <summary>How an effect plays, and what of it shows from which level of detail on.</summary>
public class EffectPropDefine : Component
{
    /// <summary>Effects that are there already follow at their <see cref="RefreshEffectDetails"/>.</summary>
    public static EffectDetailLevel effectLevel { get; set; } = EffectDetailLevel.High;

    public bool isAutoPlay;
    public float playTime;
    public List<SceneObject?> midLevelEffects = [], highLevelEffects = [];

    protected override void OnCreated() => RefreshEffectDetails();

    public void RefreshEffectDetails()
    {
        Show(midLevelEffects, EffectDetailLevel.Mid);
        Show(highLevelEffects, EffectDetailLevel.High);
    }

    static void Show(List<SceneObject?> details, EffectDetailLevel from)
    {
        foreach (SceneObject? detail in details)
            if (detail != null) detail.Active = effectLevel >= from;
    }
}
