/*
 * Takes logs in two ways: TakeRecords appends JSON records to one growing file, and TakeFiles
 * stores uploads in a folder named by the current millisecond, once their key matches.
 */
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>The platform's log service. What it gets lies in "logs" of the servers' folder.</summary>
public sealed class LogService : Service
{
    const string Token = "Token16Chars0000";

    public string Folder => Path.Combine(Servers.Folder, "logs");

    protected override void Start()
    {
        Tell("keys.innerLogUpload", Secret(Token));
        Tell("keys.outerLogUpload", Token);
        Web.On("/api/game/logpush", TakeRecords);
        Web.On("/api/game/gameuploadfile", TakeFiles);
    }

    WebAnswer TakeRecords(WebCall call)
    {
        // The whole array is parsed before the file is touched, so malformed JSON throws with
        // nothing appended. Each record comes out unindented and thus fills one line.
        IEnumerable<string> records = [.. JsonNode.Parse(call["json"])!.AsArray().Select(record => record!.ToJsonString())];
        File.AppendAllLines(Path.Combine(Directory.CreateDirectory(Folder).FullName, "records.jsonl"), records);
        return WebAnswer.Json(new { code = 0 });
    }

    WebAnswer TakeFiles(WebCall call)
    {
        // Serves both the key and the stored name: "a b.txt" counts as "a_b.txt" in each, so a
        // change here also changes which keys match.
        static string NameOf(IFormFile file) => Path.GetFileName(file.FileName).Replace(' ', '_');

        if (call["key"] != Convert.ToHexStringLower(Identity.Md5(string.Concat(call.Form.Files.Select(NameOf)) + Token))) return WebAnswer.Empty(StatusCodes.Status403Forbidden);

        string folder = Directory.CreateDirectory(Path.Combine(Folder, $"{Now.ToUnixTimeMilliseconds()}")).FullName;
        foreach (IFormFile file in call.Form.Files)
        {
            using FileStream stored = File.Create(Path.Combine(folder, NameOf(file)));
            file.CopyTo(stored);
        }
        return WebAnswer.Json(new { code = 0, files = call.Form.Files.Count });
    }
}
