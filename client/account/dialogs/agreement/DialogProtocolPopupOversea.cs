using System.Collections;
using Client;
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>The terms abroad: their page on the web board, or the text that came with the game where that page can't be had.</summary>
public class DialogProtocolPopupOversea : DialogBase
{
    public enum CallbackStatus { None, Agree, Refuse, CheckDone }

    public static string clausesLanguage = "TraditionalChinese";

    static readonly WaitSeconds hidenUITime = new(0.5f, realTime: true);

    static Dictionary<string, string> convertLanguageToWeb => BuildSettings.Read<Dictionary<string, string>>("addresses.account.clauses");

    Button _agree = null!, _refuse = null!, _done = null!;
    Action<bool>? onSelect;
    bool isCheck, _onBoard;

    protected override void OnCreated()
    {
        Transform.SizeDelta = new Vector2(Transform.Root.Rect.width, Transform.Root.Rect.height) * 0.8f;
        _agree = Transform.OnClick("ImageBg/ButtonAgree", OnAgreeButtonClick);
        _refuse = Transform.OnClick("ImageBg/ButtonRefuse", OnRefuseButtonClick);
        _done = Transform.OnClick("Buttondetermine", OnCheckButtonClick);
    }

    /// <param name="isCheck">Only to read: there is one button, and no answer.</param>
    public void Open(Action<bool>? onSelect, bool isCheck)
    {
        _agree.Owner.Active = _refuse.Owner.Active = !isCheck;
        _done.Owner.Active = isCheck;
        ShowOwnText(false);
        YunheLogger.Log("Open clause panel...");
        Open();
        (this.onSelect, this.isCheck) = (onSelect, isCheck);
        StopTasks();
        StartTask(ShowTerms(convertLanguageToWeb[clausesLanguage]));
    }

    void ShowOwnText(bool shown)
    {
        Transform.Show("ImageBg", shown);
        Transform.Show("PubVerticalScrollView", shown);
    }

    IEnumerator ShowTerms(string page)
    {
        using var request = new WebRequest("GET", page) { TimeLimit = 5 };
        request.Send();
        yield return request;

        YunheLogger.Log($"Try Get Clause Web ResponseCode is {request.Status}");
        if (request.Status != 200)
        {
            ShowSections();
            yield break;
        }
        _onBoard = true;
        if (isCheck) VTGameBoard.OpenPrivacyGameBoad(page, true, Caption(_done), Caption(_done), OnCheckButtonClick, OnCheckButtonClick);
        else VTGameBoard.OpenPrivacyGameBoad(page, false, Caption(_refuse), Caption(_agree), OnRefuseButtonClick, OnAgreeButtonClick);

        // It stays open behind the board, since its frames carry out the choice.
        yield return hidenUITime;
        Transform.LocalScale = Vector3.zero;
    }

    static string Caption(Button button) => button.Owner.FindBelow<PubText>(inactive: true)!.GetTextString();

    void ShowSections()
    {
        ShowOwnText(true);
        YunheLogger.Log("clausesLanguage:" + clausesLanguage);
        TextAsset? terms = PubABManager.Load<TextAsset>(ABLoadAsset.Package, "clause/Clause_" + clausesLanguage);
        string[] sections = terms != null ? SectionsOf(terms.Text) : [];
        var list = Transform.Child<PubVerticalScrollView>("PubVerticalScrollView");
        list.InitScrollView(Transform.Child<PubText>("PubText").Owner, sections.Length, (index, row) =>
        {
            PubText text = row.Owner.GetComponent<PubText>()!;
            row.SetSize(0, list.Transform.Rect.width);
            text.SetKey(sections[index]);
            row.SetSize(1, text.PreferredHeight);
        });
    }

    public static string[] SectionsOf(string terms) => terms.Split("@@@", StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    // The board's buttons call on the plugin's thread, so these only note the choice.
    volatile CallbackStatus uiStatus;

    public void OnAgreeButtonClick() => uiStatus = CallbackStatus.Agree;

    public void OnRefuseButtonClick() => uiStatus = CallbackStatus.Refuse;

    public void OnCheckButtonClick() => uiStatus = CallbackStatus.CheckDone;

    protected override void OnFrame()
    {
        if (uiStatus != CallbackStatus.None) DoClickEvent(uiStatus != CallbackStatus.Refuse);
    }

    public void DoClickEvent(bool selectRet)
    {
        CallbackStatus status = uiStatus;
        uiStatus = CallbackStatus.None;    // first: a caller that throws would be called again in each frame
        if (status != CallbackStatus.CheckDone) onSelect?.Invoke(selectRet);
        YunheLogger.Log(status.ToString());
        Close();
    }

    /// <summary>The board goes too, whoever closes the dialog: it would cover the game with buttons that do nothing.</summary>
    public override void Close()
    {
        if (_onBoard) VTGameBoard.CloseGameboard();
        _onBoard = false;
        base.Close();
        Transform.LocalScale = Vector3.one;
    }
}
