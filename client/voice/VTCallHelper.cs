namespace VTPublic.VTCall;

public static class VTCallHelper
{
    public delegate void RecordEndEventHandler(string file);
    public delegate void MuteGameSoundEventHandler(bool bMute);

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
