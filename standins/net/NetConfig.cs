namespace StandIns;

/// <summary>Settings for connections that are made afterwards, by their numbers. Times are in milliseconds. The others have no effect here.</summary>
static class NetConfig
{
    static readonly uint[] Values = new uint[30];

    static NetConfig()
    {
        Values[12] = 15000;
        Values[28] = 1;
    }

    public static void Set(int type, uint value)
    {
        if (type >= 0 && type < Values.Length) Values[type] = value;
    }

    /// <summary>In bytes; 0 leaves the size to the system.</summary>
    public static int SendBuffer => (int)Values[4];
    public static int ReceiveBuffer => (int)Values[5];

    public static uint ConnectTimeout => Values[12];

    /// <summary>0 for no pings.</summary>
    public static uint PingInterval => Values[16];

    /// <summary>How long nothing may come while pings go out; 0 for any time.</summary>
    public static uint PingTimeout => Values[17];

    public static bool NoDelay => Values[28] != 0;
}
