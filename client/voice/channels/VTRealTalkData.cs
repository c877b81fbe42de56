namespace VTPublic.VTCall;

public class VTRealTalkData : Singleton<VTRealTalkData>
{
    /// <summary>By player id.</summary>
    public Dictionary<int, VTRealTalkChanelMemberInfo> ChannelMemberInfoDic = [];
}

public class VTRealTalkChanelMemberInfo
{
    public int iPid;
    public string? sName;
    public int iStatus;

    /// <summary>How this player hears him.</summary>
    public float iVolNum = 1;
    public bool bBeMute;
}
