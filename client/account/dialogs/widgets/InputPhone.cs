using System.Text.RegularExpressions;
using Engine;

namespace VTPublic.YhSdk.UI.Common;

public interface IInputPhone
{
    /// <summary>Its digits.</summary>
    string AreCode { get; }

    Label? AreaCodeComponet { get; }
    string PhoneNumber { get; set; }
}

public partial class InputPhone_Dropdown : IInputPhone
{
    readonly Dropdown ddAreaCode;
    readonly InputField ifPhoneNumber;

    public InputPhone_Dropdown(Dropdown ddAreaCode, InputField ifPhoneNumber)
    {
        (this.ddAreaCode, this.ifPhoneNumber) = (ddAreaCode, ifPhoneNumber);
        TaiwanAreaCodeFacade.SetDropdownActive(ddAreaCode, true);
        ifPhoneNumber.Owner.Active = true;
    }

    [GeneratedRegex(@"\d+")]
    static partial Regex areaCodePattern { get; }

    public string AreCode => areaCodePattern.Match(ddAreaCode.Caption!.Text).Value;

    public Label? AreaCodeComponet => ddAreaCode.Caption;

    public string PhoneNumber { get => ifPhoneNumber.Text.Trim(); set => ifPhoneNumber.Text = value; }
}

public class InputPhone_Inputfield : IInputPhone
{
    readonly InputField inputFieldAreaCode, inputFieldPhoneNumber;

    public InputPhone_Inputfield(InputField inputFieldAreaCode, InputField inputFieldPhoneNumber)
    {
        (this.inputFieldAreaCode, this.inputFieldPhoneNumber) = (inputFieldAreaCode, inputFieldPhoneNumber);
        inputFieldAreaCode.Owner.Active = inputFieldPhoneNumber.Owner.Active = true;
    }

    public string AreCode => inputFieldAreaCode.Text.Trim();

    public Label? AreaCodeComponet => inputFieldAreaCode.Shown;

    public string PhoneNumber { get => inputFieldPhoneNumber.Text; set => inputFieldPhoneNumber.Text = value; }
}

/// <summary>A phone field with what may go with it: the label of an area code, or a number that is known already.</summary>
public class InputMobileWrapper(InputField inputFieldMobile)
{
    public InputMobileWrapper(InputField inputFieldMobile, string? defaultMobile) : this(inputFieldMobile) => DefaultMobile = defaultMobile;

    public InputMobileWrapper(Label? inputFieldAreaCode, InputField inputFieldMobile) : this(inputFieldMobile) => InputFieldAreaCode = inputFieldAreaCode;

    public Label? InputFieldAreaCode { get; set; }
    public InputField InputFieldMobile { get; set; } = inputFieldMobile;
    public string? DefaultMobile { get; set; }

    public bool IsOverseaVersion => InputFieldAreaCode != null;
    public string AreaCode => InputFieldAreaCode.Living()?.Text.Trim() ?? "";
    public string MobileNumber => InputFieldMobile.Text.Trim();
}

public class InputPhoneCN : Component
{
    protected override void OnCreated() => Transform.Child<ButtonEmptyInput>("ButtonEmpty").Reg(GetInputMobile());

    public InputField GetInputMobile() => Transform.Child<InputField>("InputFieldPhoneNumber");

    public string GetMobile() => GetInputMobile().Text.Trim();
}

public class InputPhoneTW : Component
{
    IInputPhone _phone = null!;

    public Dropdown AreaCodeComponent => Transform.Child<Dropdown>("DropdownAreaCode");

    public InputField PhoneComponnent => Transform.Child<InputField>("InputFieldPhoneNumber");

    protected override void OnCreated()
    {
        Transform.Show("InputFieldAreaCode", false);
        TaiwanAreaCodeFacade.InitDropdownComponent(AreaCodeComponent);
        _phone = new InputPhone_Dropdown(AreaCodeComponent, PhoneComponnent);
        Transform.Child<ButtonEmptyInput>("ButtonEmpty").Reg(PhoneComponnent);
    }

    public string GetAreaCode() => _phone.AreCode;

    public string GetMobile() => _phone.PhoneNumber;

    public Label? GetAreaCodeTextComponent() => _phone.AreaCodeComponet;
}
