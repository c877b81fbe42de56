using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>The line with which a registration page asks for agreement. In its text, {0} is the address of the terms and {1} that of the privacy policy.</summary>
public class TermsOfServiceBase : Component
{
    const string Address = "url:";

    /// <summary>Ticked from the start.</summary>
    public bool setAgreeToggle;
    public bool SetAgreeToggle { get => setAgreeToggle; set => setAgreeToggle = value; }

    protected Toggle Toggle => Transform.Child<Toggle>("Toggle");

    public bool Active => Toggle.Owner.ActiveInScene;

    public bool Agreed => Toggle.On;

    protected override void OnCreated()
    {
        var text = Transform.Child<LinkText>("RichText");
        text.SetKey(text.LanKey, new() { ["{0}"] = Utilities.ServicePage, ["{1}"] = Utilities.PrivacyPage });
        text.Followed.Clear(stored: true);
        text.Followed.Add(OnLink);
    }

    public virtual void OnLink(string text)
    {
        YunheLogger.Log(text);
        if (text.StartsWith(Address, StringComparison.Ordinal)) Device.OpenAddress(text[Address.Length..]);
    }
}

public class TermsOfServiceCN : TermsOfServiceBase
{
    public const string DoubleCheck_Click_Text = "OnClickDoubleCheck";

    protected override void OnStarted() => Toggle.On = setAgreeToggle;

    public override void OnLink(string text)
    {
        base.OnLink(text);
        if (text == DoubleCheck_Click_Text) Transform.Show("DoubleCheckView", true);
    }
}

public class TermsOfServiceTW : TermsOfServiceBase;
