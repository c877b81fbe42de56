/*
 * Builds the settings dialog from the rows that features have registered. OnCreated hides the
 * empty tabs and hands OnTab to the tab group; OnTab then replaces the rows with those of the
 * chosen page. The gamepad legend is kept up to date only while the dialog is enabled.
 */
using Engine;
using Q7B3.UI;
using VTPublic.UI;

namespace Q7B3;

/// <summary>Shows the rows of <see cref="Settings"/>, a tab for each page.</summary>
public class SettingsDialog : GameDialog
{
    readonly List<SceneObject> _rows = [];

    public static void Open() => Show<SettingsDialog>("UI/Prefabs/Settings/GUI_Settings");

    protected override void OnCreated()
    {
        B3TabGroup tabs = Parts.Get<B3TabGroup>("Tabs")!;
        // A tab's index is the number of its SettingsPage, so the template's tabs must keep that
        // order and not outnumber the pages.
        for (int page = 0; page < tabs.TabList.Count; page++) tabs.TabList[page].Owner.Active = Settings.RowsOf(page).Count > 0;
        tabs.Init(OnTab, 0);
    }

    void OnTab(int page, bool on)
    {
        if (!on) return;

        foreach (SceneObject row in _rows) EngineObject.DestroyNow(row);
        _rows.Clear();
        foreach (Setting setting in Settings.RowsOf(page)) _rows.Add(setting.AddTo(Parts.GetTS("Rows")!));
    }

    protected override void OnEnabled()
    {
        Input.Attached += ShowLegend;
        Input.Detached += ShowLegend;
        // The events tell only of changes, so the first state is set by hand.
        ShowLegend(null);
    }

    protected override void OnDisabled()
    {
        Input.Attached -= ShowLegend;
        Input.Detached -= ShowLegend;
        GeneralSettings.StoreVolume();
    }

    /// <summary>
    /// The pad is ignored and the input manager asked instead, which is why null will do.
    /// </summary>
    void ShowLegend(Gamepad? pad) => Parts.GetTS("Legend")!.Owner.Active = HandleInputManager.IsActiveHandle();

    /// <summary>The player may come back from the phone's own settings.</summary>
    protected override void OnFocus(bool focused) => Settings.Refresh();
}
