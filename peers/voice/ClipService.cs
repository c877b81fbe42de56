/*
 * Takes voice clips over HTTP, writes each one to a file with a random name and answers the
 * address under which Fetch finds it again. The folder is the only state, and Add can also be
 * called directly with a clip.
 */
using System.Security.Cryptography;
using Wire;

namespace Peers;

/// <summary>Keeps voice messages as files. Whoever knows the address of one may fetch it.</summary>
public sealed class ClipService : Service
{
    public const string Host = "clips.vantor.test";

    const int Largest = 256 << 10;

    string Folder => Path.Combine(Servers.Folder, "clips");

    protected override void Start()
    {
        Web.On("/pp", Store);    // for one person
        Web.On("/gp", Store);    // for a group
        Web.On(Host + "/*", Fetch);
    }

    /// <summary>
    /// 262144 bytes still pass; a longer body, or one without a readable packet, gets a 400.
    /// </summary>
    WebAnswer Store(WebCall call) =>
        call.Body.Length <= Largest && VoiceClip.Read(call.Body) is { Count: > 0 } ? WebAnswer.Text(Add(call.Body) + "\n") : WebAnswer.Empty(400);

    /// <summary>Answers the clip's address.</summary>
    public string Add(byte[] clip)
    {
        string name = RandomNumberGenerator.GetHexString(32, lowercase: true) + VoiceClip.Ending;
        File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Folder).FullName, name), clip);
        return $"http://{Host}/{name}";
    }

    WebAnswer Fetch(WebCall call)
    {
        string name = Path.GetFileName(call.Path), file = Path.Combine(Folder, name);
        // Only a bare file name matches: "/a/b" yields the name "b", "/b" differs from the path,
        // and the answer is 404.
        return call.Path == "/" + name && File.Exists(file) ? new WebAnswer(File.ReadAllBytes(file), "application/octet-stream") : WebAnswer.Empty(404);
    }
}
