using System.Security.Cryptography;
using Client;
using Engine;
using Newtonsoft.Json;
using VTPublic.AccountStorage.Crypto;
using KeyStore = VTPublic.Keychain.Keychain;

namespace VTPublic.AccountStorage.Core;

/// <summary>
/// The saved accounts and the logins of the last day, encrypted in the key store. A guest's password exists nowhere else, so the
/// accounts are stored twice, and a value that can't be read is put aside before anything replaces it.
/// </summary>
public class Storager : Singleton<Storager>
{
    public const int MOBILE_ACCOUNT_LIMITS = 3;

    static string ENCRYPT_KEY => BuildSettings.Text("keys.savedAccounts");

    readonly string DATA_KEY = App.Options.Identifier + "_mobile_acct_pwd_production";
    readonly string HISTORY_DATA_KEY = App.Options.Identifier + "_mobile_acct_limitation_production";

    string CopyKey => DATA_KEY + "_copy";

    public Storager() => ReadAccounts();

    /// <summary>The one that was added last comes last. Null until they are read.</summary>
    public List<AccountCache>? accountCaches;

    /// <summary>Asks the key store only the first time.</summary>
    public List<AccountCache> ReadAccounts()
    {
        if (accountCaches != null) return accountCaches;

        List<AccountCache>? stored = ReadAccounts(DATA_KEY);
        accountCaches = stored ?? ReadAccounts(CopyKey) ?? [];
        if (stored == null && accountCaches.Count > 0) KeyStore.SaveIfPossible(DATA_KEY, Encode(accountCaches));
        return accountCaches;
    }

    List<AccountCache>? ReadAccounts(string key)
    {
        string stored = KeyStore.LoadUserData(key);
        List<AccountCache>? accounts = Decode<AccountCache>(stored, saved => saved?.AccountInfo is { MobileAccount.Length: > 0, SerializedAccountInfo: not null });
        if (accounts == null && stored != "") KeyStore.SaveIfPossible(key + "_damaged", stored);
        return accounts;
    }

    /// <summary>Fails as the key store does.</summary>
    public void WriteAccounts()
    {
        string value = Encode(accountCaches ?? throw new InvalidOperationException("attempt to write account info before initialization"));
        KeyStore.SaveUserData(DATA_KEY, value);
        KeyStore.SaveIfPossible(CopyKey, value);
    }

    public List<LoginInfo> History
    {
        get => Decode<LoginInfo>(KeyStore.LoadUserData(HISTORY_DATA_KEY), login => login != null) ?? [];
        set => KeyStore.SaveIfPossible(HISTORY_DATA_KEY, Encode(value ?? throw new ArgumentException("CurrentData can't be null ")));
    }

    static string Encode<T>(List<T> list) => Des.Encrypt(JsonConvert.SerializeObject(list), ENCRYPT_KEY);

    /// <summary>The sound entries. None if nothing is stored, or nothing that can be read.</summary>
    static List<T>? Decode<T>(string stored, Predicate<T?> sound)
    {
        if (stored == "") return null;

        try
        {
            return JsonConvert.DeserializeObject<List<T>>(Des.Decrypt(stored, ENCRYPT_KEY))?.FindAll(sound);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or CryptographicException or JsonException)
        {
            EngineLog.LogWarning("账号数据读取错误");    // without the error, which may quote a password
            return null;
        }
    }
}
