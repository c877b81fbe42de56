using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>A request that has arrived whole.</summary>
/// <param name="QueryText">As it was sent, without the question mark.</param>
/// <param name="Form">Empty unless the body is a form.</param>
public sealed record WebCall(string Method, string Host, string Path, string QueryText, IQueryCollection Query, IHeaderDictionary Headers, byte[] Body, IFormCollection Form)
{
    /// <summary>The field of the form, else of the query, else "".</summary>
    public string this[string name] => (Form.ContainsKey(name) ? Form[name] : Query[name]).ToString();

    public string Text => Encoding.UTF8.GetString(Body);

    public JsonNode Json => JsonNode.Parse(Body) ?? throw new InvalidDataException("The body is null");

    internal static async Task<WebCall> Read(HttpRequest request)
    {
        var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        body.Position = 0;
        request.Body = body;
        IFormCollection form = request.HasFormContentType ? await ReadForm(request) : FormCollection.Empty;

        // The server uses its table of headers again for the next request.
        var headers = new HeaderDictionary(request.Headers.ToDictionary(StringComparer.OrdinalIgnoreCase));
        return new WebCall(request.Method, request.Host.Host, request.Path.Value!, request.QueryString.ToString().TrimStart('?'), request.Query, headers, body.ToArray(), form);
    }

    static async Task<IFormCollection> ReadForm(HttpRequest request)
    {
        try
        {
            return await request.ReadFormAsync();
        }
        catch (InvalidDataException)
        {
            return FormCollection.Empty;    // clients also send JSON and cipher text under a form's type
        }
    }
}
