namespace VTPublic.Vuzoz;

/// <summary>A friend on the account platform.</summary>
public class YHFriendReturn
{
    public int iYHID;
    public int iIcon;
    public string? sIconUrl;
    public string? sNick;
    public string? sRemark;
    public int iState;
    public int iCustomstate;
    public string? sGameName;
}
