/*
 * Checks the hex, DES, signature, cipher, XOR and RSA helpers. Most tests make a round trip, which
 * alone would miss a mistake made alike in both directions, so some also compare with a fixed
 * result or let the openssl command judge. That command must be installed for the PEM test. No
 * running client is needed.
 */
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using VTPublic;
using VTPublic.Cryptography;
using VTPublic.Cryptography.Base;
using VTPublic.Cryptography.Cipher;
using VTPublic.Cryptography.Web;
using VTPublic.Cryptography.XOR;

namespace ClientTests.Core;

public class CryptoTests
{
    [Fact]
    public void Hex_reads_both_cases_and_names_what_is_wrong()
    {
        Assert.Equal("00AB", Base16.EncodeUpper([0x00, 0xAB]));
        Assert.Equal([0x00, 0xAB], Base16.Decode("00ab"));
        Assert.Contains("odd length", Assert.Throws<ArgumentException>(() => Base16.Decode("0")).Message);
        // "0g" has an even length, so it passes the length check and fails at the letter itself.
        Assert.Equal("Invalid hex character: g", Assert.Throws<FormatException>(() => Base16.Decode("0g")).Message);
    }

    [Theory]
    [InlineData("a", 16)]
    [InlineData("12345678", 32)]        // a full block gets one more
    public void Des_pads_to_whole_blocks_and_comes_back(string text, int digits)
    {
        // The result is hex of 8-byte blocks: "a" fills one block, 16 digits, and eight letters
        // take two, 32 digits.
        string hidden = Des.Encrypt(text, "Hv3$pR9w");
        Assert.Equal(digits, hidden.Length);
        Assert.Equal(text, Des.Decrypt(hidden, "Hv3$pR9w"));
    }

    [Fact]
    public void Request_signature_sorts_as_the_services_do()
    {
        CultureInfo before = CultureInfo.CurrentCulture;
        // A sort that follows the current culture would pick this one up. The old culture is put
        // back in the finally block, because later code may run on the same thread.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("zh-cn");
        try
        {
            // The keys are added out of alphabetical order, so signing them as they come would
            // give another result. UrlSignature puts its answer into this same dictionary under
            // "sign".
            var request = new Dictionary<string, string> { ["gate"] = "12", ["account"] = "ABC" };
            Sign.UrlSignature("/login", request);
            Assert.Equal("bb2f91fb6f669a464d87f96406f91edd", request["sign"]);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Cipher_gives_back_every_text()
    {
        const string Text = "[S]\r\nhost=10.0.0.1\r\n名字=羽毛球\u00FF\u0000~";
        Assert.Equal(Text, Cipher.Instance.CipherFileDataDecrypt(Cipher.Instance.CipherEncryptBase64(Text)));
        // A first line with a number is taken off together with its line break. Text without such
        // a line comes back unchanged.
        Assert.Equal("a=1\r\n", Cipher.Instance.CipherFileDataDecrypt("3\r\na=1\r\n"));
        Assert.Equal("no head", Cipher.Instance.CipherFileDataDecrypt("no head"));
    }

    [Fact]
    public void Xor_comes_back_at_any_length()
    {
        // Pins the format: the first letter stays 0x61 and the second becomes 0x60, so equal
        // letters differ by position.
        Assert.Equal("a`", XOR.Instance.XOREncrypt("aa"));
        // The fixed seed makes a failing text repeatable. Characters run from space to '~', as the
        // upper bound 127 is excluded.
        var random = new Random(1);
        for (int round = 0; round < 200; round++)
        {
            string text = string.Create(600, random, (t, r) => { for (int i = 0; i < t.Length; i++) t[i] = (char)r.Next(' ', 127); });
            Assert.Equal(text, XOR.Instance.XORDecrypt(XOR.Instance.XOREncrypt(text)));
        }
    }

    [Theory]
    [InlineData(2048)]
    [InlineData(512)]       // the short form of the length
    public void Pem_keys_sign_what_another_tool_accepts(int bits)
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            string key = Path.Combine(folder, "key.pem"), data = Path.Combine(folder, "data"), signature = Path.Combine(folder, "signature");
            OpenSsl($"genrsa -traditional -out {key} {bits}");
            OpenSsl($"rsa -in {key} -pubout -out {key}.pub");
            // WriteAllText stores UTF-8 without a byte order mark, so openssl hashes just the
            // bytes of the text that was signed.
            File.WriteAllText(data, "订单 1");
            File.WriteAllBytes(signature, Convert.FromBase64String(RSAMethods.RSASignByPEMKeyFile("订单 1", key)));
            Assert.Contains("Verified OK", OpenSsl($"dgst -sha256 -verify {key}.pub -signature {signature} {data}"));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Runs openssl and returns both output streams joined. A non-zero exit code fails the test
    /// with that text as its message. Arguments are split at spaces, so paths in them must contain
    /// none.
    /// </summary>
    static string OpenSsl(string arguments)
    {
        using Process process = Process.Start(new ProcessStartInfo("openssl", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        string output = process.StandardOutput.ReadToEnd() + process.StandardError.ReadToEnd();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0, output);
        return output;
    }

    [Fact]
    public void Keys_with_leading_zeros_can_be_read()
    {
        // One key in a few dozen has a number that begins with a zero byte, which the file leaves out.
        for (int i = 0; i < 60; i++)
        {
            using var made = RSA.Create(512);
            using RSA? read = RSAMethods.GetRSAPrivateKey(made.ExportRSAPrivateKey());
            // ExportParameters gives D at the full 64 bytes, so a number that lost its leading
            // zero must have been padded again.
            Assert.Equal(made.ExportParameters(true).D, read!.ExportParameters(true).D);
        }
    }

    [Fact]
    public void Xml_keys_work_together_and_a_bad_one_gives_nothing()
    {
        RSAMethods rsa = RSAMethods.Instance;
        rsa.GenerateXMLKey(out string publicKey, out string privateKey);
        Assert.Equal("球", rsa.RSADecryptByXMLKey(privateKey, rsa.RSAEncryptByXMLKey("球", publicKey)));
        string signature = rsa.SignByPrivateXMLKey("data", privateKey);
        Assert.True(rsa.VerifyByPublicXMLKey("data", signature, publicKey));
        Assert.False(rsa.VerifyByPublicXMLKey("date", signature, publicKey));
        // A key that cannot be parsed gives an empty string rather than an exception.
        Assert.Equal("", rsa.RSAEncryptByXMLKey("球", "<no key>"));
    }
}
