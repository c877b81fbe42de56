using static VTPublic.ChangePhone.ChangePhoneDefines;

namespace VTPublic;

/// <summary>What the notices of a changed real name and a changed phone share.</summary>
static class DailyNotice
{
    /// <summary>By the server's clock.</summary>
    /// <param name="firstHour">At which a day begins.</param>
    internal static string Today(int firstHour)
    {
        DateTime day = SyncTime.StampToDateTime(SyncTime.GetServerTime()).AddHours(-firstHour);
        return string.Format("{0}-{1}-{2}", day.Year, day.Month, day.Day);
    }

    /// <summary>Notes the day. False if it stood there already.</summary>
    internal static bool IsFirstOn(string day, string record)
    {
        if (Keychain.Keychain.LoadUserData(record) == day) return false;

        Keychain.Keychain.SaveIfPossible(record, day);
        return true;
    }

    /// <param name="mask">Gets a name that is too long to be all stars, and its domain with the "@".</param>
    internal static string Mask(string account, PubLog logger, Func<string, string, string> mask)
    {
        if (account.Split('@') is [var name, var domain]) return name.Length <= MaskMinLen ? $"{new string('*', name.Length)}@{domain}" : mask(name, "@" + domain);

        logger.Error("帐号格式错误");
        return "";
    }

    internal static bool IsPhoneAccount(string name, string domain) => domain == "@" + PhoneMailSuff && name.All(char.IsAsciiDigit);
}
