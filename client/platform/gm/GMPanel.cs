using Engine;
using VTPublic.UI;

namespace VTPublic.GM;

/// <summary>The console's face: a field, the groups, their commands and the output.</summary>
public class GMPanel : PanelController
{
    internal const string Package = "com.vantor.gm";

    public Action? OnCloseCB;
    public Action<string>? OnCmdCB, TextChangeCB;

    InputField txtInput = null!;
    CmdGroup cmdGroup = null!;
    CmdList cmdList = null!;
    InfoList infoList = null!;
    Button _delete = null!;

    public override void OnInitComponent()
    {
        txtInput = Transform.Child<InputField>("InputField");
        txtInput.Entered.Add(text =>
        {
            OnCmdCB?.Invoke(text);
            if (txtInput.ActiveAndEnabled) TakeKeys();
        });
        Transform.Child<Button>("ButtonExecute").Clicked.Add(() => OnCmdCB?.Invoke(txtInput.Text));
        Transform.Child<Button>("ButtonClose").Clicked.Add(() => OnCloseCB?.Invoke());
        _delete = Transform.Child<Button>("InputField/ButtonDelete");
        _delete.Clicked.Add(() =>
        {
            txtInput.Focus();    // or the list would stay filtered
            txtInput.Text = "";
        });
    }

    /// <summary>Also with a gamepad, since nobody types on that; but a phone's keyboard would cover the commands unasked.</summary>
    public override void OnOpen()
    {
        if (InputField.Keyboard == null) TakeKeys();
    }

    void TakeKeys()
    {
        txtInput.Focus();
        txtInput.SelectAll();
    }

    public void InitData(Action<string> OnCmd, Action OnClose, Action<string> OnTextChange, Action<string> SwitchGroup, List<string> groupList)
    {
        (OnCmdCB, OnCloseCB, TextChangeCB) = (OnCmd, OnClose, OnTextChange);
        InitSubComponent(SwitchGroup);
        cmdGroup.AddGroup(groupList);
    }

    public void InitSubComponent(Action<string> SwitchGroup)
    {
        txtInput.Changed.Add(OnTextChange);
        cmdGroup = Owner.AddComponent<CmdGroup>();
        cmdGroup.InitComponent(SwitchGroup);
        cmdList = Owner.AddComponent<CmdList>();
        cmdList.InitComponent(SelectCmd);
        infoList = Owner.AddComponent<InfoList>();
        infoList.InitComponent();
    }

    internal void ChooseGroup(int place) => cmdGroup.Choose(place);

    public void SelectCmd(string cmdString) => txtInput.Text = cmdString;

    /// <summary>What is typed filters the list; what is picked from it does not.</summary>
    public void OnTextChange(string text)
    {
        _delete.Owner.Active = text != "";
        if (txtInput.Focused) TextChangeCB?.Invoke(text);
    }

    public void RefreshCmdList(OrderedDictionary<string, string> cmdData) => cmdList.AddCommand(cmdData);

    public void AddInfo(string text)
    {
        infoList.AddInfo(text);
        if (!Owner.ActiveInScene) return;

        Canvas.RebuildNow();
        ScrollRect output = Transform.Child<ScrollRect>("ScrollViewInfo");
        if (output.Content!.Count > 0) UIControls.ScrollTo(output, output.Content[output.Content.Count - 1]);
    }

    public override void OnClose()
    {
        Owner.Active = false;
        if (infoList != null) infoList.ClearInfo();
    }
}
