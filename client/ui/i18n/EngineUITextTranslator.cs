using Engine;

namespace VTPublic.XQ.International;

/// <summary>Gives the plain text beside it back its first wording, in the language's font, each time it is shown.</summary>
public class EngineUITextTranslator : Component
{
    Label? textCom;
    string key = "";

    protected override void OnCreated()
    {
        textCom = Owner.GetComponent<Label>();
        if (textCom != null) key = textCom.Text;
    }

    protected override void OnEnabled()
    {
        if (textCom == null) return;

        if (key != "") textCom.Text = key;
        Font? font = Localize.GetFont();
        if (font != null) textCom.Font = font;
    }
}
