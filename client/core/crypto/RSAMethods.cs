using System.Security.Cryptography;
using System.Text;
using Engine;

namespace VTPublic;

/// <summary>RSA with keys that the caller holds: in the XML form, or as PKCS#1 private keys in PEM or DER.</summary>
public class RSAMethods : Singleton<RSAMethods>
{
    static readonly PubLog m_logger = new("RSAUtil");

    const int DefaultKeyBits = 1024;
    const string PrivateKeyLabel = "RSA PRIVATE KEY";

    public void GenerateXMLKey(out string publickey, out string privatekey)
    {
        using var rsa = RSA.Create(DefaultKeyBits);
        publickey = rsa.ToXmlString(includePrivateParameters: false);
        privatekey = rsa.ToXmlString(includePrivateParameters: true);
    }

    public string RSAEncryptByXMLKey(string msg, string publicKey) =>
        WithXmlKey(publicKey, "RSA加密失败，原因：", "", rsa => Convert.ToBase64String(rsa.Encrypt(Encoding.UTF8.GetBytes(msg), RSAEncryptionPadding.Pkcs1)));

    public string RSADecryptByXMLKey(string privatekey, string content) =>
        WithXmlKey(privatekey, "RSA解密失败，原因：", "", rsa => Encoding.UTF8.GetString(rsa.Decrypt(Convert.FromBase64String(content), RSAEncryptionPadding.Pkcs1)));

    public string SignByPrivateXMLKey(string data, string privatekey) =>
        WithXmlKey(privatekey, "RSA私钥签名失败，原因：", "",
            rsa => Convert.ToBase64String(rsa.SignData(Encoding.UTF8.GetBytes(data), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1)));

    public bool VerifyByPublicXMLKey(string compareData, string signature, string publicKey) =>
        WithXmlKey(publicKey, "RSA公钥验签失败，原因：", false,
            rsa => rsa.VerifyData(Encoding.UTF8.GetBytes(compareData), Convert.FromBase64String(signature), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1));

    static T WithXmlKey<T>(string key, string failure, T otherwise, Func<RSA, T> use)
    {
        try
        {
            using var rsa = RSA.Create();
            rsa.FromXmlString(key);
            return use(rsa);
        }
        catch (Exception error)
        {
            EngineLog.LogError(failure + error);
            return otherwise;
        }
    }

    /// <summary>The digest's 32 hex digits in Base64, not the digest itself.</summary>
    public string Digest(string msg) => Convert.ToBase64String(DigestToByte(msg));

    public byte[] DigestToByte(string msg) => Encoding.UTF8.GetBytes(PubCore.Instance.MD5(msg));

    public static string RSASignByPEMKey(string data, string privateKeyPem) => Sign(data, GetRSAPrivateKey(Encoding.UTF8.GetBytes(privateKeyPem)));

    public static string RSASignByPEMKeyFile(string data, string filename) => Sign(data, LoadCertificateFile(filename));

    static string Sign(string data, RSA? key)
    {
        using RSA rsa = key ?? throw new CryptographicException("The private key can't be read");
        return Convert.ToBase64String(rsa.SignData(Encoding.UTF8.GetBytes(data), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    public static RSA? LoadCertificateFile(string filename) => GetRSAPrivateKey(File.ReadAllBytes(filename));

    /// <summary>The caller ends the key. None when the bytes hold no two-prime private key.</summary>
    public static RSA? GetRSAPrivateKey(byte[] privkey)
    {
        const byte DerSequence = 0x30;
        byte[] der = privkey.Length > 0 && privkey[0] == DerSequence ? privkey : GetPem(PrivateKeyLabel, privkey);
        try
        {
            return DecodeRSAPrivateKey(der);
        }
        catch (Exception error)
        {
            m_logger.Warning("GetRSAPrivateKey fail:" + error.Message);
            return null;
        }
    }

    public static byte[] GetPem(string type, byte[] data)
    {
        string text = Encoding.UTF8.GetString(data), begin = $"-----BEGIN {type}-----", end = $"-----END {type}-----";
        int from = text.IndexOf(begin, StringComparison.Ordinal), to = text.IndexOf(end, StringComparison.Ordinal);
        if (from < 0 || to < from) throw new FormatException($"The text has no part \"{type}\"");

        return Convert.FromBase64String(text[(from + begin.Length)..to]);
    }

    public static RSA? DecodeRSAPrivateKey(byte[] privkey)
    {
        using var reader = new BinaryReader(new MemoryStream(privkey));
        try
        {
            if (!SkipSequenceHeader(reader)) return null;
            if (reader.ReadByte() != 0x02 || reader.ReadByte() != 0x01 || reader.ReadByte() != 0x00) return null;

            byte[] Integer() => reader.ReadBytes(GetIntegerSize(reader));
            var parameters = new RSAParameters
            {
                Modulus = Integer(),
                Exponent = Integer(),
                D = Integer(),
                P = Integer(),
                Q = Integer(),
                DP = Integer(),
                DQ = Integer(),
                InverseQ = Integer(),
            };
            return RSA.Create(PadToWidth(parameters));
        }
        catch (Exception error)
        {
            m_logger.Warning("DecodeRSAPrivateKey fail:" + error.Message);
            return null;
        }
    }

    static bool SkipSequenceHeader(BinaryReader reader)
    {
        if (reader.ReadByte() != 0x30) return false;

        switch (reader.ReadByte())
        {
            case 0x81: reader.ReadByte(); return true;
            case 0x82: reader.ReadUInt16(); return true;
            default: return false;
        }
    }

    /// <summary>Reads the head of an INTEGER and its leading zeros; what is left to read is the number.</summary>
    public static int GetIntegerSize(BinaryReader binr)
    {
        if (binr.ReadByte() != 0x02) return 0;

        int size = binr.ReadByte();
        if (size == 0x81) size = binr.ReadByte();
        else if (size == 0x82) size = binr.ReadByte() << 8 | binr.ReadByte();

        while (size > 0 && binr.ReadByte() == 0) size--;
        if (size > 0) binr.BaseStream.Seek(-1, SeekOrigin.Current);
        return size;
    }

    /// <summary>The provider wants each number as wide as the modulus or half of it; one in 256 begins with a zero that was cut off.</summary>
    static RSAParameters PadToWidth(RSAParameters key)
    {
        int width = key.Modulus!.Length, half = (width + 1) / 2;
        key.D = Pad(key.D!, width);
        key.P = Pad(key.P!, half);
        key.Q = Pad(key.Q!, half);
        key.DP = Pad(key.DP!, half);
        key.DQ = Pad(key.DQ!, half);
        key.InverseQ = Pad(key.InverseQ!, half);
        return key;
    }

    static byte[] Pad(byte[] number, int width)
    {
        if (number.Length >= width) return number;

        byte[] padded = new byte[width];
        number.CopyTo(padded, width - number.Length);
        return padded;
    }
}
