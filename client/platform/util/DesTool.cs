using System.Security.Cryptography;
using System.Text;
using VTPublic.Cryptography.Base;

namespace VTPublic.GamePlatform;

/// <summary>
/// DES as the analytics collector and the support site read it: ECB with PKCS#7 padding, under the first eight characters
/// of the key. What was prepared for a key is kept until another comes. Main thread only.
/// </summary>
public static class DesTool
{
    const int KeyLength = 8;

    static string lastKey = "";
    static DES? desPrd;
    static ICryptoTransform? cTransformEnc, cTransformDec;

    public static string Encrypt(string strIn, string sKey) => Byte2Hex(Encrypt(Encoding.UTF8.GetBytes(strIn), sKey));

    public static byte[] Encrypt(byte[] array, string sKey)
    {
        InitDesPrd(Cut(sKey));
        cTransformEnc ??= desPrd!.CreateEncryptor();
        return cTransformEnc.TransformFinalBlock(array, 0, array.Length);
    }

    public static byte[] Decrypt(byte[] array, string sKey)
    {
        InitDesPrd(Cut(sKey));
        cTransformDec ??= desPrd!.CreateDecryptor();
        try
        {
            return cTransformDec.TransformFinalBlock(array, 0, array.Length);
        }
        catch (CryptographicException)
        {
            ClearKeyRlate();    // the transform still holds a part of the bad text
            throw;
        }
    }

    static string Cut(string key) => key.Length > KeyLength ? key[..KeyLength] : key;

    /// <summary>In lower case.</summary>
    public static string Byte2Hex(byte[] values) => Base16.EncodeLower(values);

    public static void InitDesPrd(string strkey)
    {
        desPrd ??= DES.Create();
        desPrd.Mode = CipherMode.ECB;
        if (strkey == lastKey && strkey != "") return;

        ClearKeyRlate();
        desPrd.Key = desPrd.IV = Encoding.UTF8.GetBytes(strkey);
        lastKey = strkey;    // last, so that a key that was refused is refused again
    }

    public static void ClearKeyRlate()
    {
        cTransformEnc?.Dispose();
        cTransformDec?.Dispose();
        (lastKey, cTransformEnc, cTransformDec) = ("", null, null);
    }

    public static void Clear()
    {
        ClearKeyRlate();
        desPrd?.Dispose();
        desPrd = null;
    }
}
