using System.Globalization;

namespace Peers;

/// <summary>
/// What certain account names bring about, to see how the game takes it: "error55" is refused with this code, "silent" gets
/// no answer, "slow" gets its answers byte by byte, "garbage" gets random bytes, "switch" is sent on to a second server when
/// it enters a role, and "cut" loses the connection three seconds after that.
/// </summary>
static class Trouble
{
    /// <returns>True if the account gets no other answer.</returns>
    internal static bool OnLogin(Session session)
    {
        string name = session.Account!.Name;
        if (name.StartsWith("error", StringComparison.Ordinal) && int.TryParse(name[5..], NumberStyles.None, CultureInfo.InvariantCulture, out int code))
        {
            Login.Refuse(session, code);
            return true;
        }
        if (name == "slow") session.Pause = TimeSpan.FromMilliseconds(50);
        if (name == "garbage")
        {
            byte[] bytes = new byte[1000];
            Random.Shared.NextBytes(bytes);
            bytes[3] = 255;     // no packet is that long
            session.SendNaked(bytes);
        }
        return name is "silent" or "garbage";
    }

    internal static bool SendsAway(Session session) => session.Account?.Name == "switch";

    internal static void OnEntered(Session session)
    {
        if (session.Account!.Name == "cut") _ = Task.Delay(3000).ContinueWith(_ => session.Cut());
    }
}
