/*
 * Holds a complete HTTP answer in memory. The factory methods encode text as UTF-8 and choose the
 * matching content type, and WebSite writes the result to the response.
 */
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Peers;

public sealed record WebAnswer(byte[] Body, string Type, int Status = 200)
{
    static readonly JsonSerializerOptions Form = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Where a redirect leads.</summary>
    public string? Location { get; init; }

    public static WebAnswer Json(object value) => new(JsonSerializer.SerializeToUtf8Bytes(value, Form), "application/json; charset=utf-8");

    public static WebAnswer Text(string text) => new(Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8");

    public static WebAnswer Html(string page) => new(Encoding.UTF8.GetBytes(page), "text/html; charset=utf-8");

    public static WebAnswer Empty(int status) => new([], "text/plain", status);

    public static WebAnswer Redirect(string address) => Empty(302) with { Location = address };
}
