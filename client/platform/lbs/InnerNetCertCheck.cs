using System.Security.Cryptography.X509Certificates;
using Client;
using Engine;

namespace VTPublic.LBS;

/// <summary>Accepts what the system trusts, and the one certificate that the build names for the test server, if it is for this host.</summary>
public class InnerNetCertCheck(string host) : CertificateCheck
{
    readonly byte[] _known = Convert.FromBase64String(BuildSettings.Text("addresses.map.testCertificate"));

    public override bool Accept(byte[] certificate, bool trusted)
    {
        if (trusted) return true;
        if (!certificate.AsSpan().SequenceEqual(_known)) return false;

        using X509Certificate2 known = X509CertificateLoader.LoadCertificate(_known);
        return known.MatchesHostname(host);
    }
}
