namespace Peers;

/// <summary>Offers what was published into the servers' folder "patches".</summary>
public sealed class PatchService : Service
{
    /// <summary>The host that the packaged game asks for patches. It stores their address, so that must be the same each time.</summary>
    const string Host = "patch.badminton.test";

    public string Folder => Path.Combine(Servers.Folder, "patches");

    protected override void Start()
    {
        Web.Stream(Host + "/*", new PatchFolder(Folder).Answer);
        Tell("addresses.zoneProbe", $"http://{Host}/zone");
    }
}
