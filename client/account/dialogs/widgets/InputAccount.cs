using Engine;

namespace VTPublic.YhSdk.UI.Common;

public enum InputAccountMode
{
    /// <summary>An account or a number: the area code is there while the text is all digits.</summary>
    AccountMode,

    /// <summary>A number: the area code is always there.</summary>
    MobileMode,
}

/// <summary>The field for an account or a phone number, with the area code that goes with it abroad.</summary>
public interface IInputAccount
{
    SceneObject? AreaCode { get; }

    /// <summary>Empty while none is shown.</summary>
    /// <param name="return86">Else the mainland's counts as none.</param>
    /// <param name="needFullCode">Fills others up to four digits, "0886".</param>
    string GetAreaCode(bool return86, bool needFullCode);

    /// <summary>Empty without an area code.</summary>
    string GetMobile();

    /// <summary>As the platform names it: a number abroad stands behind its full area code.</summary>
    string GetAccount();

    void ClearInput();

    /// <param name="defaultMobile">Counts in place of the field, unless it is empty.</param>
    bool ValidateMobile(string? defaultMobile);

    void SetAreaCodeActive(bool active);
    void SetAreaCodeContent(string areaCode);
    bool AreaCodeActive();
}

public abstract class AccountField(InputField ifMobile, Control? areaControl, InputAccountMode mode) : IInputAccount
{
    static readonly Vector2 Wide = new(400, 63), Narrow = new(330, 63);

    public SceneObject? AreaCode { get; } = areaControl.Living()?.Owner;

    /// <summary>The code as the control has it.</summary>
    protected abstract string Chosen { get; }

    public abstract void SetAreaCodeActive(bool active);

    public abstract void SetAreaCodeContent(string areaCode);

    /// <summary>The last step of a constructor.</summary>
    protected void Begin(string? text)
    {
        ifMobile.Owner.Active = true;
        if (!string.IsNullOrEmpty(text)) ifMobile.Text = text;
        if (AreaCode == null) Resize(Wide);
        else if (mode == InputAccountMode.AccountMode)
        {
            ifMobile.OnChange(OnValueChange);
            SetInputField(ifMobile.Text);
        }
    }

    public void OnValueChange(string text) => SetInputField(text);

    public void SetInputField(string text)
    {
        bool number = Utilities.IsDigit(text.Trim());
        SetAreaCodeActive(number);
        Resize(number ? Narrow : Wide);
    }

    /// <summary>A row that lays out its controls gives the field all the room that is left instead.</summary>
    void Resize(Vector2 size)
    {
        if (ifMobile.Transform.Parent!.Owner.GetComponent<LayoutGroup>() == null) ifMobile.Transform.SizeDelta = size;
    }

    public bool AreaCodeActive() => AreaCode != null && AreaCode.ActiveInScene;

    public string GetAreaCode(bool return86, bool needFullCode)
    {
        if (AreaCode == null || (mode == InputAccountMode.AccountMode && !AreaCodeActive())) return "";

        return Chosen switch
        {
            "" => "",
            "86" => return86 ? "86" : "",
            var code => needFullCode ? code.PadLeft(4, '0') : code,
        };
    }

    string Typed => ifMobile.Text.Trim();

    public string GetMobile() => GetAreaCode(true, true) == "" ? "" : Typed;

    public string GetAccount() => GetAreaCode(false, true) + Typed;

    public void ClearInput() => ifMobile.Text = "";

    public bool ValidateMobile(string? defaultMobile)
    {
        string number = string.IsNullOrEmpty(defaultMobile) ? Typed : defaultMobile;
        return GetAreaCode(false, true) == "" ? Utilities.ValidateMobileCN(number) : Utilities.ValidateMobileTW(number);
    }
}

/// <summary>With the area code in a drop-down, or with none.</summary>
public class InputAccount : AccountField
{
    readonly Dropdown? ddAreaCode;

    public InputAccount(InputField ifAccount, string? account) : base(ifAccount, null, InputAccountMode.AccountMode) => Begin(account);

    public InputAccount(InputField ifMobile, Dropdown ddAreaCode, string? mobile, string? areaCode, InputAccountMode mode) : base(ifMobile, ddAreaCode, mode)
    {
        this.ddAreaCode = ddAreaCode;
        TaiwanAreaCodeFacade.InitDropdownComponent(ddAreaCode);
        TaiwanAreaCodeFacade.SetDropdownActive(ddAreaCode, true);
        TaiwanAreaCodeFacade.SetDropdownValueByAreaCode(ddAreaCode, areaCode);
        Begin(mobile);
    }

    protected override string Chosen => TaiwanAreaCodeFacade.TryGetAreaCode(ddAreaCode!.Caption!.Text, out string code) ? code : "";

    public override void SetAreaCodeActive(bool active)
    {
        if (ddAreaCode != null) TaiwanAreaCodeFacade.SetDropdownActive(ddAreaCode, active);
    }

    public override void SetAreaCodeContent(string areaCode)
    {
        if (ddAreaCode != null) TaiwanAreaCodeFacade.SetDropdownValueByAreaCode(ddAreaCode, areaCode);
    }
}

/// <summary>With the area code typed. One that stands in its field already is kept.</summary>
public class InputAccountWithInputAreaCode : AccountField
{
    readonly InputField ifAreaCode;

    public InputAccountWithInputAreaCode(InputField ifMobile, InputField ifAreaCode, string? mobile, string? areaCode, InputAccountMode mode) : base(ifMobile, ifAreaCode, mode)
    {
        this.ifAreaCode = ifAreaCode;
        ifAreaCode.Owner.Active = true;
        if (ifAreaCode.Text == "") ifAreaCode.Text = (string.IsNullOrEmpty(areaCode) ? YHConfig.DefaultAreaCode : areaCode) ?? "";
        Begin(mobile);
    }

    protected override string Chosen => ifAreaCode.Text.Trim();

    public override void SetAreaCodeActive(bool active) => ifAreaCode.Owner.Active = active;

    public override void SetAreaCodeContent(string areaCode) => ifAreaCode.Text = areaCode;
}
