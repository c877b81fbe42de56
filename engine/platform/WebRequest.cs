using System.Net.Http.Headers;
using System.Net.Security;
using System.Text;

namespace Engine;

/// <summary>
/// One transfer from an http, https or file address, or from a file in a package (jar:file:///base.apk!/assets/b).
/// It runs on pool threads, so <see cref="Done"/> turns true for a blocked main thread, too.
/// </summary>
public sealed class WebRequest : IWait, IDisposable
{
    static readonly HttpClient Trusting = NewClient(null);

    readonly string _method;
    readonly WebForm? _form;
    readonly List<(string Name, string Value)> _headers = [];
    readonly CancellationTokenSource _ended = new(), _silent = new();
    CancellationToken _stop;
    volatile HttpResponseMessage? _response;
    volatile bool _sent, _done;
    bool _disposed;
    long _received, _total;
    byte[] _bytes = [];
    string? _text;

    public WebRequest(string method, string address, WebForm? form = null)
    {
        _method = method;
        Address = address;
        _form = form;
    }

    public string Address { get; }

    /// <summary>Adds a header as it stands, or gives the one of that name another value.</summary>
    public void SetHeader(string name, string value)
    {
        if ((name + value).AsSpan().IndexOfAny('\r', '\n') >= 0) throw new ArgumentException($"Header {name} holds a line break");

        int place = _headers.FindIndex(header => header.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (place < 0) _headers.Add((name, value));
        else _headers[place] = (name, value);
    }

    /// <summary>What is sent, unless there is a form.</summary>
    public byte[]? Body { get; set; }

    /// <summary>The file that takes the body; the page that comes with an error stays in memory.</summary>
    public string? SaveTo { get; set; }

    /// <summary>Seconds for the whole transfer; 0 is no limit.</summary>
    public int TimeLimit { get; set; }

    /// <summary>Seconds without a new byte; 0 is no limit.</summary>
    public int SilenceLimit { get; set; }

    /// <summary>Ten times the longest document that the game asks for.</summary>
    public const long UsualSizeLimit = 32 << 20;

    /// <summary>Bytes that the body may have. A longer one, which may never end, ends the transfer.</summary>
    public long SizeLimit { get; set; } = UsualSizeLimit;

    /// <summary>Without one the system decides.</summary>
    public CertificateCheck? Check { get; set; }

    public void Send()
    {
        ObjectDisposedException.ThrowIf(_disposed, this);
        if (_sent) throw new InvalidOperationException($"The request for {Address} was sent before");

        _sent = true;
        if (TimeLimit > 0) _ended.CancelAfter(TimeSpan.FromSeconds(TimeLimit));
        _transfer = Task.Run(Transfer);
    }

    Task _transfer = Task.CompletedTask;

    /// <summary>Blocks until the transfer has ended, or the time is over.</summary>
    public void Wait(int milliseconds) => _transfer.Wait(milliseconds);

    public bool Done => _done || _disposed;

    /// <summary>No reply, or one that broke off.</summary>
    public bool NetworkError { get; private set; }

    /// <summary>Bytes of the body so far.</summary>
    public long Received => Volatile.Read(ref _received);

    /// <summary>Bytes of the whole body, 0 while unknown.</summary>
    public long Total => Volatile.Read(ref _total);

    /// <summary>The reply's status, 0 without a reply. Files answer 200 or 404.</summary>
    public int Status { get; private set; }

    /// <summary>
    /// The answer is not to what was sent: a redirect has led to another host, and made a post a get or lost the query, as a network does
    /// that wants its users to sign in; or it has led to the same page by https, and lost what was posted. Else the service has heard of it.
    /// </summary>
    public bool Diverted { get; private set; }

    /// <summary>Empty if all went well, never after a network error or a status from 400 up.</summary>
    public string Error { get; private set; } = "";

    public byte[] Bytes
    {
        get
        {
            ObjectDisposedException.ThrowIf(_disposed, this);
            return _done ? _bytes : [];
        }
    }

    public string Text
    {
        get
        {
            byte[] bytes = Bytes;
            return _done ? _text ??= new StreamReader(new MemoryStream(bytes), Encoding.UTF8).ReadToEnd() : "";
        }
    }

    public string? GetHeader(string name)
    {
        ObjectDisposedException.ThrowIf(_disposed, this);
        if (_response is not { } response) return null;

        return response.Headers.NonValidated.TryGetValues(name, out HeaderStringValues values)
            || response.Content.Headers.NonValidated.TryGetValues(name, out values) ? values.ToString() : null;
    }

    /// <summary>Ends a running transfer. What was received can't be read afterwards.</summary>
    public void Dispose()
    {
        _disposed = true;
        _ended.Cancel();
    }

    async Task Transfer()
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(_ended.Token, _silent.Token);
        _stop = either.Token;
        WaitForBytes();
        try
        {
            if (!Uri.TryCreate(Address, UriKind.Absolute, out Uri? address)) throw new UriFormatException("The address is malformed");

            if (address.Scheme == Uri.UriSchemeFile) await ReadFile(address.LocalPath);
            else if (address.Scheme == "jar") await ReadPackage();
            else await AskServer(address);
        }
        // Whatever it was, the request has to end: somebody waits for it.
        catch (Exception error)
        {
            NetworkError = true;
            Error = error is not OperationCanceledException ? $"{error.GetType().Name}: {error.Message}"
                : _silent.IsCancellationRequested ? $"Nothing came for {SilenceLimit} s" : $"No full answer within {TimeLimit} s";
        }
        _done = true;
    }

    void WaitForBytes()
    {
        if (SilenceLimit > 0) _silent.CancelAfter(TimeSpan.FromSeconds(SilenceLimit));
    }

    async Task AskServer(Uri address)
    {
        using HttpClient? own = Check == null ? null : NewClient(Check);
        using HttpRequestMessage request = NewMessage(address);
        using HttpResponseMessage response = await (own ?? Trusting).SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _stop);

        Status = (int)response.StatusCode;
        Diverted = IsOther(request, address);    // redirects have changed it
        if (Status >= 400) Error = $"HTTP/{response.Version} {Status} {response.ReasonPhrase}".TrimEnd();
        else if (Status >= 300 && response.Headers.Location != null) Error = $"The redirect to {response.Headers.Location} was not followed";
        Volatile.Write(ref _total, response.Content.Headers.ContentLength ?? 0);
        _response = response;
        await Receive(await response.Content.ReadAsStreamAsync(_stop));
    }

    bool IsOther(HttpRequestMessage answered, Uri address)
    {
        Uri last = answered.RequestUri!;
        return answered.Method.Method != _method
            ? last.Host != address.Host || last != address && last.PathAndQuery == address.PathAndQuery
            : last.Host != address.Host && last.Query != address.Query;
    }

    HttpRequestMessage NewMessage(Uri address)
    {
        var message = new HttpRequestMessage(new HttpMethod(_method), address);
        var (body, type) = _form == null ? (Body, null) : _form.Encode();
        if (body != null || _method == "POST") message.Content = new ByteArrayContent(body ?? []);
        if (type != null) message.Content!.Headers.TryAddWithoutValidation("Content-Type", type);

        // The strict parser refuses headers that servers expect.
        foreach (var (name, value) in _headers)
        {
            if (message.Headers.TryAddWithoutValidation(name, value)) continue;

            message.Content ??= new ByteArrayContent([]);
            message.Content.Headers.Remove(name);
            if (!message.Content.Headers.TryAddWithoutValidation(name, value)) throw new FormatException($"\"{name}\" is no header name");
        }
        return message;
    }

    async Task ReadFile(string path)
    {
        if (!File.Exists(path))
        {
            (Status, Error) = (404, $"{path} does not exist");
            return;
        }
        await using FileStream file = File.OpenRead(path);
        await ReadAll(file, file.Length);
    }

    async Task ReadPackage()
    {
        var (package, path) = PackagedFiles.Split(Address) ?? throw new UriFormatException("The address leads to no packaged file");
        if (!File.Exists(package) || !PackagedFiles.Package(package).HasFile(path))
        {
            (Status, Error) = (404, $"{Address} does not exist");
            return;
        }
        await using Stream file = PackagedFiles.Package(package).OpenRead(path);
        await ReadAll(file, file.Length);
    }

    Task ReadAll(Stream file, long length)
    {
        Status = 200;
        Volatile.Write(ref _total, length);
        return _method == "HEAD" ? Task.CompletedTask : Receive(file);
    }

    const int BufferSize = 32 * 1024;

    async Task Receive(Stream body)
    {
        await using Stream target = SaveTo == null || Error != "" ? new MemoryStream() : NewFile(SaveTo);
        byte[] buffer = new byte[Total is > 0 and < BufferSize ? Total : BufferSize];
        for (int count; (count = await body.ReadAsync(buffer, _stop)) > 0;)
        {
            if (count > SizeLimit - _received) throw new InvalidDataException($"The body has more than {SizeLimit} bytes");

            await target.WriteAsync(buffer.AsMemory(0, count), _stop);
            Volatile.Write(ref _received, _received + count);
            WaitForBytes();
        }
        if (target is MemoryStream memory) _bytes = memory.ToArray();
    }

    /// <summary>A new file in place of the old one, which a transfer that was just ended may still have open.</summary>
    static FileStream NewFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.Delete(path);
        return File.Create(path);
    }

    static HttpClient NewClient(CertificateCheck? check)
    {
        var handler = new SocketsHttpHandler
        {
            UseCookies = false,    // only the headers that were given
            PooledConnectionLifetime = TimeSpan.FromMinutes(2),    // then names are looked up again
            RequestHeaderEncodingSelector = (_, _) => Encoding.UTF8,
            ResponseHeaderEncodingSelector = (_, _) => Encoding.UTF8,
        };
        if (check != null)
            handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, errors) =>
                certificate != null && check.Accept(certificate.GetRawCertData(), errors == SslPolicyErrors.None);
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }
}
