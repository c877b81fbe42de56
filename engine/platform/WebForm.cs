using System.Text;

namespace Engine;

/// <summary>Fields of a form post: URL-encoded, or in parts as soon as there is a file among them.</summary>
public sealed class WebForm
{
    readonly List<(string Name, string Value)> _fields = [];
    readonly List<(string Name, byte[] Data, string FileName, string Type)> _files = [];

    public void Add(string name, string value) => _fields.Add((name, value));

    public void AddFile(string name, byte[] data, string fileName, string type) => _files.Add((name, data, fileName, type));

    internal (byte[] Body, string Type) Encode()
    {
        if (_files.Count > 0) return EncodeParts("----" + Guid.NewGuid().ToString("N"));

        string text = string.Join('&', _fields.Select(field => Escape(field.Name) + "=" + Escape(field.Value)));
        return (Encoding.ASCII.GetBytes(text), "application/x-www-form-urlencoded");
    }

    static string Escape(string text) => Uri.EscapeDataString(text).Replace("%20", "+");

    (byte[], string) EncodeParts(string boundary)
    {
        var body = new MemoryStream();
        void Write(string text) => body.Write(Encoding.UTF8.GetBytes(text));

        foreach (var (name, value) in _fields)
            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quote(name)}\"\r\n\r\n{value}\r\n");
        foreach (var (name, data, fileName, type) in _files)
        {
            Write($"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quote(name)}\"; filename=\"{Quote(fileName)}\"\r\nContent-Type: {type}\r\n\r\n");
            body.Write(data);
            Write("\r\n");
        }
        Write($"--{boundary}--\r\n");
        return (body.ToArray(), $"multipart/form-data; boundary={boundary}");
    }

    // a name must not end its line or its quotes
    static string Quote(string name) => name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");
}
