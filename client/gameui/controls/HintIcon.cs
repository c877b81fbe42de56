using Engine;
using Q7B3.Res;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>Gives a control's hint the picture of its button, as it looks on the gamepad that is plugged in.</summary>
struct HintIcon
{
    bool isAlreadyLoad;

    /// <summary>Another gamepad may be there the next time.</summary>
    internal void Forget() => isAlreadyLoad = false;

    internal void Load(SceneObject? hint, BindBtn button)
    {
        if (isAlreadyLoad || hint == null || button == BindBtn.Null || !HandleInputManager.IsActiveHandle()) return;

        isAlreadyLoad = true;
        Image? image = hint.GetComponent<Image>();
        if (image != null && HandleBind.BtnToName.TryGetValue(HandleBind.BtnToString[button], out string? name))
            image.Sprite = ResManager.Instance.atlasLoader.GetSprite(HandleBind.GetCurPlatTexturePath() + name);
    }
}
