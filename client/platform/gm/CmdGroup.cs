using Engine;

namespace VTPublic.GM;

/// <summary>The console's groups, one of which is chosen.</summary>
public class CmdGroup : Component
{
    static readonly Color Off = new(0.02745098f, 0.5372549f, 0.9764706f);

    SceneObject togglePrefab = null!;
    Transform toggleParent = null!;
    Action<string>? onSwitchGroup;

    public void InitComponent(Action<string> action)
    {
        togglePrefab = PubABManager.Load<SceneObject>(GMPanel.Package, "prefab/ToggleCmdGroupPrefab")!;
        toggleParent = Transform.Child<Transform>("ScrollViewGroup/Viewport/Content");
        onSwitchGroup = action;
    }

    public void AddGroup(List<string> groupList)
    {
        foreach (string name in groupList)
        {
            Toggle toggle = Copy(togglePrefab, toggleParent).GetComponent<Toggle>()!;
            toggle.Owner.Name = name;
            Label caption = toggle.Transform.Child<Label>("Text");
            caption.Text = name;
            toggle.Changed.Add(on =>
            {
                caption.Color = on ? Color.white : Off;
                if (on) onSwitchGroup?.Invoke(name);
            });
            toggle.On = name == groupList[0];
            toggle.Group = toggleParent.Owner.GetComponent<ToggleGroup>();
        }
    }

    internal void Choose(int place)
    {
        if (place < toggleParent.Count) toggleParent[place].Owner.GetComponent<Toggle>()!.On = true;
    }
}
