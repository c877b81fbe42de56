namespace Q7B3;

/// <summary>The ground on which the library's form names a new role.</summary>
public class NewRoleScreen : GameScreen
{
    public static void Open()
    {
        Show<NewRoleScreen>("UI/Prefabs/Login/GUI_NewRole");
        Naming.OpenForNewRole();
    }
}
