namespace VTPublic.Notice;

public class Notice
{
    public delegate void NoticeCallBack(bool isSuccess, List<object> noticeInfos);
}
