namespace Client;

static class LogAddress
{
    /// <summary>An address for the log: without its query, which may tell who the player is.</summary>
    internal static string Of(string address) => address.Split('?')[0];
}
