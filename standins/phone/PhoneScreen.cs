using Engine;

namespace StandIns;

/// <summary>
/// A screen of the phone. It lies over the game, which gets no keys meanwhile and, behind most screens, loses the focus and pauses.
/// The static ways to open one are for any thread; what was chosen is told on the main one, so plugins hand it to <see cref="Phone.Answer"/>.
/// </summary>
public class PhoneScreen : Component, IKeyTaker
{
    /// <summary>A row of a page of the settings.</summary>
    public sealed record Switch(string Caption, bool On, Action<bool> Changed);

    /// <summary>A sheet with a button for each choice. An empty title or text is left out.</summary>
    /// <param name="icon">A picture of the phone's atlas.</param>
    public static void Ask(string title, string text, string[] choices, Action<int> chosen, string icon = "Info") =>
        App.Post(() =>
        {
            PhoneScreen screen = Open<PhoneScreen>("Question");
            screen.Fill(icon, title, text, choices, chosen);
            screen._comesByItself = true;
            Glass.Over(screen.Transform);
        });

    /// <summary>The same as a page of another app, which takes the whole screen.</summary>
    public static void OpenApp(string app, string title, string text, string[] choices, Action<int> chosen, string icon = "Info") => App.Post(() =>
    {
        PhoneScreen screen = Open<PhoneScreen>("App");
        screen.Transform.Child<Label>("Bar/Name").Text = app;
        screen.Fill(icon, title, text, choices, chosen);
    });

    public static void OpenSettings(string title, params Switch[] switches) => App.Post(() =>
    {
        PhoneScreen screen = Open<PhoneScreen>("Settings");
        screen.Transform.Child<Label>("Bar/Name").Text = title;
        screen.Transform.Child<Button>("Bar/Back").Clicked.Add(screen.Close);
        screen.Back = screen.Close;
        foreach (var (row, given) in Repeat(screen.Transform.Child<Toggle>("Rows/Row"), switches.Length).Zip(switches))
        {
            row.Transform.Child<Label>("Text").Text = given.Caption;
            row.On = given.On;
            row.Changed.Add(given.Changed);
        }
    });

    void Fill(string icon, string title, string text, string[] choices, Action<int> chosen)
    {
        Transform.Child<Image>("Sheet/Icon/Picture").Sprite = Bundle.BuiltIn.Load<SpriteAtlas>("Atlas/Phone")!.Get(icon);
        foreach (var (part, words) in ((string, string)[])[("Sheet/Title", title), ("Sheet/Text", text)])
        {
            Label label = Transform.Child<Label>(part);
            (label.Text, label.Owner.Active) = (words, words != "");
        }
        Offer(choices, chosen);
    }

    /// <summary>Each of these buttons closes the screen.</summary>
    internal void Offer(string[] choices, Action<int> chosen)
    {
        foreach (var (place, button) in Repeat(Transform.Child<Button>("Sheet/Choices/Choice"), choices.Length).Index())
        {
            button.Transform.Child<Label>("Text").Text = choices[place];
            button.Clicked.Add(() =>
            {
                if (!_open.Contains(this)) return;    // another finger was quicker

                // In this order, so that a screen to which the choice leads is open before the game would come back.
                try { chosen(place); }
                finally { Close(); }
            });
        }
    }

    static T[] Repeat<T>(T first, int count) where T : Component => [first, .. Enumerable.Range(1, count - 1).Select(_ => Copy(first, first.Transform.Parent))];

    internal static SceneObject Load(string template)
    {
        SceneObject screen = Copy(Bundle.BuiltIn.Load<SceneObject>("Phone/" + template)!);
        screen.KeepOverLoads = true;
        return screen;
    }

    // The one on top comes last.
    static readonly List<PhoneScreen> _open = [];

    bool _pauses;
    SceneObject? _selectedBefore;

    internal static T Open<T>(string template, bool pauses = true) where T : PhoneScreen
    {
        T screen = Load(template).AddComponent<T>();
        screen._pauses = pauses;
        screen.Cover();
        return screen;
    }

    void Cover()
    {
        _open.Add(this);
        _selectedBefore = Selected;
        Select(null);
        TellGame();
    }

    public void Close()
    {
        if (!_open.Remove(this)) return;

        Select(_selectedBefore);
        TellGame();
        Destroy(Owner);
    }

    protected override void OnDestroyed()
    {
        if (_open.Remove(this)) Input.Taker = _open.LastOrDefault();
    }

    void TellGame()
    {
        Input.Taker = _open.LastOrDefault();
        if (!_pauses) return;

        // A frame later, so that the game doesn't come back between a screen and the one that it leads to.
        App.Post(static () => App.SetCovered(_open.Exists(screen => screen._pauses)));
    }

    static SceneObject? Selected => EventSystem.Current?.Selected;

    static void Select(SceneObject? target)
    {
        if (EventSystem.Current != null) EventSystem.Current.Select(target);
    }

    /// <summary>What Escape and the phone's back button do. A question has none: it wants its answer.</summary>
    internal Action? Back { get; set; }

    public virtual void TakeKey(Key key)
    {
        switch (key)
        {
            case Key.Up or Key.Left: Move(-1); break;
            case Key.Down or Key.Right or Key.Tab: Move(1); break;
            case Key.Return or Key.KpEnter: Submit(); break;
            case Key.Escape or Key.AcBack: Back?.Invoke(); break;
        }
    }

    public virtual void TakeText(string text) { }

    public virtual void TakeButton(PadButton button)
    {
        switch (button)
        {
            case PadButton.DPadUp or PadButton.DPadLeft: Move(-1); break;
            case PadButton.DPadDown or PadButton.DPadRight: Move(1); break;
            case PadButton.South when _chosen != null || !_comesByItself: Submit(); break;     // games are played with it, so the cross has to choose first
            case PadButton.South when !Banner.IsShown: Banner.Show(App.Options.Title, "请先按十字键选择，再按 A", isOver: () => _chosen != null || !_open.Contains(this)); break;
            case PadButton.East: Back?.Invoke(); break;
        }
    }

    bool _comesByItself;

    /// <summary>Where the keys have led. The game behind may select something of its own meanwhile.</summary>
    Control? _chosen;

    void Move(int way)
    {
        List<Control> controls = Owner.FindAllBelow<Control>();
        int place = controls.FindIndex(control => control == _chosen);
        if (controls.Count == 0) return;

        _chosen = controls[place < 0 ? 0 : Math.Clamp(place + way, 0, controls.Count - 1)];
        Select(_chosen.Owner);
    }

    /// <summary>The first press only shows where the choice stands: it may have been meant for the game.</summary>
    void Submit()
    {
        if (_chosen != null) _chosen.Owner.GetComponent<ISubmit>()?.OnSubmit(null);
        else Move(0);
    }
}
