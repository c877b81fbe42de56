namespace Engine;

// http, https, file; Dispose ends a running transfer
public sealed class WebRequest : IWait, IDisposable
{
    public WebRequest(string method, string address, WebForm? form = null) => throw new NotImplementedException();
    public void SetHeader(string name, string value) => throw new NotImplementedException();
    public byte[]? Body { get; set; } = default!;
    public string? SaveTo { get; set; } = default!;
    public int TimeLimit { get; set; } = default!;
    public CertificateCheck? Check { get; set; } = default!;
    public void Send() => throw new NotImplementedException();
    public bool Done { get; } = default!;
    public bool NetworkError { get; } = default!;
    public long Received { get; } = default!;
    public long Total { get; } = default!;
    public int Status { get; } = default!;
    public string Error { get; } = default!;
    public string Text { get; } = default!;
    public byte[] Bytes { get; } = default!;
    public string? GetHeader(string name) => throw new NotImplementedException();
    public void Dispose() => throw new NotImplementedException();
}

// trusted: the system's answer
public class CertificateCheck
{
    public virtual bool Accept(byte[] certificate, bool trusted) => throw new NotImplementedException();
}

public sealed class WebForm
{
    public void Add(string name, string value) => throw new NotImplementedException();
    public void AddFile(string name, byte[] data, string fileName, string type) => throw new NotImplementedException();
}
