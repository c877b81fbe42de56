/*
 * Tests HttpUtils against local servers that the tests start for themselves. WebServer parses a
 * whole form, so an upload can be compared with what was sent, whereas LocalServer gives a fixed
 * answer and keeps the request it received. A failed upload has to throw, but a failed download
 * returns false with the error and the bytes that came.
 */
using System.Net;
using EngineTests;
using Microsoft.AspNetCore.Http;
using Peers;

namespace ToolTests;

public sealed class HttpTests : ToolTest
{
    [Fact]
    public void Upload_arrives_byte_for_byte_and_a_name_cant_change_the_form()
    {
        // The cast wraps at 256, so the 70,000 bytes run through all byte values repeatedly, zeros
        // and line breaks included.
        byte[] sent = [.. Enumerable.Range(0, 70_000).Select(i => (byte)i)];
        var received = new MemoryStream();
        using var server = new WebServer(async context =>
        {
            IFormCollection form = await context.Request.ReadFormAsync();
            await form.Files["file"]!.CopyToAsync(received);
            await context.Response.WriteAsync($"{form["who"]} {form.Files[0].FileName} {form.Files[0].ContentType}");
        });
        FileUtils.WriteByteFile(Out + "/报告.bin", sent);

        Assert.Equal("晨风 报告.bin application/msword", HttpUtils.UploadFile(server.Address, Out + "/报告.bin", "file", new() { ["who"] = "晨风" }));
        Assert.Equal(sent, received.ToArray());
        // Quote, carriage return and line feed arrive percent-encoded, so they can't end the
        // header that carries the name. Without extra fields "who" is empty, hence the leading
        // space.
        Assert.Equal(" a%22%0D%0Ab application/msword", HttpUtils.UploadFile(server.Address, "a\"\r\nb", [1], "file", null));
    }

    [Fact]
    public void Requests_tell_their_progress_and_go_out_as_given()
    {
        using var server = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 2\r\nConnection: close\r\n\r\nok");
        List<int> progress = [];

        Assert.Equal("ok", HttpUtils.HttpPost(server.Address, new string('x', 10_000), (sent, _) => progress.Add(sent)));
        // Progress is a running total, told after each block of 4096; the last block has 10,000 -
        // 8192 = 1808.
        Assert.Equal([4096, 8192, 10_000], progress);
        // The caller encodes the value. Were HttpGet to encode it again, each % would turn into
        // %25.
        Assert.Equal("ok", HttpUtils.HttpGet(server.Address, new() { ["a"] = "1", ["b"] = HttpUtils.UrlEncode("🏸") }));
        Assert.StartsWith("GET /?a=1&b=%F0%9F%8F%B8 ", server.Request);
    }

    [Theory]
    [InlineData("201 Created", "upload error. statusCode:Created", null)]
    [InlineData("500 Broken", "(500)", "Error code : 500")]
    public void Upload_throws_for_any_status_but_200(string status, string message, string? logged)
    {
        using var server = new LocalServer($"HTTP/1.1 {status}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");

        // The client accepts 201, so that refusal has UploadFile's own message and no "Error code"
        // line; 500 fails in the client and is logged.
        Assert.Contains(message, Assert.Throws<WebException>(() => HttpUtils.UploadFile(server.Address, "a", [1], "file", null)).Message);
        Assert.Equal(logged, Logged.Find(line => line.StartsWith("Error code", StringComparison.Ordinal)));
    }

    [Fact]
    public void Upload_to_a_closed_port_is_logged_and_throws_the_clients_error()
    {
        Assert.Throws<WebException>(() => HttpUtils.UploadFile("http://127.0.0.1:1/", "a", [1], "file", null));
        Assert.Contains("upload error : a URL : http://127.0.0.1:1/", Logged);
    }

    [Theory]
    [InlineData("200 OK\r\nContent-Length: 3\r\n\r\nabc", 3, "")]
    [InlineData("200 OK\r\nContent-Length: 0\r\n\r\n", 0, "")]
    [InlineData("200 OK\r\nContent-Length: 9\r\n\r\nabc", 3, "not complete")]
    [InlineData("200 OK\r\n\r\nabc", 0, "null")]
    [InlineData("404 Gone\r\nContent-Length: 0\r\n\r\n", 0, "404")]
    public void Download_tells_whether_all_has_come(string answer, int bytes, string fault)
    {
        using var server = new LocalServer("HTTP/1.1 " + answer);

        // Nine bytes promised and three received counts as failure, yet the three are handed over.
        // Without a Content-Length none are.
        Assert.Equal(fault == "", HttpUtils.Download(server.Address, out Exception? error, out List<byte> body));
        Assert.Contains(fault, error?.Message ?? "");
        Assert.Equal(bytes, body.Count);
    }
}
