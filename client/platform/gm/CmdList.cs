using System.Collections;
using Engine;

namespace VTPublic.GM;

/// <summary>The commands that the console offers. Their buttons are used again and again, since each typed letter makes a new list.</summary>
public class CmdList : Component
{
    public static readonly float MIN_HEIGHT = 20;
    static readonly Color Chosen = new(0.56078434f, 0.78431374f, 0.9607843f);

    SceneObject buttonPrefab = null!;
    Transform buttonParent = null!, unusebuttonParent = null!;
    Action<string>? onSelectCmd;
    readonly List<Button> useList = [];
    readonly Queue<Button> unuseList = [];
    Button? lastSelectButton;

    public void InitComponent(Action<string> action)
    {
        buttonPrefab = PubABManager.Load<SceneObject>(GMPanel.Package, "prefab/ButtonCmdPrefab")!;
        buttonParent = Transform.Child<Transform>("CommandBackground/ScrollViewCommand/Viewport/Content");
        unusebuttonParent = Transform.Child<Transform>("CommandBackground/ScrollViewCommand/Viewport/unuseContentPool");
        onSelectCmd = action;
    }

    /// <summary>Shows these in place of those before.</summary>
    public void AddCommand(OrderedDictionary<string, string> cmdList)
    {
        SelectButton(lastSelectButton, false);
        foreach (Button button in useList)
        {
            button.Transform.SetParent(unusebuttonParent, keepPlace: false);
            unuseList.Enqueue(button);
        }
        useList.Clear();

        foreach ((string cmd, string desc) in cmdList) AddOneCommand(cmd, desc);
        buttonParent.AnchoredPosition = Vector2.zero;
        if (ActiveAndEnabled) StartTask(FitHeights());
    }

    public void AddOneCommand(string cmd, string desc)
    {
        Button button = GetFreeButton();
        button.Transform.SetParent(buttonParent, keepPlace: false);
        button.Transform.LocalScale = Vector3.one;
        button.Transform.Child<Label>("TextCmd").Text = cmd;
        button.Transform.Child<Label>("TextDesc").Text = desc;
        button.Clicked.Clear();
        button.Clicked.Add(() =>
        {
            SwitchSelectButton(button);
            onSelectCmd?.Invoke(cmd);
        });
        useList.Add(button);
    }

    public Button GetFreeButton() => unuseList.TryDequeue(out Button? free) ? free : Copy(buttonPrefab, unusebuttonParent).GetComponent<Button>()!;

    public void SelectButton(Button? button, bool isSelect)
    {
        if (button != null) button.Owner.GetComponent<Image>()!.Color = isSelect ? Chosen : Color.white;
    }

    public void SwitchSelectButton(Button button)
    {
        SelectButton(lastSelectButton, false);
        SelectButton(lastSelectButton = button, true);
    }

    /// <summary>The list may have changed while the console was closed.</summary>
    protected override void OnEnabled() => StartTask(FitHeights());

    IEnumerator FitHeights()
    {
        yield return Wait.Drawn;    // by then the texts know their widths
        foreach (Button button in useList)
        {
            Transform row = button.Transform;
            row.SetSize(1, Math.Max(row.Child<Label>("TextCmd").PreferredHeight, row.Child<Label>("TextDesc").PreferredHeight) + MIN_HEIGHT);
        }
    }
}
