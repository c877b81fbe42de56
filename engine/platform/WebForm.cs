/*
 * Collects fields and files as bytes in one list and turns them into a request body and its
 * content type. WebRequest calls Encode while it builds its message; a single part with a file
 * name switches the whole form from URL-encoded text to multipart.
 */
using System.Text;

namespace Engine;

/// <summary>Fields of a form post: URL-encoded, or in parts as soon as there is a file among them.</summary>
public sealed class WebForm
{
    readonly List<(string Name, byte[] Data, string? FileName, string? Type)> _parts = [];    // sent in this order

    public void Add(string name, string value) => _parts.Add((name, Encoding.UTF8.GetBytes(value ?? ""), null, null));

    public void AddFile(string name, byte[] data, string fileName, string type) => _parts.Add((name, data, fileName, type));

    internal (byte[] Body, string Type) Encode()
    {
        // The fresh GUID makes it practically impossible that the delimiter turns up inside a
        // part's data.
        if (_parts.Exists(part => part.FileName != null)) return EncodeParts("----" + Guid.NewGuid().ToString("N"));

        string text = string.Join('&', _parts.Select(field => Escape(field.Name) + "=" + Escape(Encoding.UTF8.GetString(field.Data))));
        return (Encoding.ASCII.GetBytes(text), "application/x-www-form-urlencoded");
    }

    /// <summary>
    /// A literal plus is already %2B by then, so the swap stays unambiguous: "a b+c" becomes
    /// "a+b%2Bc".
    /// </summary>
    static string Escape(string text) => Uri.EscapeDataString(text).Replace("%20", "+");

    (byte[], string) EncodeParts(string boundary)
    {
        var body = new MemoryStream();
        void Write(string text) => body.Write(Encoding.UTF8.GetBytes(text));

        foreach (var (name, data, fileName, type) in _parts)
        {
            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quote(name)}\"");
            if (fileName != null) Write($"; filename=\"{Quote(fileName)}\"\r\nContent-Type: {type}");
            Write("\r\n\r\n");
            body.Write(data);
            // This line break belongs to the delimiter that follows, not to the part's data.
            Write("\r\n");
        }
        Write($"--{boundary}--\r\n");
        return (body.ToArray(), $"multipart/form-data; boundary={boundary}");
    }

    // a name must not end its line or its quotes
    static string Quote(string name) => name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");
}
