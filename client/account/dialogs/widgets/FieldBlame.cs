using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Marks its field as wrong when an error is about it, until the player has changed the text.</summary>
public class FieldBlame : Component
{
    public List<string> errorCodes = [];
    public SceneObject mark = null!;

    InputField _field = null!;
    string? _blamed;

    protected override void OnCreated() => _field = Owner.GetComponent<InputField>()!;

    protected override void OnEnabled() => YHImplGS.ErrorOccuredHandler += OnError;

    protected override void OnDisabled()
    {
        YHImplGS.ErrorOccuredHandler -= OnError;
        Blame(null);
    }

    void OnError(object? sender, YHImplGS.ErrorEventArgs error)
    {
        if (errorCodes.Contains(error.errorCode) && YHUIManager.OpenDialogs is [.., var top] && Transform.IsBelow(top.Transform)) Blame(_field.Text);
    }

    // No listener, since each widget on a field removes the others'.
    protected override void OnFrame()
    {
        if (_blamed != null && _field.Text != _blamed) Blame(null);
    }

    void Blame(string? text) => (_blamed, mark.Active) = (text, text != null);
}
