using Engine;
using VTPublic.XQ.International;

namespace VTPublic.UI;

/// <summary>A picture by its path, or by a key whose path differs between languages.</summary>
public class PubImage : Image, ITranslatorUIControl
{
    public string LanKey = "";
    public string VTLanKey { get => LanKey; set => LanKey = value; }

    /// <summary>Other than on a text, this switches the look-up on.</summary>
    public bool isCancelTranslated;
    public bool IsCancelTranslated { get => isCancelTranslated; set => isCancelTranslated = value; }

    protected override void OnCreated()
    {
        TranslatorManager.Instance.AddComList(this);
        UpdateByKey();
    }

    protected override void OnDestroyed() => TranslatorManager.Instance.RemoveComList(this);

    public virtual void SetKey(string key)
    {
        LanKey = key;
        UpdateByKey();
    }

    /// <summary>The template's picture stays where the game has none.</summary>
    public virtual void UpdateByKey()
    {
        if (string.IsNullOrEmpty(LanKey)) return;

        string path = isCancelTranslated ? TranslatorManager.Instance.LoadLanguageSprite(LanKey) : LanKey;
        Sprite? found = PubInterfaceMgr.Instance.GetPubInterface()?.LoadSprite(path.Replace('\\', '/'));
        if (found != null) Sprite = found;
    }
}
