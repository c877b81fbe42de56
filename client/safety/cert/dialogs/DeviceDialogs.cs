using System.Globalization;
using Engine;
using Newtonsoft.Json;
using VTPublic.Cert.GameServer;
using VTPublic.UI;
using VTPublic.WordsCheck;
using VTPublic.YhSdk.UI;
using Entry = System.Collections.Generic.Dictionary<string, object>;

namespace VTPublic.Cert.UI;

static class Entries
{
    internal static string Text(this Entry entry, string key) => Convert.ToString(entry.GetValueOrDefault(key), CultureInfo.InvariantCulture) ?? "";

    /// <summary>Unix milliseconds, which come as a number or as a text.</summary>
    internal static long Created(this Entry entry) => long.TryParse(entry.Text("createTimeTS"), CultureInfo.InvariantCulture, out long time) ? time : 0;

    internal static bool IsThisDevice(string id) => id != "" && id == Utils.GetPubInterface().GetDeviceUniqueID();

    internal static bool IsThisDevice(this Entry entry) => IsThisDevice(entry.Text("deviceId"));
}

/// <summary>The newest device comes first.</summary>
public class CompareCreateTime : IComparer<Entry>
{
    public int Compare(Entry? x, Entry? y) => y!.Created().CompareTo(x!.Created());
}

/// <summary>The devices that hold a certificate. One that stands there twice loses its older entry.</summary>
public class PanelDrive : DialogBase
{
    static readonly string[] Identifiers = ["deviceId", "imei", "androidId", "mac"];
    static readonly CompareCreateTime NewestFirst = new();

    readonly HashSet<(string Key, string Value)> _seen = [];
    readonly List<string> m_lstFilterID = [];
    bool m_bApprove;

    Transform Rows => Transform.Child<ScrollRect>("Scroll View").Content!;

    protected override void OnCreated()
    {
        Transform.OnClick("ModuleTitle/ButtonClose", OnClose);
        Transform.OnClick("ButtonSetting", OnSetting);
        GameServerAction.SendAccountInstalledCer = ShowCertDevice;
        GameServerAction.AskMgrCer = AskMgrCerCallBack;
    }

    /// <param name="args">Whether devices may be renamed and deleted.</param>
    public override void Open(object[] args)
    {
        base.Open(args);
        m_bApprove = (bool)args[0];
        Transform.Show("ButtonSetting", !m_bApprove);
        ClearRows();    // they may be another account's, or have other rights
        CertSystem.Server.C2GSGetInstalledCerList();
    }

    void ClearRows()
    {
        while (Rows.Count > 0) DestroyNow(Rows[0].Owner);
    }

    public void OnClose() => CertUIManager.CloseDialog(this);

    public void OnSetting() => CertSystem.Server.C2GSAskMgrCer();

    public void AskMgrCerCallBack(int iMethod, string sBindTel, string sRelatedTel)
    {
        if (!IsShown) return;

        OnClose();
        CodeDialog.Begin(Defines.EQUIPMENT_MANAGE_TYPE, iMethod, sBindTel, sRelatedTel);
    }

    public void ShowCertDevice(Entry dArg)
    {
        if (!IsShown) return;

        List<Entry> entries = Parse(dArg.Text("sMCerInfo"));
        if (entries.FindIndex(Entries.IsThisDevice) is > 0 and int own) (entries[0], entries[own]) = (entries[own], entries[0]);
        if (entries.Count > 1) entries.Sort(1, entries.Count - 1, NewestFirst);

        // Not in the order of the rows, whose first may be the oldest of all.
        _seen.Clear();
        m_lstFilterID.Clear();
        foreach (Entry entry in entries.OrderByDescending(Entries.IsThisDevice).ThenBy(entry => entry, NewestFirst).ToList())
        {
            if (!IsFilter(entry)) continue;

            m_lstFilterID.Add(entry.Text("id"));
            entries.Remove(entry);
        }

        ClearRows();
        foreach (Entry entry in entries)
        {
            entry["Approve"] = m_bApprove;
            CertUIManager.OpenDriveMessage(entry, Rows);
        }
        DeleteCert();
    }

    static List<Entry> Parse(string json)
    {
        try
        {
            // The time is shown as the server has written it.
            return JsonConvert.DeserializeObject<List<Entry>>(json, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })?.FindAll(entry => entry != null) ?? [];
        }
        catch (JsonException)
        {
            Utils.Log("The list of devices can't be read");
            return [];
        }
    }

    /// <summary>Whether an entry before it had one of its identifiers. All of them are noted.</summary>
    public bool IsFilter(Entry entry)
    {
        bool known = false;
        foreach (string key in Identifiers)
        {
            string value = key == "mac" ? Utils.RealMac(entry.Text(key)) : entry.Text(key);
            known |= value != "" && !_seen.Add((key, value));
        }
        return known;
    }

    public void DeleteCert()
    {
        if (m_lstFilterID.Count > 0) CertSystem.Server.C2GSDelCer(string.Join(',', m_lstFilterID));
    }
}

/// <summary>A row of the device manager.</summary>
public class DriveMessage : DialogBase
{
    const string Marks = "TopInform/TextName/ModuleEditer/";

    Entry m_dArg = [];

    protected override void OnCreated()
    {
        Transform.OnClick("Button", OnDelete);
        Transform.OnClick(Marks + "ButtonEdit", OnChangeName);
    }

    public override void Open(object[] args)
    {
        base.Open(args);
        m_dArg = (Entry)args[0];
        Transform.Child<PubText>("TextPhone").SetKey(m_dArg.Text("marketName"));
        Transform.Child<PubText>("TextTime").SetKey(m_dArg.Text("createTime"));
        Transform.Child<PubText>("TopInform/TextName").SetKey(m_dArg.Text("desc"));

        bool mayChange = m_dArg.GetValueOrDefault("Approve") is true;
        Transform.Show("Button", mayChange);
        Transform.Show(Marks + "ButtonEdit", mayChange);
        Transform.Show(Marks + "TextThisPhone", m_dArg.IsThisDevice());
        Transform.Show(Marks + "ImageNewLogo", Utils.GetPubInterface().GetServerTime() * 1000L - m_dArg.Created() < Defines.NEW_INSTALL_CER);
    }

    public void OnDelete() => CertUIManager.OpenDialog<PanelDelete>([m_dArg.Text("desc"), m_dArg.Text("id"), m_dArg.Text("deviceId")]);

    public void OnChangeName() => CertUIManager.OpenDialog<PanelChangeName>([m_dArg.Text("desc"), m_dArg.Text("id")]);
}

/// <summary>Does something to one device, whose name stands in its prompt.</summary>
public abstract class DeviceDialog : DialogBase
{
    string m_sContent = "";
    bool _hasAsked;

    private protected string EntryId { get; private set; } = "";

    PubText Prompt => Transform.Child<PubText>("TextContent");

    protected override void OnCreated() => m_sContent = Prompt.LanKey;

    /// <param name="args">The device's name, and the id of its entry.</param>
    public override void Open(object[] args)
    {
        base.Open(args);
        (EntryId, _hasAsked) = ($"{args[1]}", false);
        Prompt.SetKey(XQ.International.Misc.GetPubLan(m_sContent).Replace("ZZZ", (string)args[0]));
    }

    private protected GameServerAPI Ask()
    {
        _hasAsked = true;
        return CertSystem.Server;
    }

    /// <summary>Whether this dialog's own request has succeeded, after which it gives way to the manager.</summary>
    private protected bool Finish(int result, Action<object> tellFailure)
    {
        if (!_hasAsked) return false;

        _hasAsked = false;
        if (result != 0)
        {
            tellFailure(result);
            return false;
        }
        if (IsShown)
        {
            CertUIManager.CloseDialog(this);
            CertUIManager.OpenDialog<PanelDrive>([true]);
        }
        return true;
    }
}

public class PanelChangeName : DeviceDialog
{
    const int LongestName = 10;

    NameCheck nameCheck = null!;

    InputField Field => Transform.Child<InputField>("InputField");

    protected override void OnCreated()
    {
        base.OnCreated();
        Transform.OnClick("ModuleTitle/ButtonClose", OnClose);
        Transform.OnClick("ButtonConfirm", OnConfirm);
        GameServerAction.UpdateCerDescResult = UpdateCerDescResult;
        nameCheck = new NameCheck();
        nameCheck.Init("");
    }

    public override void Open(object[] args)
    {
        base.Open(args);
        Field.Text = "";
    }

    public void OnConfirm()
    {
        if (CheckName(Field.Text)) Ask().C2GSUpdateCerDesc(EntryId, Field.Text);
    }

    public bool CheckName(string sName)
    {
        string? fault = sName == "" ? "None" : sName.Length > LongestName ? "TooLong" : !nameCheck.IsNameValid(sName) ? "InValidName" : null;
        if (fault != null) Error.SendChangeNameError(fault);
        return fault == null;
    }

    public void UpdateCerDescResult(int iRet, string sMsg, string sCerIDs, string sDesc) => Finish(iRet, Error.SendChangeNameError);

    public void OnClose() => CertUIManager.CloseDialog(this);
}

public class PanelDelete : DeviceDialog
{
    string m_sDeviceId = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        Transform.OnClick("ButtonConcel", OnCancel);
        Transform.OnClick("ButtonConfirm", OnConfirm);
        GameServerAction.DelCerResult = DeleteCerResult;
    }

    /// <param name="args">The device's name, the id of its entry, and its own id.</param>
    public override void Open(object[] args)
    {
        base.Open(args);
        m_sDeviceId = (string)args[2];
    }

    public void OnConfirm() => Ask().C2GSDelCer(EntryId);

    public void OnCancel() => CertUIManager.CloseDialog(this);

    public void DeleteCerResult(int iRet, string sMsg, string sCerIDs)
    {
        const int NoSuchDevice = 208;

        bool isOwn = Entries.IsThisDevice(m_sDeviceId);
        if (isOwn && iRet == NoSuchDevice) iRet = 0;    // it is gone, and the answer to that was lost
        if (iRet == 0 && sCerIDs != "" && sCerIDs != EntryId) return;     // duplicates, which the manager has deleted by itself
        if (Finish(iRet, Error.SendDeleteCerError) && isOwn) Datastorage.SaveCert("");
    }
}
