/*
 * Holds a text that the player can edit and keeps the editor, the label, the cursor and a phone's
 * keyboard in step with it. Typing, the Text property and the phone's keyboard all change the
 * editor first; TakeOver then filters the result, stores it, redraws and raises Changed. One
 * static reference names the focused field, and Focus and Leave move it. ShowText has to follow a
 * change of caret, selection or kind, since the view does not update by itself.
 */
namespace Engine;

public enum InputKind { Text, Password, Lines }

/// <summary>A text to type. It takes keys from a click, or <see cref="Focus"/>, until something else is selected.</summary>
public partial class InputField : Control, IPointerClick, ISubmit, IResized
{
    [Stored] string text = "";
    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;

            SetUp(shown);       // it may not have lived yet
            // Null becomes an empty text.
            _editor.Reset(value ?? "");
            // Without this, Follow would find the old text on the keyboard in the next frame and
            // put it back.
            if (Focused && Keyboard != null) Keyboard.Text = _editor.Text;
            TakeOver();
        }
    }

    [Stored] Label? shown;
    public Label? Shown { get => shown; set => shown = value; }

    [Stored] Graphic? placeholder;      // seen only while there is no text
    public Graphic? Placeholder { get => placeholder; set => placeholder = value; }

    [Stored] int limit;     // in chars; 0 is none
    public int Limit
    {
        get => limit;
        set => limit = _editor.Limit = value;
    }

    [Stored] InputKind kind;
    public InputKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            SetUp(shown);
            ShowText();
        }
    }

    [Stored] bool readOnly;
    public bool ReadOnly { get => readOnly; set => readOnly = value; }

    [Stored] Color selectionColor = new(0.3f, 0.65f, 0.95f, 0.35f);

    [Stored] Signal<string> changed = new();
    public Signal<string> Changed => changed;

    [Stored] Signal<string> finished = new();

    /// <summary>Comes when the field is left, by the Enter key or by selecting something else.</summary>
    public Signal<string> Finished => finished;

    readonly TextEditor _editor = new();
    readonly FieldView _view = new();

    /// <summary>
    /// The editor learns its limit and whether it takes lines before it gets the text. The stored
    /// text passes neither Accept nor Changed.
    /// </summary>
    protected internal override void OnCreated()
    {
        base.OnCreated();
        SetUp(shown);
        _editor.Reset(text);
    }

    /// <summary>
    /// The editor is set up even without a label, so a field can hold a text before it has anything
    /// to show it on.
    /// </summary>
    void SetUp(Label? label)
    {
        (_editor.Limit, _editor.TakesLines) = (limit, kind == InputKind.Lines);
        if (label == null) return;

        label.MarkUp = false;       // what players type is never read as mark-up
        label.Wrap = kind == InputKind.Lines;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowText();
    }

    protected internal override void OnDisabled()
    {
        Leave();
        base.OnDisabled();
    }

    public virtual void OnResized() => ShowText();

    /// <summary>
    /// Shared by all fields, so at most one has the focus.
    /// </summary>
    static InputField? _focused;

    /// <summary>The field that gets what is typed.</summary>
    [Living] internal static InputField? Typed => _focused.Living();

    public bool Focused => _focused == this;

    /// <summary>A phone's keyboard; none on a PC.</summary>
    public static ScreenKeyboard? Keyboard { get; set; }

    public void Focus()
    {
        if (Focused || !Usable) return;

        if (EventSystem.Current != null) EventSystem.Current.Select(Owner);
        // Covers a field that the new selection has not made leave already. It has to come before
        // the assignment below, because Leave sets the reference to null.
        if (_focused != null) _focused.Leave();
        _focused = this;
        _editor.MoveTo(text.Length, select: false);
        if (Keyboard != null) (Keyboard.Text, Keyboard.Active) = (text, true);
        else Engine.Keyboard.TypeInto(FindScreenPlace());
        UpdateLook();
        ShowText();
    }

    /// <summary>What is typed next takes the place of the whole text.</summary>
    public void SelectAll()
    {
        _editor.SelectAll();
        ShowText();
    }

    /// <summary>
    /// Does nothing without the focus, so callers need not check.
    /// </summary>
    public void Leave()
    {
        if (!Focused) return;

        // Cleared before anything else is called: a second Leave from within returns at the top,
        // and Finished comes once.
        _focused = null;
        _marksWithMouse = false;
        if (Keyboard != null) Keyboard.Active = false;
        else Engine.Keyboard.TypeInto(null);
        _editor.MoveTo(0, select: false);       // shows the beginning again
        UpdateLook();
        ShowText();
        // Raised last, when look and view are settled, so a handler may move the focus again.
        finished.Raise(text);
    }

    /// <summary>An input method opens its window beside it.</summary>
    Rect FindScreenPlace()
    {
        var corners = new Vector3[4];
        Transform.GetCorners(corners);
        return Rect.MinMaxRect(corners[0].x, corners[0].y, corners[2].x, corners[2].y);
    }

    /// <summary>A field that takes keys looks selected, and no other.</summary>
    protected internal override void Show(Look look, bool instant)
    {
        if (look != Look.Disabled && Focused) look = Look.Selected;
        else if (look == Look.Selected) look = Look.Normal;
        base.Show(look, instant);
    }

    public override void OnDeselect(UiEvent? e)
    {
        Leave();
        base.OnDeselect(e);
    }

    public virtual void OnSubmit(UiEvent? e) => Focus();

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (!IsMain(e)) return;

        // A field that had the focus already got its caret from the press in OnPointerDown;
        // placing it again here would drop what a drag has marked.
        bool wasFocused = Focused;
        Focus();
        if (e == null || !Focused) return;

        if (e.ClickCount == 2) _editor.SelectAll();
        else if (!wasFocused) MoveTo(e, select: false);
        ShowText();
    }

    bool _marksWithMouse;
    Camera? _pressCamera;

    public override void OnPointerDown(PointerEvent? e)
    {
        base.OnPointerDown(e);
        if (e == null || !IsMain(e) || !Focused) return;

        // Marking by dragging is for a negative finger number only; touches just place the caret.
        _marksWithMouse = e.Finger < 0;
        _pressCamera = e.PressCamera;
        MoveTo(e, select: IsShiftDown);
        ShowText();
    }

    public override void OnPointerUp(PointerEvent? e)
    {
        _marksWithMouse = false;
        base.OnPointerUp(e);
    }

    void MoveTo(PointerEvent e, bool select) => MoveTo(e.Position, e.PressCamera, select);

    /// <summary>
    /// Leaves the caret where it is without a label, or if the point can't be mapped onto it.
    /// </summary>
    void MoveTo(Vector2 screen, Camera? camera, bool select)
    {
        if (shown == null || !shown.Transform.ScreenToLocal(screen, camera, out Vector2 point)) return;

        _editor.MoveTo(_view.PlaceAt(shown, point), select);
    }

    protected internal override void OnFrame()
    {
        if (!Focused) return;

        // Comes first, as it may end the typing; Leave then also stops the marking checked below.
        if (Keyboard != null) Follow(Keyboard);
        if (_marksWithMouse)
        {
            int caret = _editor.Caret;
            MoveTo(Input.Pointer, _pressCamera, select: true);
            // Redrawn only if the caret moved, because ShowText restarts the blinking.
            if (_editor.Caret != caret) ShowText();
        }
        if (_cursor != null) _cursor.ShowsCaret = IsCaretLit;
    }

    /// <summary>
    /// The text is taken before the check for a closed keyboard, so that the last letters are in it
    /// when Finished is raised.
    /// </summary>
    void Follow(ScreenKeyboard keyboard)
    {
        if (keyboard.Text != text)
        {
            _editor.Reset(keyboard.Text);
            TakeOver();
        }
        if (!keyboard.Active) Leave();
    }

    const double Blink = 0.5;       // seconds lit, and dark

    double _caretMovedAt;

    /// <summary>
    /// 0.7 seconds after a move, 1.4 is cut to 1, which is odd, so dark; after 1.2 seconds, 2.4
    /// gives 2, lit again.
    /// </summary>
    bool IsCaretLit => (int)((Clock.RealTime - _caretMovedAt) / Blink) % 2 == 0;

    /// <summary>Runs before a changed text is taken over; what it leaves out, nobody hears of.</summary>
    protected internal virtual string Accept(string typed) => typed;

    /// <summary>Makes what has been edited the field's text.</summary>
    void TakeOver()
    {
        string accepted = Accept(_editor.Text);
        if (accepted != _editor.Text)
        {
            // Finds the caret's new place by filtering what stood before it. If only digits pass,
            // "1a2" with the caret behind the a becomes "12", and "1a" becomes "1", so the caret
            // goes to 1.
            int caret = Accept(_editor.Text[.._editor.Caret]).Length;
            _editor.Reset(accepted);
            _editor.MoveTo(caret, select: false);
            if (Focused && Keyboard != null) Keyboard.Text = accepted;
        }
        // An edit that leaves the text as it was raises nothing. This also ends the round when a
        // Changed handler sets the same text again.
        if (text == _editor.Text) return;

        // Stored before the event, so handlers that read Text see the new one.
        text = _editor.Text;
        ShowText();
        changed.Raise(text);
    }

    const char Dot = '•';

    TextCursor? _cursor;

    void ShowText()
    {
        // Changes made while the field is off are caught up on by OnEnabled.
        if (!ActiveAndEnabled) return;

        if (placeholder != null) placeholder.Enabled = text == "";
        if (shown == null) return;

        // One dot for each char keeps the caret's index valid in a password.
        _view.Show(shown, kind == InputKind.Password ? new string(Dot, text.Length) : text, _editor.Caret, kind == InputKind.Lines);
        // The cursor is made when the field first has the focus, and later just switched on and
        // off.
        if (_cursor == null && !Focused) return;

        if (_cursor == null) _cursor = MakeCursor(shown);
        _cursor.Enabled = Focused;
        _cursor.Color = shown.Color;
        // Starts the blinking anew, so the caret is lit right after each move.
        _caretMovedAt = Clock.RealTime;
        _view.Place(_cursor, shown, _editor);
    }

    /// <summary>
    /// Anchored to all sides of the label with no extra size and the same pivot, the cursor has the
    /// label's rectangle and local coordinates. It is no raycast target, so presses go to what lies
    /// beneath.
    /// </summary>
    TextCursor MakeCursor(Label label)
    {
        var cursor = new SceneObject("Cursor", label.Transform).AddComponent<TextCursor>();
        Transform t = cursor.Transform;
        (t.AnchorMin, t.AnchorMax, t.SizeDelta, t.Pivot) = (Vector2.zero, Vector2.one, Vector2.zero, label.Transform.Pivot);
        cursor.RaycastTarget = false;
        cursor.SelectionColor = selectionColor;
        return cursor;
    }
}
