/*
 * Passes a filled-in name to GameLogin.MakeRole, while the close button goes to GameLogin.Leave
 * without looking at the field.
 */
namespace Q7B3;

/// <summary>Where the player names a new role.</summary>
public class NewRoleScreen : GameScreen
{
    public static void Open() => Show<NewRoleScreen>("UI/Prefabs/Login/GUI_NewRole");

    protected override void OnCreated()
    {
        var name = new RequiredField(Parts, "Name");
        OnClick("BtnMake", () =>
        {
            if (name.IsFilled()) GameLogin.MakeRole(name.Text);
        });
        OnClick("BtnClose", GameLogin.Leave);
    }
}
