/*
 * Puts one region's settings into the statics of YHConfig and YHDelegate. A concrete profile only
 * picks arguments; SetMainland or SetOverseas does the writing. Region later reads
 * IsOverseaVersion back and also tests the class of the installed profile, so the setter that a
 * profile calls and its class must tell the same story.
 */
using VTPublic.YhSdk.UI;

namespace VTPublic.YhSdk;

/// <summary>A region profile. The dialogs test its class, so none derives from another.</summary>
public abstract class InitHelper
{
    public abstract void Init();

    private protected static void SetMainland(bool review, bool signUp)
    {
        // Null takes away a handler that an earlier profile has installed.
        YHDelegate.RecheckYunhePasswordHandler = review ? null : AccountPages.RecheckPassword;
        YHConfig.EnableYHAuth = YHConfig.EnableYHServicePermission = !review;
        YHConfig.IsOverseaVersion = YHConfig.EnableGuestLogin = YHConfig.EnableFacebookLogin = false;
        // The argument says what is allowed and the setting what is forbidden, hence the negation:
        // signUp false, as for the app store review, sets DisableSignUp to true.
        YHConfig.DisableSignUp = !signUp;
        YHConfig.DisableResetPassword = review;
        YHConfig.DefaultAreaCode = "86";
        YHConfig.Language = YunheLanguage.Get<LanguageSimplifiedChinese>();
    }

    private protected static void SetOverseas(string areaCode, YunheLanguage language)
    {
        YHDelegate.RecheckYunhePasswordHandler = AccountPages.RecheckPassword;
        YHConfig.EnableYHAuth = YHConfig.IsOverseaVersion = YHConfig.EnableGuestLogin = true;
        YHConfig.EnableYHServicePermission = YHConfig.DisableSignUp = YHConfig.DisableResetPassword = false;
        YHConfig.DefaultAreaCode = areaCode;
        YHConfig.Language = language;
    }
}

public class InitHelperCN : InitHelper
{
    public override void Init() => SetMainland(review: false, signUp: true);
}

public class InitHelperCNReview : InitHelper
{
    public override void Init() => SetMainland(review: true, signUp: true);
}

public class InitHelperCNAppstoreReview : InitHelper
{
    public override void Init() => SetMainland(review: true, signUp: false);
}

public class InitHelperTW : InitHelper
{
    public override void Init() => SetOverseas("886", YunheLanguage.Get<LanguageTraditionalChinese>());
}

public class InitHelperEN : InitHelper
{
    public override void Init() => SetOverseas("", YunheLanguage.Get<LanguageEnglish>());
}
