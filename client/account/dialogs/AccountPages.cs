namespace VTPublic.YhSdk.UI;

/// <summary>The ways from the flows and the login dialog into registration, recovery and management.</summary>
static class AccountPages
{
    internal static void Manage() => NotThereYet();

    /// <summary>A platform account has been bound: a management dialog that is open shows it.</summary>
    internal static void TurnToBound(string account) { }

    internal static void Switch() => NotThereYet();

    internal static void BindPhone(string mail) => NotThereYet();

    internal static void RecheckPassword(string account) => NotThereYet();

    /// <summary>From the login dialog.</summary>
    internal static void Register(bool byPhone) => NotThereYet();

    /// <summary>From the mainland's login dialog.</summary>
    internal static void ResetPassword() => NotThereYet();

    /// <summary>From the login dialog abroad, with what was typed there.</summary>
    internal static void ResetPassword(string areaCode, string mobile) => NotThereYet();

    // Of the first question before a switch
    internal static bool ChangeAccountTipActive { get; set; }
    internal static string? ChangeAccountTipContent { get; set; }

    static void NotThereYet() => YHDialogBehavior.PopMsg("暂未开放");
}
