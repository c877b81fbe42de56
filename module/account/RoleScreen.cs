/*
 * Makes one row for each role from a template and keeps the choice until the player enters with
 * it. Open shows the screen and then fills it; the enter button reads the choice only when
 * clicked.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>Where the player chooses with which role to play.</summary>
public class RoleScreen : GameScreen
{
    Role _chosen = null!;

    public static void Open(List<Role> roles) => Show<RoleScreen>("UI/Prefabs/Login/GUI_Role").Fill(roles);

    protected override void OnCreated()
    {
        OnClick("BtnEnter", () => GameLogin.Enter(_chosen));
        OnClick("BtnNew", NewRoleScreen.Open);
        OnClick("BtnClose", GameLogin.Leave);
    }

    void Fill(List<Role> roles)
    {
        // Needs at least one role, as an empty list throws here. The first stays chosen until a
        // toggle goes on.
        _chosen = roles[0];
        UILink template = Parts.Get<UILink>("Row")!;
        foreach (Role role in roles)
        {
            SceneObject row = EngineObject.Copy(template.Owner, template.Transform.Parent);
            UILink parts = row.GetComponent<UILink>()!;
            parts.Get<Label>("Name")!.Text = role.Name;
            parts.Get<B3Toggle>("Choice")!.Changed.Add(on =>
            {
                // A toggle that goes off changes nothing, so there is a choice at all times.
                if (on) _chosen = role;
            });
            row.Active = true;
        }
    }
}
