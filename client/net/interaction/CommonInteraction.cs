namespace VTPublic.XQ.CommonInteraction;

/// <summary>What the game server told last.</summary>
public class CommonInteraction : Singleton<CommonInteraction>
{
    int m_iServerTime;
    int m_iAccountID;

    /// <summary>Unix seconds.</summary>
    public void SetServerTime(int time) => m_iServerTime = time;
    public int GetServerTime() => m_iServerTime;

    public void SetAccountID(int id) => m_iAccountID = id;
    public int GetAccountID() => m_iAccountID;
}
