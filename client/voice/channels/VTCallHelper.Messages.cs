namespace VTPublic.VTCall;

// The server's messages about channels. The game's actions run after the channel manager has seen them.
public partial class VTCallHelper
{
    public static Action<GS2CEnterChannelClass>? GS2CEnterChannelCB;
    public static Action<int, int, string>? GS2CInviteTipsCB;
    /// <summary>Channel type, channel, player and his name.</summary>
    public static Action<int, int, int, string>? GS2CAddPlayerCB, GS2CDelPlayerCB;
    public static Action<int, int>? GS2CRemoveChannelCB, GS2CAudioRestartCB, GS2CReconnectUDPCB;
    public static Action<GS2CConnStatusClass>? GS2CConnStatusCB;
    public static Action<GS2CChannelInfoClass>? GS2CChannelInfoClassCB;
    public static Action<int>? GS2CGetAudioServerIdCB, GS2COpResultCB;

    /// <summary>The server lets the player into a channel.</summary>
    public class GS2CEnterChannelClass
    {
        public int iType;
        public int cid;
        public int asid;
        public string? pwd;
        public List<Classaslist> aslist = [];
        /// <summary>The members' names by player id.</summary>
        public Dictionary<int, string> dMember = [];

        public class Classaslist
        {
            public string? ip;
            public int iTcpPort;
            public int iUdpPort;
        }
    }

    public class GS2CChannelInfoClass
    {
        public int iType;
        public int cid;
        public List<ClassmemberList> memberList = [];

        public class ClassmemberList
        {
            public int pid;
            public string? sName;
            public int iStatus;
        }
    }

    public class GS2CConnStatusClass
    {
        public int iType;
        public int cid;
        /// <summary>The members' states by player id.</summary>
        public Dictionary<int, int> dMember = [];
    }
}
