namespace Q7B3;

public enum SettingsPage { General, Account, Help }

/// <summary>What features put into the settings. Each does so in its Init, and only where it works; a page without rows has no tab.</summary>
public static class Settings
{
    static readonly List<Setting>[] _pages = [[], [], []];

    public static void Add(SettingsPage page, Setting row) => _pages[(int)page].Add(row);

    internal static List<Setting> RowsOf(int page) => _pages[page].FindAll(row => row.IsThere());

    /// <summary>Has the open rows show their values again, after one has changed elsewhere.</summary>
    public static void Refresh()
    {
        foreach (List<Setting> page in _pages)
            foreach (Setting row in page) row.Refresh();
    }
}

/// <summary>The door to the settings, and their last row.</summary>
class SettingsFeature : Feature
{
    public override void Init()
    {
        Hall.Add(new Door("BtnSettings", "Icon/Settings", SettingsDialog.Open));
        Settings.Add(SettingsPage.Account, new LinkSetting("Settings_SwitchRole", "Icon/Swap", GameLogin.SwitchRole) { State = () => Player.Role.Name });
    }
}
