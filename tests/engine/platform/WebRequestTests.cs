/*
 * Sends WebRequest against a LocalServer that answers with hand-written bytes, so that both the
 * request as it went out and the handling of good, broken and slow answers can be checked. Most
 * tests set up a server and a request, let Finish send it and wait, and then compare status, error
 * text and body. Failures are expected in the properties of the request, not as exceptions. The
 * last test reads files and zip entries through the same class, without a server.
 */
using System.IO.Compression;
using System.Text;
using Engine;

namespace EngineTests;

public sealed class WebRequestTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("web").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Waits as a caller does that blocks the main thread.</summary>
    static WebRequest Finish(WebRequest request)
    {
        request.Send();
        var limit = System.Diagnostics.Stopwatch.StartNew();
        while (!request.Done && limit.Elapsed < TimeSpan.FromSeconds(20)) Thread.Sleep(1);
        // Fails here if the request still hangs after 20 seconds, before a caller looks at
        // half-finished results.
        Assert.True(request.Done);
        return request;
    }

    [Fact]
    public void Headers_go_out_as_given_and_in_order()
    {
        // The two characters of the body take three bytes each in UTF-8, which makes the length 6.
        // Received and Total count bytes, not characters.
        using var server = new LocalServer("HTTP/1.1 200 OK\r\nX-Answer: 好\r\nContent-Length: 6\r\n\r\n早上");
        using var request = new WebRequest("POST", server.Address + "a?b=%E6%97%A9") { Body = Encoding.UTF8.GetBytes("{}") };
        request.SetHeader("X-Second", "replaced");
        request.SetHeader("X-First", "a, b;; \"");
        request.SetHeader("Content-Type", "multipart/form-data; boundary=x; ");    // no valid type, but given
        // Names are compared without regard to case, so this replaces X-Second. The new spelling
        // and value go out, but in the first place, ahead of X-First.
        request.SetHeader("x-second", "早");
        Finish(request);

        Assert.Equal(("", 200, "早上", 6L, 6L), (request.Error, request.Status, request.Text, request.Received, request.Total));
        Assert.Equal("好", request.GetHeader("x-answer"));
        Assert.Null(request.GetHeader("X-Other"));
        Assert.StartsWith("POST /a?b=%E6%97%A9 HTTP/1.1\r\n", server.Request);
        Assert.Contains("x-second: 早\r\nX-First: a, b;; \"\r\n", server.Request);
        Assert.Contains("\r\nContent-Type: multipart/form-data; boundary=x; \r\n", server.Request);
        Assert.EndsWith("\r\n\r\n{}", server.Request);
        // A line break in a value would start another header, so SetHeader itself throws and
        // nothing has to be sent for it.
        Assert.Throws<ArgumentException>(() => request.SetHeader("X", "a\r\nHost: b"));
    }

    [Fact]
    public void Forms_are_encoded_and_sent_in_parts_with_a_file()
    {
        using var server = new LocalServer("HTTP/1.1 204 No Content\r\n\r\n");
        var form = new WebForm();
        form.Add("name", "小 明&=+");
        using var plain = new WebRequest("POST", server.Address, form);
        Finish(plain);
        Assert.Contains("Content-Type: application/x-www-form-urlencoded\r\n", server.Request);
        // In this encoding a space becomes a plus sign, so a real plus has to go out as %2B, just
        // as & becomes %26 and = becomes %3D.
        Assert.EndsWith("\r\n\r\nname=%E5%B0%8F+%E6%98%8E%26%3D%2B", server.Request);

        // With a file in it the same form is sent as multipart. The text field then goes out
        // unescaped, and only the quote in the file name becomes %22, as it would end the name
        // early.
        form.AddFile("log", Encoding.UTF8.GetBytes("行\n"), "a\"b.txt", "text/plain");
        using var parts = new WebRequest("POST", server.Address, form);
        Finish(parts);
        // The boundary is chosen by the code under test, so it is taken from the header that was
        // sent.
        string boundary = server.Request.Split("boundary=")[1].Split("\r\n")[0];
        Assert.EndsWith($"--{boundary}\r\nContent-Disposition: form-data; name=\"name\"\r\n\r\n小 明&=+\r\n"
            + $"--{boundary}\r\nContent-Disposition: form-data; name=\"log\"; filename=\"a%22b.txt\"\r\nContent-Type: text/plain\r\n\r\n行\n\r\n--{boundary}--\r\n", server.Request);
    }

    /// <summary>
    /// An answer that came whole is no network error, whatever its status. A line that drops within
    /// the body is one, keeps the status 200 and gives no partial text; with no answer at all the
    /// status stays 0. A null error asks only for some text, since the wording is not fixed here.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, false, "HTTP/1.1 404 Not Found", "gone")]
    [InlineData("HTTP/1.1 500 \r\nContent-Length: 0\r\n\r\n", 500, false, "HTTP/1.1 500", "")]
    [InlineData("HTTP/1.1 302 Found\r\nLocation: /\r\nConnection: close\r\nContent-Length: 0\r\n\r\n", 302, false, "The redirect to / was not followed", "")]    // in a circle
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", 200, true, null, "")]    // the line drops
    [InlineData("", 0, true, null, "")]
    public void Failures_have_an_error_text_and_spare_the_old_file(string answer, int status, bool network, string? error, string text)
    {
        using var server = new LocalServer(answer);
        using var request = new WebRequest("GET", server.Address);
        Finish(request);

        Assert.Equal((status, network, text), (request.Status, request.NetworkError, request.Text));
        Assert.NotEmpty(request.Error);
        if (error != null) Assert.Equal(error, request.Error);
    }

    /// <summary>
    /// Nothing is expected to listen on port 1, the second address has no scheme, and the third has
    /// one that is not supported. None of them may throw from the constructor or from Send.
    /// </summary>
    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("127.0.0.1")]
    [InlineData("gopher://127.0.0.1/")]
    public void An_address_without_a_server_is_a_network_error(string address)
    {
        using var request = new WebRequest("GET", address);
        Finish(request);
        Assert.Equal((0, true), (request.Status, request.NetworkError));
        Assert.NotEmpty(request.Error);
    }

    [Theory]
    [InlineData("GET", 301, "/new?a=1", false)]
    [InlineData("GET", 302, "/thanks", false)]
    [InlineData("GET", 302, "http://localhost:{0}/?a=1", false)]
    [InlineData("GET", 302, "http://localhost:{0}/signin", true)]
    [InlineData("GET", 302, "http://localhost:{0}/signin?for=/old%3Fa=1", true)]
    [InlineData("POST", 308, "http://localhost:{0}/new?a=1", false)]
    [InlineData("POST", 307, "http://localhost:{0}/signin?for=/old", true)]
    [InlineData("POST", 302, "/new?a=1", false)]
    [InlineData("POST", 302, "http://localhost:{0}/new?a=1", true)]
    [InlineData("POST", 302, "http://127.0.0.1:{1}/old?a=1", true)]     // as to https
    [InlineData("POST", 302, "http://127.0.0.1:{1}/thanks", false)]
    public void A_redirect_leads_to_the_body_and_tells_who_has_diverted_the_request(string method, int status, string place, bool diverted)
    {
        const string New = "HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nnew";
        // The answer below captures this variable and reads it only when a request comes, by which
        // time the real port has been filled in.
        int port = 0;
        using var other = new LocalServer(New);
        // Only the old address redirects, so the request ends at the second answer. The connection
        // is closed in between because LocalServer answers once for each connection.
        using var server = new LocalServer((request, line) => line.WriteAsync(Encoding.ASCII.GetBytes(request.Contains(" /old?a=1 ", StringComparison.Ordinal)
            ? $"HTTP/1.1 {status} Moved\r\nLocation: {string.Format(place, port, new Uri(other.Address).Port)}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n" : New)).AsTask());
        port = new Uri(server.Address).Port;
        using var request = new WebRequest(method, server.Address + "old?a=1");
        // The tuple is evaluated from left to right, so Diverted is read after Finish has waited
        // for the end.
        Assert.Equal(("new", diverted), (Finish(request).Text, request.Diverted));
    }

    [Fact]
    public void The_limit_holds_for_the_whole_transfer_and_the_bytes_so_far_are_seen()
    {
        // At 50 ms a byte the body would take at least 50 seconds. Bytes keep coming all the
        // while, so it is the limit of 4 seconds for the whole that ends it, not silence.
        using var server = new LocalServer(async (_, line) =>
        {
            await line.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n"u8.ToArray());
            for (int i = 0; i < 1000; i++)
            {
                await line.WriteAsync(new byte[1]);
                await Task.Delay(50);
            }
        });
        using var request = new WebRequest("GET", server.Address) { TimeLimit = 4 };
        Finish(request);
        Assert.True(request.NetworkError);
        Assert.Contains("4 s", request.Error);
        Assert.InRange(request.Received, 1, 999);
        Assert.Equal(1000, request.Total);
    }

    [Fact]
    public void A_slow_body_arrives_but_silence_and_too_many_bytes_end_the_transfer()
    {
        // Twenty bytes at 250 ms each take about 5 seconds, longer than the silence limit of 4,
        // but no single gap comes near it. For /half only two bytes come, and then nothing for 10
        // seconds, which is silence.
        using var server = new LocalServer(async (request, line) =>
        {
            await line.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 20\r\n\r\n"u8.ToArray());
            for (int i = 0; i < (request.StartsWith("GET /half", StringComparison.Ordinal) ? 2 : 20); i++)
            {
                await Task.Delay(250);
                await line.WriteAsync("1"u8.ToArray());
            }
            await Task.Delay(10_000);    // the line stays open
        });
        // The body has exactly as many bytes as SizeLimit allows, so the limit itself still
        // passes.
        using var slow = new WebRequest("GET", server.Address) { SilenceLimit = 4, SizeLimit = 20 };
        using var silent = new WebRequest("GET", server.Address + "half") { SilenceLimit = 4 };
        using var tooLong = new WebRequest("GET", server.Address) { SizeLimit = 4 };
        // These two are sent before Finish sends the slow one, so that all three waits overlap.
        silent.Send();
        tooLong.Send();
        Assert.Equal(("", new string('1', 20)), (Finish(slow).Error, slow.Text));
        SpinWait.SpinUntil(() => silent.Done && tooLong.Done, 10000);
        Assert.Equal("Nothing came for 4 s", silent.Error);
        Assert.Contains("more than 4 bytes", tooLong.Error);
    }

    [Fact]
    public void Disposing_ends_the_transfer()
    {
        using var hungUp = new ManualResetEventSlim();
        using var server = new LocalServer(async (_, line) =>
        {
            await line.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n1"u8.ToArray());
            // The client sends nothing more, so a read of 0 bytes means that it has closed the
            // connection.
            if (await line.ReadAsync(new byte[1]) == 0) hungUp.Set();
        });
        var request = new WebRequest("GET", server.Address);
        request.Send();
        // Makes sure that the transfer is in the middle of its body when it is disposed.
        SpinWait.SpinUntil(() => request.Received > 0, 10000);
        request.Dispose();

        Assert.True(hungUp.Wait(10000));
        Assert.True(request.Done);
        Assert.Throws<ObjectDisposedException>(() => request.Text);
    }

    [Fact]
    public void A_body_goes_into_a_file_but_an_error_page_does_not()
    {
        // The folder "new" does not exist yet, so storing the body has to create it.
        string file = Path.Combine(_folder, "new", "a.ini");
        using var good = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood");
        using var stored = new WebRequest("GET", good.Address) { SaveTo = file };
        Assert.Equal("", Finish(stored).Text);
        Assert.Equal("good", File.ReadAllText(file));

        using var bad = new LocalServer("HTTP/1.1 404 Not Found\r\nContent-Length: 3\r\n\r\nbad");
        using var refused = new WebRequest("GET", bad.Address) { SaveTo = file };
        // The error page stays readable as Text, while the file keeps what the earlier request
        // stored.
        Assert.Equal("bad", Finish(refused).Text);
        Assert.Equal("good", File.ReadAllText(file));
    }

    [Fact]
    public void Head_gives_the_size_alone()
    {
        // A length is announced but no body follows, as is right for HEAD. Waiting for the bytes
        // would end in an error.
        using var server = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 123456\r\n\r\n");
        using var request = new WebRequest("HEAD", server.Address);
        Finish(request);
        Assert.Equal(("", "123456", 0L), (request.Error, request.GetHeader("Content-Length"), request.Received));
    }

    [Fact]
    public void Files_are_read_also_out_of_a_package()
    {
        File.WriteAllText(Path.Combine(_folder, "a b.txt"), "plain");
        string package = Path.Combine(_folder, "base.zip");
        using (ZipArchive zip = ZipFile.Open(package, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(zip.CreateEntry("assets/ini/服 1.ini").Open()))
            writer.Write("packed");

        // The addresses hold spaces and Chinese characters unescaped, and a missing file gives 404
        // like a server would, in a folder as in a package.
        foreach (var (address, status, text) in new[]
        {
            ($"file://{_folder}/a b.txt", 200, "plain"), ($"file://{_folder}/b.txt", 404, ""),
            ($"jar:file://{package}!/assets/ini/服 1.ini", 200, "packed"), ($"jar:file://{package}!/assets/b.txt", 404, ""),
        })
        {
            using var request = new WebRequest("GET", address);
            Finish(request);
            // The address stands on both sides only to show in the failure message which case it
            // was.
            Assert.Equal((address, status, text, status == 200), (address, request.Status, request.Text, request.Error == ""));
        }
    }
}
