using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>Empties a field, and is seen only while there is something in it.</summary>
public class ButtonEmptyInput : Component
{
    Button Button => Owner.GetComponent<Button>()!;

    public bool interactable { get => Button.Interactable; set => Button.Interactable = value; }

    /// <summary>Takes the place of all that listened to the field, an account input's rule for the area code included.</summary>
    public void Reg(InputField field)
    {
        Owner.Active = field.Text != "";
        field.OnChange(text => Owner.Active = text != "");
        Button.OnClick(() => field.Text = "");
    }
}

public class InputFieldWithEmptyButton : InputField
{
    ButtonEmptyInput? emptyButton;

    public void Construct(ButtonEmptyInput emptyButton)
    {
        this.emptyButton = emptyButton;
        this.emptyButton.Reg(this);
    }
}

/// <summary>The eye that shows a password, or masks it again.</summary>
public class ButtonViewPassword : Component
{
    InputField input = null!;

    public bool Show
    {
        get;
        set
        {
            field = value;
            Transform.Show("ImageShowPassword", value);
            Transform.Show("ImageHiddenPassword", !value);
        }
    }

    protected override void OnCreated() => Show = false;

    public void Reg(InputField field)
    {
        input = field;
        Owner.GetComponent<Button>()!.OnClick(OnClick);
        ApplyMode();
    }

    public void OnClick()
    {
        Show = !Show;
        ApplyMode();
    }

    void ApplyMode() => input.Kind = Show ? InputKind.Text : InputKind.Password;
}
