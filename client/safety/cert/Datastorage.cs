using System.Security.Cryptography;
using Client;
using Engine;
using VTPublic.Cryptography;

namespace VTPublic.Cert;

/// <summary>Keeps this device's certificates, and the tokens with which a new account gets its first one without a code.</summary>
public static class Datastorage
{
    const string DIGITAL_CERT_KEY = "${0}_DIGITAL_CERT_${1}";
    const string randomList = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const int KeyLength = 8;

    static readonly Dictionary<string, string> s_AccountCert = [];    // for a key store that fails

    static string CertKey()
    {
        IPubInterface game = Utils.GetPubInterface();
        string account = game.GetDeviceAccount();
        if (account == "") Utils.Log("获取设备账号为空！");
        return string.Format(DIGITAL_CERT_KEY, game.GetGameGate(), account.Replace("@", ""));
    }

    /// <summary>For the account that is signing in or has done so. An empty one forgets it.</summary>
    public static void SaveCert(string sCert)
    {
        string key = CertKey();
        s_AccountCert[key] = sCert;
        Keychain.Keychain.SaveIfPossible(key, sCert);
    }

    /// <summary>Only as much of it as makes a key.</summary>
    public static string LoadCert()
    {
        string key = CertKey();
        string cert = Keychain.Keychain.LoadUserData(key) is not "" and var stored ? stored : s_AccountCert.GetValueOrDefault(key, "");
        return cert[..Math.Min(cert.Length, KeyLength)];
    }

    public static bool IsCert() => LoadCert() != "";

    /// <summary>A new challenge, and its encryption with the certificate. Both are empty without a usable one.</summary>
    public static Dictionary<string, string> GetLoginCertKeys()
    {
        string cert = LoadCert(), challenge = cert.Length == KeyLength ? GetRandKey() : "";
        return new() { ["sRan"] = challenge, ["sCertKey"] = challenge == "" ? "" : Des.Encrypt(challenge, cert) };
    }

    public static string GetRandKey() => RandomNumberGenerator.GetString(randomList, KeyLength);

    static bool s_IsSilent;

    /// <summary>The player has not asked for the installation that is under way.</summary>
    public static bool IsSilent() => s_IsSilent;

    public static void SetIsSilent(bool silent) => s_IsSilent = silent;

    const string s_CertPath = "user/cert/", s_CertFile = "token.ini", s_PersistentPath = s_CertPath + s_CertFile, s_Section = "token";

    static readonly Dictionary<string, string> s_AccountToken = [];

    static string SAVE_KEY_PC => BuildSettings.Text("keys.tokenFile");

    static string s_DataPath => string.Format("{0}/{1}", App.Options.PersistentFolder, s_PersistentPath);

    public static void CreateSaveFile() => IfPossible(() =>
    {
        FileSystemManager files = FileSystemManager.Instance;
        if (!files.DirectoryExists(s_CertPath, ReadMode.OnlyPersistentDataPath)) files.CreateDirectory(s_CertPath);
        if (!files.FileExists(s_PersistentPath, ReadMode.OnlyPersistentDataPath)) files.CreateFile(s_PersistentPath);
    });

    /// <summary>With a full disk the tokens hold for this run of the game.</summary>
    static void IfPossible(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogWarning(error.Message);
        }
    }

    public static void AccountToken(string sAccount, string sToken)
    {
        if (string.IsNullOrEmpty(sAccount) || string.IsNullOrEmpty(sToken)) return;

        s_AccountToken[sAccount] = sToken;
        SaveData(sAccount, sToken);
    }

    public static string GetToken() => GetTokenByAcc(Utils.GetYHAccount());

    /// <summary>A token is handed out once.</summary>
    public static string GetTokenByAcc(string sAcc)
    {
        if (string.IsNullOrEmpty(sAcc)) return "";

        string token = s_AccountToken.TryGetValue(sAcc, out string? known) ? known : LoadData(sAcc);
        s_AccountToken[sAcc] = "";
        ChangeTokens(tokens => tokens.Remove(Hide(sAcc)));
        return token;
    }

    public static void SaveData(string sKey, string sData) => ChangeTokens(tokens => tokens[Hide(sKey)] = Hide(sData));

    public static string LoadData(string sKey)
    {
        if (string.IsNullOrEmpty(sKey) || !LoadFile()[s_Section].TryGetValue(Hide(sKey), out IniValue stored) || string.IsNullOrEmpty(stored.Value)) return "";

        try
        {
            return Des.Decrypt(stored.Value, SAVE_KEY_PC);
        }
        catch (Exception error) when (error is CryptographicException or FormatException or ArgumentException)
        {
            Utils.Log("A token is damaged");
            return "";
        }
    }

    static string Hide(string text) => text == "" ? "" : Des.Encrypt(text, SAVE_KEY_PC);

    /// <summary>It has the section of the tokens.</summary>
    static IniFile LoadFile()
    {
        var file = new IniFile();
        if (File.Exists(s_DataPath)) file.Load(s_DataPath);
        if (!file.ContainsSection(s_Section)) file.Add(s_Section);
        return file;
    }

    static void ChangeTokens(Action<IniSection> change)
    {
        IniFile file = LoadFile();
        change(file[s_Section]);
        CreateSaveFile();
        IfPossible(() => file.Save(s_DataPath, FileMode.Create));
    }
}
