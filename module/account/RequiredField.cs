using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>A field that has to be filled in. What can't be right is marked until the player changes it.</summary>
class RequiredField
{
    readonly B3InputField _field;
    readonly Image _wrong;

    /// <param name="name">As the template links the field; the mark has "Wrong" behind it.</param>
    /// <param name="enter">What the Enter key does in it.</param>
    internal RequiredField(UILink parts, string name, Action enter)
    {
        _field = parts.Get<B3InputField>(name)!;
        _wrong = parts.Get<Image>(name + "Wrong")!;
        _field.Changed.Add(_ => Mark(false));
        _field.Entered.Add(_ => enter());
    }

    internal void TakeKeys() => _field.Focus();

    internal string Text => _field.Text;

    internal bool IsFilled()
    {
        bool filled = !string.IsNullOrWhiteSpace(Text);
        Mark(!filled);
        return filled;
    }

    internal void Mark(bool wrong) => _wrong.Owner.Active = wrong;
}
