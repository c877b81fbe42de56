namespace Q7B3;

/// <summary>Where the player names a new role.</summary>
public class NewRoleScreen : GameScreen
{
    RequiredField _name = null!;

    public string RoleName => _name.Text;

    public static void Open() => Show<NewRoleScreen>("UI/Prefabs/Login/GUI_NewRole");

    protected override void OnCreated()
    {
        _name = new RequiredField(Parts, "Name", Make);
        OnClick("BtnMake", Make);
        OnClick("BtnClose", GameLogin.BackToRoles);
    }

    void Make()
    {
        if (_name.IsFilled()) GameLogin.MakeRole(RoleName);
    }
}
