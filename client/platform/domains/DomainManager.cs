namespace VTPublic.DataCenter.Domain;

/// <summary>Makes the addresses of a request out of the set that its owner has chosen.</summary>
public class DomainManager
{
    Domain? currentDomain;

    Domain Chosen => currentDomain ?? throw new InvalidOperationException("Did you call SetDomain first?");

    public void SetDomain(Domain? domain) => currentDomain = domain;

    public string[] GetUrls(string? query) => Join(Chosen.Urls, query);

    public string[] GetBackupUrls(string? query) => Join(Chosen.BackupUrls, query);

    static string[] Join(string[] bases, string? query)
    {
        if (query is [not '/', ..]) query = "/" + query;
        return Array.ConvertAll(bases, address => address + query);
    }
}
