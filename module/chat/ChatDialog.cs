using Engine;
using Q7B3.UI;
using VTPublic.Emote;

namespace Q7B3;

/// <summary>The lines of the chat, the field for the next one, and the emotes.</summary>
public class ChatDialog : GameDialog
{
    const int MostEmotes = 8;
    const int RowsInSight = 6;
    const float EmotesWidth = 413, PickerWidth = 460;

    static ChatDialog? _open;

    ScrollRect _list = null!;
    InputField _field = null!;
    EmoteHistoryManager _history = null!;

    public static void Open() => Show<ChatDialog>("UI/Prefabs/Chat/GUI_Chat");

    protected override void OnCreated()
    {
        _list = Parts.Get<ScrollRect>("List")!;
        _field = Parts.Get<InputField>("Field")!;
        _field.Entered.Add(OnEnter);
        OnClick("Send", () =>
        {
            Send();
            GoOnTyping();
        });
        OnClick("Emotes", SwitchPicker);
        AddPicker();
        Transform.FindBelow("Talk")!.Owner.AddComponent<TalkButton>();

        _first = _next = Chat.Count;
        while (_next - _first < RowsInSight && _first > Oldest) AddRow(Chat.Lines[--_first - Oldest]).Index = 0;
        _list.NormalizedPosition = Vector2.zero;
    }

    protected override void OnEnabled() => _open = this;

    protected override void OnDisabled()
    {
        if (_open == this) _open = null;
    }

    // The lines that have rows, numbered as Chat.Count does: from the first up to the next
    int _first, _next;

    static int Oldest => Chat.Count - Chat.Lines.Count;

    const int MostRows = 50, RowsAFrame = 10;

    // So many rows may still be made, or twice as many emotes
    int _room;

    /// <summary>Neither a long chat nor a flood of lines stops the game: after many rows at once, a few follow in each frame.</summary>
    protected override void OnFrame()
    {
        _room = Math.Min(_room + RowsAFrame, MostRows);
        _next = Math.Max(_next, Oldest);        // who falls behind, or has left the game, misses lines
        if (_room <= 0) return;

        if (_next < Chat.Count) AddNewerRows();
        else if (_first > Oldest) Change(AddOlderRows);
    }

    void AddNewerRows()
    {
        bool toEnd = IsAtEnd;
        Change(() =>
        {
            while (_room > 0 && _next < Chat.Count)
            {
                if (_list.Content!.Count == Chat.LinesKept)
                {
                    EngineObject.DestroyNow(_list.Content[0].Owner);
                    _first++;
                }
                ChatLine line = Chat.Lines[_next++ - Oldest];
                AddRow(line);
                toEnd |= line.IsOwn;
            }
            return toEnd;
        });
    }

    bool AddOlderRows()
    {
        while (_room > 0 && _first > Oldest) AddRow(Chat.Lines[--_first - Oldest]).Index = 0;
        return false;
    }

    /// <summary>Nearly. A finger may be about to leave it, so there it counts exactly.</summary>
    bool IsAtEnd => _list.Content!.Rect.height - _list.Content.AnchoredPosition.y < _list.Transform.Rect.height + (_list.Dragged ? 1 : 60);

    /// <param name="change">Changes the rows, and answers whether to go to their end. Else what the reader sees stays in its place.</param>
    void Change(Func<bool> change)
    {
        Transform rows = _list.Content!;
        Transform? seen = null;
        for (int i = rows.Count - 1; i >= 0 && seen == null; i--)        // the lowest: the first ones may go
            if (TopOf(rows[i]) + rows.AnchoredPosition.y > -_list.Transform.Rect.height) seen = rows[i];
        float place = seen == null ? 0 : TopOf(seen);

        if (change())
        {
            _list.NormalizedPosition = Vector2.zero;
            return;
        }

        Layout.Now(rows);
        if (seen != null) rows.AnchoredPosition += new Vector2(0, place - TopOf(seen));
    }

    /// <summary>The row itself may grow, downwards.</summary>
    static float TopOf(Transform row) => row.LocalPosition.y + row.Rect.y + row.Rect.height;

    Transform AddRow(ChatLine line)
    {
        _room -= 1 + line.Text.Split('#', TypedLine.MostEmotes).Length / 2;
        Transform row = Copy(line.IsOwn ? "UI/Prefabs/Chat/ChatRowOwn" : "UI/Prefabs/Chat/ChatRow", _list.Content).Transform;
        Transform bubble = row.Find("Bubble")!;
        Resize(bubble, line.Kind.Fill(bubble, line));
        row.Child<B3Image>("Avatar").SetPath(Role.AvatarOf(line.Sender));
        if (line.IsOwn) return row;

        row.Child<Label>("Name").Text = line.Name;
        bubble.Owner.GetComponent<B3Button>()!.Clicked.Add(() => Chat.Tap(line, bubble.Find("Beside")!));
        return row;
    }

    /// <summary>For a line that changes while it is seen.</summary>
    internal static void OnResized(Transform bubble, Vector2 size)
    {
        if (_open == null) return;

        bool toEnd = _open.IsAtEnd;
        _open.Change(() =>
        {
            Resize(bubble, size);
            return toEnd;
        });
    }

    /// <summary>With its row.</summary>
    static void Resize(Transform bubble, Vector2 size)
    {
        bubble.SizeDelta = size;
        bubble.Parent!.Owner.GetComponent<LayoutElement>()!.Preferred = new Vector2(-1, Math.Max(64, size.y - bubble.AnchoredPosition.y));
    }

    void OnEnter(string text)
    {
        Send();
        if (InputField.Keyboard == null) _field.Focus();
    }

    /// <summary>Not where a keyboard would come up, nor after a gamepad's press, which leads on from where it was.</summary>
    void GoOnTyping()
    {
        if (InputField.Keyboard == null && (Input.IsDown(PointerButton.Left) || Input.Touches.Count > 0)) _field.Focus();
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
        if (text.Length > _field.Limit)
        {
            TellFull();
            return;
        }
        _field.Text = text;
        GoOnTyping();
    }

    void TellFull()
    {
        Toast.Show("Chat_Full");
        GoOnTyping();
    }

    void SwitchPicker()
    {
        SceneObject picker = Parts.GetTS("Picker")!.Owner;
        picker.Active = !picker.Active;
        _list.Transform.SizeDelta += new Vector2(picker.Active ? -PickerWidth : PickerWidth, 0);
        GoOnTyping();
    }
}
