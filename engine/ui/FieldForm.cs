namespace Engine;

/// <summary>Makes the fields below it a form: the first empty one has the keys when it is shown, Tab stays inside, and Enter presses its button.</summary>
public sealed class FieldForm : Component
{
    [Stored] Control? submit;
    public Control? Submit { get => submit; set => submit = value; }

    bool _isNew;

    protected internal override void OnEnabled() => _isNew = true;

    protected internal override void OnStarted() => FocusFirst();

    protected internal override void OnFrame() => FocusFirst();

    /// <summary>Not where a keyboard would cover the screen unasked, nor where a gamepad leads.</summary>
    void FocusFirst()
    {
        if (!_isNew) return;

        _isNew = false;
        if (InputField.Keyboard != null || Input.Gamepads.Count > 0) return;

        List<InputField> fields = FieldsBelow(Owner);
        if (fields.Count > 0 && !fields.Exists(field => field.Focused)) fields[Math.Max(0, fields.FindIndex(field => field.Text == ""))].Focus();
    }

    /// <summary>Those that can be typed into, in the order of the tree.</summary>
    internal static List<InputField> FieldsBelow(SceneObject top) => [.. top.FindAllBelow<InputField>().Where(field => field.Usable && !field.ReadOnly)];

    internal void Send()
    {
        if (submit != null) EventSystem.Submit(submit.Owner);
    }
}
