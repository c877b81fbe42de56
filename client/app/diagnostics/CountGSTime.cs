using Engine;
using Q7B3;

/// <summary>Asks the logic for the game server's time, now and then.</summary>
public class CountGSTime : Component
{
    [NotStored] public string currentGSTime = "";

    // In frames
    const int m_RefreshSpeed = 1800;
    int count = 900;

    protected override void OnFrame()
    {
        if (count % m_RefreshSpeed == 0)
        {
            count = 0;
            if (AppMain.logic == null) return;

            currentGSTime = AppMain.logic.GetGSTime() ?? "";
        }
        count++;
    }
}
