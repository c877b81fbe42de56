/*
 * Shows a label's text by key and keeps it current. From creation to destruction it is listed with
 * TranslatorManager, which calls UpdateByKey when the language changes. Placeholder values live in
 * a dictionary borrowed from that manager's pool, so they survive a language change and go back
 * when the key is replaced or the label is destroyed.
 */
using Engine;
using VTPublic.XQ.International;

namespace VTPublic.UI;

/// <summary>A text in the player's language, by its key.</summary>
public class PubText : Label, ITranslatorUIControl
{
    static readonly PubLog m_logger = new("pubui");

    public string LanKey = "";
    public string VTLanKey { get => LanKey; set => LanKey = value; }

    /// <summary>Shows the key itself, such as a player's name.</summary>
    public bool isCancelTranslated;
    /// <summary>
    /// Setting this does not refresh the text; the next UpdateByKey reads it.
    /// </summary>
    public bool IsCancelTranslated { get => isCancelTranslated; set => isCancelTranslated = value; }

    Dictionary<string, string>? valueDir;

    protected override void OnCreated()
    {
        TranslatorManager.Instance.AddComList(this);
        UpdateByKey();
    }

    protected override void OnDestroyed()
    {
        TranslatorManager.Instance.RemoveComList(this);
        DropValues();
    }

    public virtual void SetKey(string key)
    {
        LanKey = key;
        DropValues();
        UpdateByKey();
    }

    /// <param name="values">Values by placeholder, such as "{0}"; they are copied.</param>
    public virtual void SetKey(string key, Dictionary<string, string>? values)
    {
        LanKey = key;
        // The old values go back first, so the pool may hand out the same dictionary again,
        // emptied.
        DropValues();
        if (values != null)
        {
            valueDir = TranslatorManager.Instance.GetNullDict();
            foreach ((string name, string value) in values) valueDir.Add(name, value);
        }
        UpdateByKey();
    }

    void DropValues()
    {
        if (valueDir != null) TranslatorManager.Instance.RecycleDic(valueDir);
        // The reference must go, since the recycled dictionary may soon hold another text's
        // values.
        valueDir = null;
    }

    /// <summary>
    /// With translation cancelled, placeholders in the key stay unfilled too.
    /// </summary>
    public virtual void UpdateByKey() => Text = isCancelTranslated ? LanKey : GetTextString();

    public string GetTextString()
    {
        if (string.IsNullOrEmpty(LanKey)) return "";

        string text = TranslatorManager.Instance.GetTranslateTextByParam(LanKey, valueDir);
        return text != "" ? text : LanKey;
    }

    /// <summary>Tells where in its template a text without translation stands.</summary>
    public void DebugWarn()
    {
        string path = "";
        // Runs from the nearest parent outwards, so a label in B within A logs "B/A/".
        for (Transform? above = Transform.Parent; above != null; above = above.Parent) path += above.Name + "/";
        m_logger.Warning("预制体这个路径的text的key找不到报错:{0}", path);
    }
}
