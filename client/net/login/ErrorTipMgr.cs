namespace VTPublic.Login;

public class ErrorTipMgr : Singleton<ErrorTipMgr>
{
    public delegate void OnAntiIndulgenceDelegate(int iCode, string sMsg);
}
