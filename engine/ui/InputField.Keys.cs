/*
 * Turns keystrokes into edits, caret moves, clipboard use and changes of focus. Take sorts each
 * stroke into typed text, command or plain key. Whatever alters the text goes through Edit, which
 * guards read-only fields and hands the result to TakeOver; caret moves go straight to the editor,
 * and the ShowText that ends Take makes them visible.
 */
namespace Engine;

// What keys do
public partial class InputField
{
    static bool IsShiftDown => Input.IsDown(Key.LShift) || Input.IsDown(Key.RShift);

    /// <summary>Takes a key or a typed text. Repeats count.</summary>
    internal void Take(Keystroke stroke)
    {
        if (stroke.Text != null) Edit(editor => editor.Insert(stroke.Text));
        else if (stroke.Command) TakeCommand(stroke.Key);
        else TakeKey(stroke);
        ShowText();
    }

    void TakeKey(Keystroke stroke)
    {
        bool shift = stroke.Shift;
        switch (stroke.Key)
        {
            case Key.Backspace: Edit(static editor => editor.Delete(behind: false)); break;
            case Key.Delete: Edit(static editor => editor.Delete(behind: true)); break;
            case Key.Left: _editor.Move(-1, shift); break;
            case Key.Right: _editor.Move(1, shift); break;
            case Key.Up: MoveLine(-1, shift); break;
            case Key.Down: MoveLine(1, shift); break;
            case Key.Home: MoveToEdge(end: false, shift); break;
            case Key.End: MoveToEdge(end: true, shift); break;
            case Key.Tab: FocusNext(shift ? -1 : 1); break;
            // A held key goes on adding lines here, while below a repeat is ignored, so holding
            // Enter does not send a form twice.
            case Key.Return or Key.KpEnter when kind == InputKind.Lines: Edit(static editor => editor.Insert("\n")); break;
            case Key.Return or Key.KpEnter when !stroke.Repeats: Enter(); break;
        }
    }

    /// <summary>Round the fields of its form or, without one, of its canvas.</summary>
    void FocusNext(int way)
    {
        Component? around = Owner.FindAbove<FieldForm>() ?? (Component?)Owner.FindAbove<Canvas>();
        if (around == null) return;

        List<InputField> fields = FieldForm.FieldsBelow(around.Owner);
        // This field stays in even if it can't be reached, so that IndexOf has a place to start
        // from.
        fields.RemoveAll(field => field != this && !HitTest.Reaches(field.Owner));
        // Adding the count keeps the index from going negative: back from the first of 3 is (0 - 1
        // + 3) % 3 = 2.
        if (fields.Count > 0) fields[(fields.IndexOf(this) + way + fields.Count) % fields.Count].Focus();
    }

    [Stored] Signal<string> entered = new();

    /// <summary>Comes after <see cref="Finished"/> if it was the Enter key that ended the typing.</summary>
    public Signal<string> Entered => entered;

    /// <summary>
    /// Leaving comes first, so the focus is gone and Finished has been raised before Entered and
    /// the form. The text is read after that, so a change made by a Finished handler is passed on.
    /// </summary>
    void Enter()
    {
        Leave();
        entered.Raise(text);
        Owner.FindAbove<FieldForm>()?.Send();
    }

    void TakeCommand(Key key)
    {
        // Passwords don't reach the clipboard, and an empty selection doesn't overwrite it.
        bool mayCopy = kind != InputKind.Password && _editor.Selection != "";
        switch (key)
        {
            case Key.A: _editor.SelectAll(); break;
            case Key.C when mayCopy: Device.Clipboard = _editor.Selection; break;
            case Key.X when mayCopy && !readOnly:
                Device.Clipboard = _editor.Selection;
                // Relies on Insert putting its text in place of the selection.
                Edit(static editor => editor.Insert(""));
                break;
            case Key.V: Edit(static editor => editor.Insert(Device.Clipboard)); break;
        }
    }

    void Edit(Action<TextEditor> change)
    {
        if (readOnly) return;

        change(_editor);
        TakeOver();
    }

    /// <summary>In a single line, to its ends.</summary>
    void MoveLine(int way, bool select)
    {
        if (shown == null || kind != InputKind.Lines)
        {
            _editor.MoveTo(way < 0 ? 0 : text.Length, select);
            return;
        }
        TextLines lines = shown.Measure(text, shown.Transform.Rect.width);
        // Up on the first line or Down on the last falls outside the range and leaves the caret
        // alone.
        int line = lines.LineOf(_editor.Caret) + way;
        if (line >= 0 && line < lines.LineCount) _editor.MoveTo(lines.Nearest(line, lines.LeftOf(_editor.Caret)), select);
    }

    void MoveToEdge(bool end, bool select)
    {
        int place = end ? text.Length : 0;
        if (shown != null && kind == InputKind.Lines)
        {
            TextLines lines = shown.Measure(text, shown.Transform.Rect.width);
            int line = lines.LineOf(_editor.Caret);
            // The place nearest to a point infinitely far right is the end of the line.
            place = end ? lines.Nearest(line, float.PositiveInfinity) : lines.StartOf(line);
        }
        _editor.MoveTo(place, select);
    }
}
