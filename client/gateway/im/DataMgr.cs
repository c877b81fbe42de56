namespace VTPublic.Vuzoz;

/// <summary>What the game server has told of the player's platform account.</summary>
public static class DataMgr
{
    static int m_iAccountID, m_iReconnectTimes;

    public static string m_sGameName { get; private set; } = "";
    public static string m_sServerName { get; private set; } = "";

    public static void InitData(int iAccountID, string sGameName, string sServerName) => (m_iAccountID, m_sGameName, m_sServerName) = (iAccountID, sGameName, sServerName);

    public static int GetAccountID() => m_iAccountID;

    /// <summary>How often this process has asked for the address.</summary>
    public static int GetReconnectTimes() => m_iReconnectTimes;

    public static void SetReconnectTimes(int iReconnectTimes) => m_iReconnectTimes = iReconnectTimes;
}
