using Engine;
using Q7B3.UI;
using VTPublic.Emote;

namespace Q7B3;

/// <summary>The lines of the chat, the field for the next one, and the emotes.</summary>
public class ChatDialog : GameDialog
{
    const int MostEmotes = 8;
    const float EmotesWidth = 413, PickerWidth = 460;

    ScrollRect _list = null!;
    InputField _field = null!;
    EmoteHistoryManager _history = null!;

    public static void Open() => Show<ChatDialog>("UI/Prefabs/Chat/GUI_Chat");

    protected override void OnCreated()
    {
        _list = Parts.Get<ScrollRect>("List")!;
        _field = Parts.Get<InputField>("Field")!;
        _field.Entered.Add(OnEnter);
        OnClick("Send", Send);
        OnClick("Emotes", SwitchPicker);
        AddPicker();
        Transform.FindBelow("Talk")!.Owner.AddComponent<TalkButton>();

        foreach (ChatLine line in Chat.Lines) AddRow(line);
        _list.NormalizedPosition = Vector2.zero;
    }

    protected override void OnEnabled() => Chat.Added += OnLine;

    protected override void OnDisabled() => Chat.Added -= OnLine;

    /// <summary>Who has scrolled back to read is left there.</summary>
    void OnLine(ChatLine line)
    {
        Transform rows = _list.Content!;
        bool follows = line.IsOwn || rows.Rect.height - rows.AnchoredPosition.y < _list.Transform.Rect.height + 60;
        if (rows.Count == Chat.LinesKept)
        {
            rows.AnchoredPosition -= new Vector2(0, rows[0].Rect.height + rows.Owner.GetComponent<LinearLayout>()!.Spacing);
            EngineObject.DestroyNow(rows[0].Owner);
        }
        AddRow(line);
        if (follows) _list.NormalizedPosition = Vector2.zero;
    }

    void AddRow(ChatLine line)
    {
        Transform row = Copy(line.IsOwn ? "UI/Prefabs/Chat/ChatRowOwn" : "UI/Prefabs/Chat/ChatRow", _list.Content).Transform;
        Transform bubble = row.Find("Bubble")!;
        Resize(bubble, line.Kind.Fill(bubble, line));
        row.Child<B3Image>("Avatar").SetPath(Role.AvatarOf(line.Sender));
        if (line.IsOwn) return;

        row.Child<Label>("Name").Text = line.Name;
        bubble.Owner.GetComponent<B3Button>()!.Clicked.Add(() => Chat.Tap(line, bubble.Find("Beside")!));
    }

    /// <summary>With its row.</summary>
    internal static void Resize(Transform bubble, Vector2 size)
    {
        bubble.SizeDelta = size;
        bubble.Parent!.Owner.GetComponent<LayoutElement>()!.Preferred = new Vector2(-1, Math.Max(64, size.y - bubble.AnchoredPosition.y));
    }

    void OnEnter(string text)
    {
        Send();
        if (App.Options.Platform == PlatformKind.Windows) _field.Focus();
    }

    void Send()
    {
        string typed = _field.Text.Trim();
        if (typed == "" || !Chat.Say(typed)) return;

        foreach (int id in Emote.Instance.ParseEmoteByTxt(typed)) _history.AddEmote(id);
        _field.Text = "";
    }

    void AddPicker()
    {
        Emote.Instance.SetEmoteLimit(MostEmotes, _field, TellFull);
        _history = Emote.Instance.CreateEmoteHistoryPanel(EmotesWidth, 72, 5);
        Place(_history, "History");
        Place(Emote.Instance.CreateEmotePanel(EmotesWidth, 208, "image/PagePoint", "image/PagePointOn", "image/Preview", 5, 3), "Pages");
    }

    void Place(EmotePanel panel, string place)
    {
        panel.Transform.SetParent(Parts.GetTS(place), false);
        panel.SetEmoteClickCallBack(OnPicked);
    }

    void OnPicked(int id)
    {
        string text = _field.Text + EmoteItem.TagOf(id);
        if (text.Length <= _field.Limit) _field.Text = text;
        else TellFull();
    }

    static void TellFull() => Toast.Show("Chat_Full");

    void SwitchPicker()
    {
        SceneObject picker = Parts.GetTS("Picker")!.Owner;
        picker.Active = !picker.Active;
        _list.Transform.SizeDelta += new Vector2(picker.Active ? -PickerWidth : PickerWidth, 0);
    }
}
