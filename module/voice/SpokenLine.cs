/*
 * Turns chat lines that hold a voice clip into bubbles, evidence for reports and summaries. Fill
 * copies the bubble and joins it to the VoiceMessage that VoiceMessages keeps for the clip, which
 * may start its download. When the clip's text or playing state changes, the bubble redraws itself
 * and reports its new size to ChatDialog.
 */
using Engine;
using Q7B3.UI;
using VTPublic.Report;
using VTPublic.VTCall;

namespace Q7B3;

/// <summary>A voice message. Its text is the length in seconds, a blank, and the clip's address.</summary>
public class SpokenLine() : ChatKind(1)
{
    public static readonly SpokenLine Kind = new();

    /// <summary>
    /// Without a blank IndexOf gives -1, so the whole text counts as the address.
    /// </summary>
    static string AddressOf(ChatLine line) => line.Text.Substring(line.Text.IndexOf(' ') + 1);

    /// <summary>
    /// The sender writes this number: what can't be parsed or is negative becomes 0, and a huge one
    /// the longest recording allowed.
    /// </summary>
    static int SecondsOf(ChatLine line) => int.TryParse(line.Text.Split(' ')[0], out int seconds) ? Math.Clamp(seconds, 0, VTCallDefine.MaxRecordLength) : 0;

    public override Vector2 Fill(Transform bubble, ChatLine line) =>
        GameView.Copy("UI/Prefabs/Voice/VoiceBubble", bubble).AddComponent<VoiceBubble>().Show(VoiceMessages.At(AddressOf(line)), SecondsOf(line));

    public override ReportModule.Evidence AsEvidence(ChatLine line)
    {
        // Transcript and not Text, since Text may hold a notice of why there are no words.
        string words = VoiceMessages.At(AddressOf(line)).Transcript;
        return new() { iType = words == "" ? 2 : 3, sVoiceUrl = AddressOf(line), sVoiceLen = $"{SecondsOf(line)}", sText = words, sTransText = words };
    }

    public override string Summary(ChatLine line) => GameText.Of("Voice_Summary");
}

class VoiceBubble : GameView
{
    const float Width = 328, AroundText = 82, LeastText = 34, MostText = 360;     // ten lines, for all that can be said in 15 s
    const int Longest = 400;        // characters of that height, however narrow

    VoiceMessage? _message;

    internal Vector2 Show(VoiceMessage message, int seconds)
    {
        _message = message;
        message.Changed += OnChanged;
        OnClick("Play", message.Tap);
        Parts.Get<Label>("Length")!.Text = $"{seconds}s";
        return Refresh();
    }

    protected override void OnDisabled()
    {
        // The message outlives the bubble and would go on calling it. It is null if Show never
        // ran.
        if (_message != null) _message.Changed -= OnChanged;
    }

    void OnChanged() => ChatDialog.OnResized(Transform.Parent!, Refresh());

    Vector2 Refresh()
    {
        Parts.Get<B3Image>("Icon")!.SetPath(VoiceMessage.Playing == _message ? "Icon/Sound" : "Icon/Play");
        Label words = Parts.Get<Label>("Words")!;
        string text = words.Text = _message!.Text == "" ? "……" : _message.Text;
        // Shortens by about a twentieth until the text fits: 400 characters, then 379, then 360. A
        // cut never parts a surrogate pair.
        for (int length = Math.Min(text.Length, Longest); words.PreferredHeight > MostText; length -= 1 + length / 20)
            words.Text = text.Substring(0, char.IsHighSurrogate(text[length - 1]) ? length - 1 : length) + "…";
        float height = Math.Max(words.PreferredHeight, LeastText);
        words.Transform.SizeDelta = new Vector2(words.Transform.SizeDelta.x, height);
        // From 116 high for a single line up to 442.
        return new Vector2(Width, AroundText + height);
    }
}
