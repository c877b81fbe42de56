namespace Q7B3.UI.UIAnimation.Clip;

/// <summary>Where a template has several animations of one type, the lowest kind plays.</summary>
public enum UIAnimationClipType { Timeline = 0, Animator = 1, Currency = 2 }

public static class UIAnimationClipTypeUtil
{
    static UIAnimationClipType[]? m_Priority;

    public static UIAnimationClipType[] GetAnimationPriority() => m_Priority ??= Enum.GetValues<UIAnimationClipType>();
}
