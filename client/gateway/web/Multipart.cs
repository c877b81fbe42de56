/*
 * Builds a multipart/form-data body in memory. Encode writes one section per file, then one per
 * form field, then the closing line, and returns the boundary with the bytes because the
 * Content-Type header of the post has to name it.
 */
using System.Text;
using Engine;

namespace VTPublic.WebUtil;

/// <summary>The body of a post with files, in the form that the voice and log servers read.</summary>
static class Multipart
{
    internal static (string Boundary, byte[] Body) Encode(Dictionary<string, string> files, Dictionary<string, string> forms)
    {
        string boundary = $"---------------{Clock.Wall.GetLocalNow().Ticks:x}";
        var body = new MemoryStream();
        void Write(string text) => body.Write(Encoding.UTF8.GetBytes(text));

        foreach ((string name, string path) in files)
        {
            // A file without a path gets no section at all, rather than an empty one.
            if (string.IsNullOrEmpty(path)) continue;

            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{name}\"; filename=\"{Path.GetFileName(path)}\"\r\nContent-Type: {TypeOf(path)}\r\n\r\n");
            body.Write(File.ReadAllBytes(path));
            Write("\r\n");
        }
        foreach ((string name, string value) in forms)
            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{name}\"\r\n\r\n{value}\r\n");
        // The two dashes after the boundary end the body; they are written even if there were no
        // sections.
        Write($"--{boundary}--\r\n");
        return (boundary, body.ToArray());
    }

    static string TypeOf(string path) => Path.GetExtension(path).ToLowerInvariant() switch
    {
        ".jpg" or ".jpeg" => "image/pjpeg",
        ".gif" => "image/gif",
        ".mvta" => "audio/mvta",
        _ => "text/plain",
    };
}
