using Engine;
using Q7B3.UI.UIAnimation.Clip;

namespace Q7B3.UI.UIAnimation.CurrencyAnimations;

/// <summary>An entrance, or in reverse an exit, of the parts of a layout.</summary>
[Stored]
public class UICurrencyAnimationCom : UIAnimationClip
{
    public CurrencyAnimation? currencyAnimation;
    public bool Reverse;

    public override UIAnimationClipType clipType => UIAnimationClipType.Currency;

    public string GetAnimationName() => currencyAnimation.Living()?.animationName ?? "NULL";
}
