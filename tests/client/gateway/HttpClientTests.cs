/*
 * Sends requests through HttpClient to a small local web server and compares what comes back. The
 * number in the path is the status that the server answers, and the body echoes what it received.
 * Requests are noted in _asked and reports collect in _reported, which Result waits for by
 * stepping frames. The test framework makes a new instance for each test case, so both start
 * empty.
 */
using System.Text;
using Engine;
using Microsoft.AspNetCore.Http;
using Peers;
using VTPublic.WebUtil;

namespace ClientTests.Gateway;

public sealed class HttpClientTests : RunningClient
{
    readonly List<string> _asked = [];
    readonly WebServer _server;
    string _reported = "";

    public HttpClientTests()
    {
        HttpClient.Establish();
        _server = new WebServer(Answer);
    }

    /// <summary>Answers the status that the path names, with a line for each part of a posted form.</summary>
    async Task Answer(HttpContext context)
    {
        _asked.Add($"{context.Request.Method} {context.Request.Path}");
        while (context.Request.Path == "/endless") await context.Response.Body.WriteAsync(new byte[1 << 16], context.RequestAborted);
        // The slash is cut off, so "/201" answers 201. The path must be a number, or the parse
        // throws.
        context.Response.StatusCode = int.Parse(context.Request.Path.Value![1..]);
        if (!context.Request.HasFormContentType)
        {
            using var reader = new StreamReader(context.Request.Body);
            await context.Response.WriteAsync($"{context.Request.ContentType}: {await reader.ReadToEndAsync()}");
            return;
        }
        IFormCollection form = await context.Request.ReadFormAsync();
        var text = new StringBuilder();
        // Fields are written before files, whatever their order in the request, so the expected
        // text is fixed.
        foreach (var (name, value) in form) text.Append($"{name}={value}\n");
        foreach (IFormFile file in form.Files)
        {
            using var reader = new StreamReader(file.OpenReadStream());
            text.Append($"{file.Name}={file.FileName},{file.ContentType},{await reader.ReadToEndAsync()}\n");
        }
        await context.Response.WriteAsync(text.ToString());
    }

    /// <summary>
    /// Appends instead of assigning, so that a second report for the same request would spoil the
    /// comparison.
    /// </summary>
    void Report(WebRequest request) => _reported += $"{request.Status} {request.Text}";

    /// <summary>
    /// After the first report two more frames pass, in which a repeated report would show. By then
    /// the component must have left the scene.
    /// </summary>
    string Result()
    {
        StepUntil(() => _reported != "");
        Step(2);
        Assert.Null(Scene.FindComponent<HttpClient>());
        return _reported;
    }

    [Fact]
    public void Text_arrives_with_its_type()
    {
        HttpClient.Post($"{_server.Address}/201", "{\"名\":1}", Report, 5, "application/json");
        // Post returns before the server has heard of the request; it goes out while Result steps.
        Assert.Empty(_asked);
        Assert.Equal("201 application/json: {\"名\":1}", Result());
    }

    [Fact]
    public void Files_and_fields_arrive()
    {
        string voice = Path.Combine(Persistent, "X.MVTA"), note = Path.Combine(Persistent, "note");
        File.WriteAllText(voice, "声");
        File.WriteAllText(note, "");
        // The empty path of "none" sends no part, but the empty file "note" does. The content type
        // follows the extension in either case of letters, and a name without one counts as plain
        // text.
        HttpClient.Post($"{_server.Address}/200", new() { ["voice"] = voice, ["none"] = "", ["note"] = note }, new() { ["名"] = "小明" }, "", Report, 5);
        Assert.Equal("200 名=小明\nvoice=X.MVTA,audio/mvta,声\nnote=note,text/plain,\n", Result());

        // A missing file throws out of the call itself and is not left to Report.
        Assert.Throws<FileNotFoundException>(() => HttpClient.Post("http://localhost", new() { ["voice"] = voice + "x" }, [], "", Report, 5));
    }

    /// <summary>
    /// A 500 moves on to the next address and a 200 ends the search, so 201 is not asked in the
    /// first case. When the last address fails too, its own answer is reported.
    /// </summary>
    [Theory]
    [InlineData("500 200 201", "/500 /200", "200 a=1\n")]
    [InlineData("500", "/500", "500 a=1\n")]
    [InlineData("500 201", "/500 /201", "201 a=1\n")]
    public void Form_goes_to_one_address_after_the_other(string addresses, string asked, string reported)
    {
        var form = new WebForm();
        form.Add("a", "1");
        HttpClient.Post([.. addresses.Split(' ').Select(status => $"{_server.Address}/{status}")], form, Report, 5);
        Assert.Equal(reported, Result());
        Assert.Equal(asked.Replace("/", "POST /"), string.Join(" ", _asked));
    }

    [Fact]
    public void An_endless_answer_is_cut_off()
    {
        // The server writes blocks of 65,536 bytes until the request is aborted, so the client has
        // to end this one itself.
        HttpClient.Get($"{_server.Address}/endless", reply => _reported = reply.Error, 0);
        Assert.Contains("more than", Result());
    }

    [Fact]
    public void Failure_is_reported_too_but_not_what_the_end_of_the_game_cuts_off()
    {
        HttpClient.Get("http://127.0.0.1:1/", Report, 5);
        Assert.Equal("0 ", Result());

        // One frame starts the request and then the game stops. _reported must still hold just the
        // "0 " of the failure before.
        HttpClient.Get($"{_server.Address}/200", Report, 5);
        Step();
        App.Stop();
        Assert.Equal("0 ", _reported);
    }
}
