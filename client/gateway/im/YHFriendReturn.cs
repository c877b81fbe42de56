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

/// <summary>The same as the server writes him; the members' names are the keys.</summary>
public class YHFriendDetail
{
    public int icon;
    public string? icon_file;
    public string? nick;
    public string? remark;
    public int state;
    public int customstate;
    public string? game_name;
}
