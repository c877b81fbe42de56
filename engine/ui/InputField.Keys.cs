namespace Engine;

// What keys do
public partial class InputField
{
    static bool IsShiftDown => Input.IsDown(Key.LShift) || Input.IsDown(Key.RShift);

    static bool IsCommandDown
        => Input.IsDown(Key.LCtrl) || Input.IsDown(Key.RCtrl) || Input.IsDown(Key.LGui) || Input.IsDown(Key.RGui);

    /// <summary>Takes a key or a typed text. Repeats count.</summary>
    internal void Take(Keystroke stroke)
    {
        if (!Focused) return;       // the key before has ended it

        if (stroke.Text != null) Edit(editor => editor.Insert(stroke.Text));
        else if (IsCommandDown) TakeCommand(stroke.Key);
        else TakeKey(stroke.Key);
        ShowText();
    }

    void TakeKey(Key key)
    {
        switch (key)
        {
        case Key.Backspace: Edit(static editor => editor.Delete(behind: false)); break;
        case Key.Delete: Edit(static editor => editor.Delete(behind: true)); break;
        case Key.Left: _editor.Move(-1, IsShiftDown); break;
        case Key.Right: _editor.Move(1, IsShiftDown); break;
        case Key.Up: MoveLine(-1); break;
        case Key.Down: MoveLine(1); break;
        case Key.Home: MoveToEdge(end: false); break;
        case Key.End: MoveToEdge(end: true); break;
        case Key.Return or Key.KpEnter when kind == InputKind.Lines: Edit(static editor => editor.Insert("\n")); break;
        case Key.Return or Key.KpEnter: Leave(); break;
        }
    }

    void TakeCommand(Key key)
    {
        bool mayCopy = kind != InputKind.Password && _editor.Selection != "";
        switch (key)
        {
        case Key.A: _editor.SelectAll(); break;
        case Key.C when mayCopy: Device.Clipboard = _editor.Selection; break;
        case Key.X when mayCopy && !readOnly:
            Device.Clipboard = _editor.Selection;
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
    void MoveLine(int way)
    {
        if (shown == null || kind != InputKind.Lines)
        {
            _editor.MoveTo(way < 0 ? 0 : text.Length, IsShiftDown);
            return;
        }
        TextLines lines = shown.Measure(text, shown.Transform.Rect.width);
        int line = lines.LineOf(_editor.Caret) + way;
        if (line >= 0 && line < lines.LineCount) _editor.MoveTo(lines.Nearest(line, lines.LeftOf(_editor.Caret)), IsShiftDown);
    }

    void MoveToEdge(bool end)
    {
        int place = end ? text.Length : 0;
        if (shown != null && kind == InputKind.Lines)
        {
            TextLines lines = shown.Measure(text, shown.Transform.Rect.width);
            int line = lines.LineOf(_editor.Caret);
            place = end ? lines.Nearest(line, float.PositiveInfinity) : lines.StartOf(line);
        }
        _editor.MoveTo(place, IsShiftDown);
    }
}
