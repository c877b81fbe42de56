namespace Q7B3.UI.UIAnimation.Clip;

/// <summary>The kinds of animations, the first to be played first.</summary>
public enum UIAnimationClipType
{
    Timeline,
    Animator,
    Currency,
}

/// <summary>An animation that a template lists.</summary>
public class UIAnimationClip
{
    public int animationType;
}
