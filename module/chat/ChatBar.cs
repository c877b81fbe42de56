using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>Shows the latest line in the hall, and opens the chat.</summary>
public class ChatBar : GameView
{
    protected override void OnCreated() => OnClick("Bar", ChatDialog.Open);

    int _shown;

    /// <summary>Only the last of many lines that come together.</summary>
    protected override void OnFrame()
    {
        if (_shown == Chat.Count || Chat.Lines.Count == 0) return;

        _shown = Chat.Count;
        ChatLine line = Chat.Lines[Chat.Lines.Count - 1];
        Parts.GetTS("Invitation")!.Owner.Active = false;
        Parts.Get<Label>("Sender")!.Text = line.Name + "：";
        EmoteItem.Show(Parts.Get<RichText>("Latest")!, line.Kind.Summary(line), line);
    }
}
