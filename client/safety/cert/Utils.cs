using System.Text;
using Engine;
using VTPublic.YhSdk;

namespace VTPublic.Cert;

public static class Utils
{
    public static IPubInterface GetPubInterface() => PubInterfaceMgr.Instance.GetPubInterface()!;

    internal static bool IsSignedIn => GetPubInterface().IsLoginSuccess();

    /// <summary>What an installation tells of this device; all empty without the player's consent.</summary>
    public static Dictionary<string, object> GetMobileData()
    {
        string model = Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(PubCore.Instance.GetSystemInfo(() => Device.Facts.Model)));
        return new() { ["sDesc"] = model, ["sImei"] = GetImei(), ["sMac"] = GetMAC(), ["sAndroidID"] = GetAndroidID(), ["sOS"] = model };
    }

    public static string GetMAC() => RealMac(PubCore.Instance.GetSystemInfo(() => Device.Facts.HardwareAddress).ToLowerInvariant());

    /// <summary>Empty for the addresses that many devices report in place of their own.</summary>
    internal static string RealMac(string address) => address is "000000000000" or "020000000000" ? "" : address;

    public static string GetImei() => PubCore.Instance.GetSystemInfo(ILCertInvoke.GetImei);

    public static string GetAndroidID() => PubCore.Instance.GetSystemInfo(ILCertInvoke.GetAndroidID);

    public static string DelSpace(string text) => text.Replace(" ", "");

    public static void Log(string text) => EngineLog.Log("Cert:" + text);

    public static string GetBindVttAccount() => YHAccountSystem.GetBindingData().GetValueOrDefault("vtt")?.bindAcct ?? "";

    public static void OpenBindPhoneDlg() => YHAccountSystem.OpenBindPhoneDialog(GetBindVttAccount());

    public static void OpenSwitchDialog() => YHAccountSystem.OpenSwitchDialog();

    public static string GetYHAccount() => YHAccountSystem.GetYunheAccount() is not "" and var account ? account : Datastorage.LoadData(GetPubInterface().GetDeviceAccount());

    public static bool IsBindingYunheAccount() => YHAccountSystem.IsBindingYunheAccount();
}
