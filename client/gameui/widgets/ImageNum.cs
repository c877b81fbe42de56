using System.Globalization;
using Engine;
using Q7B3.Res;
using Q7B3.UI;

/// <summary>A number with a picture for each character. The layout group on its object puts them in a row.</summary>
public class ImageNum : Component
{
    public enum AlignMode { Left, Right, Center }

    public AlignMode alignMode;

    [Stored] string m_NumResPath = "";
    [Stored] float m_Num;
    [Stored] string m_NumFormat = "";

    /// <summary>The folder of the pictures: "0" to "9", "-" and "dot".</summary>
    public string numResPath
    {
        get => m_NumResPath;
        set
        {
            m_NumResPath = value;
            Rebuild();
        }
    }

    public float num
    {
        get => m_Num;
        set
        {
            m_Num = value;
            Rebuild();
        }
    }

    /// <summary>Counts from the next number on.</summary>
    public void SetNumFormat(string format) => m_NumFormat = format;

    protected override void OnCreated()
    {
        if (Transform.Count == 0 && m_NumResPath != "") Rebuild();
    }

    void Rebuild()
    {
        while (Transform.Count > 0) DestroyNow(Transform[Transform.Count - 1].Owner);

        // Seven digits are all that a float is sure of
        string text = string.IsNullOrEmpty(m_NumFormat) ? m_Num.ToString("G7", CultureInfo.InvariantCulture) : m_Num.ToString(m_NumFormat, CultureInfo.CurrentCulture);
        IAtlasLoader atlases = ResManager.Instance.atlasLoader;
        foreach (char character in text)
        {
            string name = character == '.' ? "dot" : character.ToString();
            Sprite? sprite = atlases.GetSprite($"{m_NumResPath}/{name}");
            if (sprite == null || sprite == atlases.defaultSprite) continue;

            B3Image image = new SceneObject(name, Transform) { Layer = Owner.Layer }.AddComponent<B3Image>();
            image.Sprite = sprite;
            image.SetNativeSize();
        }
    }

    public void OnAlignModeChanged() => ResetAlignPivot(alignMode);

    public void ResetAlignPivot(AlignMode mode) => Transform.Pivot = new(mode switch { AlignMode.Left => 0, AlignMode.Right => 1, _ => 0.5f }, 1);
}
