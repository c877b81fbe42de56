using Engine;
using VTPublic.UI;

namespace VTPublic.RenameUI;

/// <summary>What the server grants.</summary>
public enum RenameType { None = 0, NewPlayerFree = 1, PaybackPlayer = 2, Cost = 3, LoginForce = 4, NewPlayerMakeName = 5 }

public enum AskRenamRet { Success = 0, InCd = 6, NeedConfirm = 9 }

/// <summary>For games with a protocol of their own. On the library's wire, success is 1.</summary>
public enum RenamRet { Success = 0, LengthLow = 1, LengthHigh = 2, InvalidWord = 3, IsNumber = 4, Exist = 5, InCd = 6 }

/// <summary>One talk with the server about a name: opens the panel for what was granted, and hands the player's choice to the senders.</summary>
public class RenameModule : Singleton<RenameModule>
{
    public string assetName = "prefab/pubnaming", packageName = "com.vantor.renameui";

    public override void UnInit() => PubABManager.UnloadAB(packageName);

    /// <summary>Off in a game with screens of its own: the server's answers are ignored here.</summary>
    public bool RenameUISwitch { get; set; } = true;

    /// <summary>The panel asks before it sends a name, and before it gives up a free rename.</summary>
    public bool NeedClientConfirm, NeedCancelConfirm;

    public uint CurLevel;

    /// <summary>At these levels and between them one rename is free.</summary>
    public uint MinFreeLevel = 5, MaxFreeLevel = 9;

    public void ResetRenameLevelData(uint curLevel, uint minFreeRenameLevel, uint maxFreeRenameLevel) =>
        (CurLevel, MinFreeLevel, MaxFreeLevel) = (curLevel, minFreeRenameLevel, maxFreeRenameLevel);

    // What the server says

    public RenameType renameType;

    /// <summary>Diamonds.</summary>
    public uint costMoney;

    public void OnAskrenameRsp(int oneRenameType, uint cost)
    {
        if (Hears($"请求改名返回结果 OnAskrenameRsp:{oneRenameType} {cost}")) Grant(oneRenameType, cost);
    }

    /// <param name="askRenameRet">An <see cref="AskRenamRet"/>.</param>
    public void OnAskrenameRsp(int oneRenameType, uint cost, int askRenameRet)
    {
        if (!Hears($"请求改名返回结果 OnAskrenameRsp:{oneRenameType} {cost} {askRenameRet}")) return;

        NeedCancelConfirm = askRenameRet == (int)AskRenamRet.NeedConfirm;
        if (NeedCancelConfirm || askRenameRet == (int)AskRenamRet.Success) Grant(oneRenameType, cost);
    }

    bool Hears(string line)
    {
        if (RenameUISwitch) Log(line);
        return RenameUISwitch;
    }

    static void Log(string line) => EngineLog.Log("RenameModules " + line);

    void Grant(int type, uint cost)
    {
        (renameType, costMoney) = ((RenameType)type, cost);
        OpenNamePanel();
    }

    public void OpenNamePanel() => Open(showsHint: renameType == RenameType.NewPlayerFree, form: renameType switch
    {
        RenameType.NewPlayerFree or RenameType.PaybackPlayer or RenameType.Cost => NamePanel.NameType.ReName,
        RenameType.LoginForce => NamePanel.NameType.ForceRename,
        RenameType.NewPlayerMakeName => NamePanel.NameType.MakeName,
        _ => null,
    });

    void Open(NamePanel.NameType? form, bool showsHint)
    {
        NamePanel? panel = PanelManger.Instance.OpenPanel<NamePanel>(assetName, packageName, false);
        if (panel == null) return;

        panel.nameType = form ?? panel.nameType;
        panel.ShowSub(showsHint);
    }

    /// <summary>The role that can't enter under <see cref="oldName"/>, since another has it too.</summary>
    public int PlayerID { get; set; }

    public string oldName = "old";

    public void OnLoginrenameRsp(string oldPlayerName)
    {
        if (!Hears("服务端推送要求登录改名 OnLoginrenameRsp:" + oldPlayerName)) return;

        oldName = oldPlayerName;
        Open(NamePanel.NameType.ForceRename, showsHint: false);
    }

    /// <summary>Hides the panel, which sets this when it is made.</summary>
    public Action? actNamePanelClose;

    // For the game, after a success
    public Action<string>? actSetPlayerName;
    public Action? actNameChanged;

    public void OnRenameRsp(bool isAccess)
    {
        if (!Hears("改名后返回结果 OnRenameRsp:" + isAccess) || !isAccess) return;

        actNamePanelClose?.Invoke();
        actNameChanged?.Invoke();
    }

    /// <param name="result">A <see cref="RenamRet"/>.</param>
    public void OnRenameRsp(int result, string playerName)
    {
        if (!Hears($"改名后返回结果 OnRenameRsp:{result} {playerName}") || result != (int)RenamRet.Success) return;

        actNamePanelClose?.Invoke();
        actSetPlayerName?.Invoke(playerName);
        actNameChanged?.Invoke();
    }

    // What the player says, through senders that the wire module or the game sets

    public Action? actSendAskRename, actSendAskCloseRename;

    /// <summary>Gets the name, and the type and cost that were granted.</summary>
    public Action<string, int, uint>? actSendRename;

    /// <summary>Gets the role and its new name.</summary>
    public Action<int, string>? actSendLoginRename;

    public void SendAskRename()
    {
        Log("请求打开改名界面 SendAskRename!");
        actSendAskRename?.Invoke();
    }

    public void SendRename(string newName)
    {
        Log("请求改名 SendRename:" + newName);
        actSendRename?.Invoke(newName, (int)renameType, costMoney);
    }

    public void SendLoginRename(string strName)
    {
        if (PlayerID == 0)
        {
            EngineLog.LogError("playerID为0，没有获取到");
            return;
        }
        Log("登录改名 SendLoginRename:" + strName);
        actSendLoginRename?.Invoke(PlayerID, strName);
    }

    public void SendAskCloseRename()
    {
        Log("发送关闭改名界面请求 SendAskCloseRename");
        actSendAskCloseRename?.Invoke();
    }
}
