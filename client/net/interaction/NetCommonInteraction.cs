namespace VTPublic.XQ.CommonInteraction;

public class NetCommonInteraction : Singleton<NetCommonInteraction>
{
    public delegate void RequestClauseVersionHandler(bool requestSuccess, int clauseVersion);
}
