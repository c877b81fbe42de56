namespace Engine;

/// <summary>Decides about the certificate of a server. It is asked on the transfer's thread.</summary>
public class CertificateCheck
{
    /// <param name="certificate">The server's certificate, as it came (DER).</param>
    /// <param name="trusted">What the system says of it.</param>
    public virtual bool Accept(byte[] certificate, bool trusted) => trusted;
}
