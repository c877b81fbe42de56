namespace VTPublic.YhSdk;

/// <summary>What the region decides, and the installed profile in it. Nobody else asks for either.</summary>
static class Region
{
    internal static bool IsAbroad => YHConfig.IsOverseaVersion;

    static bool IsEnglish => YHImplGS.InitType is InitHelperEN;

    /// <summary>Reviewers of the mainland get by without a phone.</summary>
    static bool IsForReview => YHImplGS.InitType is InitHelperCNReview;

    // Phones

    internal static bool TakesForeignPhones => IsAbroad;

    /// <summary>Phone accounts begin with an area code, which is chosen or typed beside the number.</summary>
    internal static bool HasAreaCodes => IsAbroad && !IsEnglish;

    /// <summary>Else a new account has a mail address.</summary>
    internal static bool RegistersByPhone => !IsForReview && !IsEnglish;

    /// <summary>A new mail account gets a phone on the way.</summary>
    internal static bool RegistersMailWithPhone => !IsAbroad && !IsForReview;

    internal static bool BindsPhones => !IsForReview;

    /// <summary>Who gets no message can be called.</summary>
    internal static bool TellsCodesByCall => !IsAbroad;

    // New accounts

    internal static bool ActivatesMails => !IsAbroad;

    internal static bool AsksForIdentity => !IsAbroad;

    internal static bool HasMainlandAgreement => YHImplGS.InitType is InitHelperCN;

    /// <summary>A guest is made only where the device lets the game store his account outside its own folder.</summary>
    internal static bool GuestsNeedStorage => IsForReview;

    // Forms that come in pairs

    internal static T Choose<T>(T mainland, T abroad) => IsAbroad ? abroad : mainland;

    internal static T Choose<T>(Func<T> mainland, Func<T> abroad) => IsAbroad ? abroad() : mainland();

    internal static T Choose<T>(T mainland, T review, T taiwan, T english) => IsAbroad ? IsEnglish ? english : taiwan : IsForReview ? review : mainland;
}
