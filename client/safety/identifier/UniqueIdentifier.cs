using System.Diagnostics.CodeAnalysis;
using VTPublic.DataCenter.Domain;
using VTPublic.UniqueIdentifier.Core;

namespace VTPublic.UniqueIdentifier;

/// <summary>A short name for this device, which the data centre issues and the key store keeps over a new installation.</summary>
public static class UniqueIdentifier
{
    static readonly IF2017RevisionAPI apiWraper = new();
    static string deviceUid = GetDeviceUid();
    static bool inited;

    public static void SetDomain(Domain domain)
    {
        apiWraper.SetDomain(domain);
        inited = true;
    }

    /// <summary>The stored one, or the empty text.</summary>
    public static string GetDeviceUid() => Keychain.Keychain.LoadUserData(Utilities.DeviceUidKey) is var stored && Validate(stored) ? stored : "";

    public static bool Validate([NotNullWhen(true)] string? identifier) => identifier?.Length is >= 8 and <= 16;

    /// <summary>Answers inside the call if the device has one.</summary>
    public static void GetDeviceUidAsync(IdentifierReceivedHandler callback)
    {
        Check();
        if (Validate(deviceUid))
        {
            callback(true, deviceUid);
            return;
        }
        GetNewUniqueIdentifierAsync((success, uid) =>
        {
            deviceUid = uid;
            if (success) Keychain.Keychain.SaveIfPossible(Utilities.DeviceUidKey, uid);
            callback(success, uid);
        });
    }

    /// <summary>It is not stored.</summary>
    public static void GetNewUniqueIdentifierAsync(IdentifierReceivedHandler callback)
    {
        Check();
        apiWraper.ApplyNewIdentifier((_, reply) =>
        {
            string uid = IdentifierReply.Decode(reply);
            callback(uid != "", uid);
        });
    }

    public static void ClearDeviceUid() => Keychain.Keychain.SaveUserData(Utilities.DeviceUidKey, deviceUid = "");

    public static void Check()
    {
        if (!inited) throw new InvalidOperationException("调用异步获取设备唯一码或者新唯一码前，先调用SetDomain设置连接数据中心的服务器类型.");
    }
}
