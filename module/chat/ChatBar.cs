using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>Shows the latest line in the hall, and opens the chat.</summary>
public class ChatBar : GameView
{
    protected override void OnCreated() => OnClick("Bar", ChatDialog.Open);

    protected override void OnEnabled()
    {
        Chat.Added += Show;
        if (Chat.Lines.Count > 0) Show(Chat.Lines[Chat.Lines.Count - 1]);
    }

    protected override void OnDisabled() => Chat.Added -= Show;

    void Show(ChatLine line)
    {
        Parts.GetTS("Invitation")!.Owner.Active = false;
        Parts.Get<Label>("Sender")!.Text = line.Name + "：";
        Parts.Get<RichText>("Latest")!.Text = RichText.WithoutMarkUp(line.Kind.Summary(line));
    }
}
