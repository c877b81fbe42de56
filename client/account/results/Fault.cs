namespace VTPublic.YhSdk;

/// <summary>The codes that the client raises itself. <see cref="Results.Errors"/> has their texts, and those of the servers' other refusals.</summary>
static class Fault
{
    // What the player has left out or mistyped
    internal const string
        NoPhone = "w1001",
        BadPhone = "w1002",
        NoAreaCode = "w1004",
        BadAreaCode = "w1005",
        TermsNotTicked = "w1006",
        HasAccount = "w1007",
        NoStorage = "w1008",
        MainlandTermsNotTicked = "w1009",
        TermsAbroadNotTicked = "w1010",
        NoMail = "w2001",
        BadAccount = "w2002",
        PortalMailCanLogIn = "w2003",
        PortalMailIsMadeThere = "w2005",
        NoMailAccount = "w2006",
        NoCode = "w3001",
        CodeIsSent = "w3002",
        NoPassword = "w4001",
        NoNewPassword = "w4002",
        PasswordLength = "w4004",
        OldPasswordLength = "w4005",
        PasswordCharacters = "w4006",
        WeakPassword = "w4007",
        PasswordIsAccount = "w4008",
        NoAccount = "w5001",
        AccountPlays = "w5003",
        OldSystem = "w6001";

    // What a service has answered, or not
    internal const string
        NoWebAnswer = "n1001",
        NoGameAnswer = "g1001",
        UnknownAccount = "d23",
        BeingCancelled = "d216",
        NotRegistered = "d10300",
        Taken = "d10303";
}
