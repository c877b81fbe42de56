using System.Security.Cryptography;

namespace Peers;

/// <summary>Takes the reports of crashes and errors, and keeps each as a file in the servers' folder "reports".</summary>
public sealed class ReportService : Service
{
    const string Host = "reports.badminton.test";

    static readonly string[] Bases = ["public", "testPublic"];
    static readonly string[] ForCrashes = ["officeCrash", "middleCrash", "studioInnerCrash", "studioMiddleCrash", "testInnerCrash", "testMiddleCrash"];
    static readonly string[] ForErrors = ["middleError", "studioInnerError", "studioMiddleError", "testInnerError", "testMiddleError"];

    public string Folder => Path.Combine(Servers.Folder, "reports");

    protected override void Start()
    {
        Web.On(Host + "/", call => Keep("errors", call));
        Web.On(Host + "/upload/", call => Keep("crash", call));
        foreach (string name in Bases.Concat(ForErrors)) Tell("addresses.reports." + name, $"http://{Host}/");
        foreach (string name in ForCrashes) Tell("addresses.reports." + name, $"http://{Host}/upload/");
    }

    /// <summary>Named by its content, so that a report which comes twice is kept once.</summary>
    WebAnswer Keep(string kind, WebCall call)
    {
        if (call.Method != "POST") return WebAnswer.Empty(405);

        Directory.CreateDirectory(Folder);
        File.WriteAllBytes(Path.Combine(Folder, $"{kind}-{Convert.ToHexStringLower(MD5.HashData(call.Body))}.json"), call.Body);
        return WebAnswer.Empty(200);
    }
}
