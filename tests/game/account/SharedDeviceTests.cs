/*
 * Puts a guest and two platform accounts on one device and checks whom the resume button brings
 * back when a login is refused. A gate on the game server decides each login: true lets it
 * through, while false, after a Trouble's packet was sent, stops it. The first test changes the
 * troubles between rounds and compares the order in which accounts were tried; the second refuses
 * everybody. What the device remembers carries over from one step to the next, so the order of the
 * steps matters.
 */
using Newtonsoft.Json.Linq;
using Peers;
using Q7B3;
using VTPublic.AccountStorage;
using VTPublic.AccountStorage.Core;
using VTPublic.YhSdk;

namespace GameTests;

/// <summary>A guest and two others on one device.</summary>
public sealed class SharedDeviceTests : AccountTest
{
    const string Second = "two", Third = "three", DevicePassword = "feather42";

    /// <summary>What the server answers to a login, and what has to be pressed first then.</summary>
    sealed record Trouble(PacketWriter Answer, string? WayOut = null);

    /// <summary>
    /// Without a wayOut the resume button can be pressed straight away; otherwise the named button
    /// has to be pressed first.
    /// </summary>
    static Trouble Refusal(int code, string? wayOut = null) => new(PacketWriter.Public(224, 7).Integer(code, 2), wayOut);

    /// <summary>
    /// The method decides which panel opens, so wayOut has to fit it: 2 goes with PanelVerifyPhone
    /// and 1 with PanelSelect.
    /// </summary>
    static Trouble AsksForCode(int method, string wayOut) => new(PacketWriter.Public(94, 6).Integer(method, 1).LongText("138****8000", 1).LongText("", 1), wayOut);

    /// <summary>
    /// These answers are shared and sent several times over, so sending one must not use it up.
    /// </summary>
    static readonly Trouble OtherPassword = Refusal(1), Gone = Refusal(23), Frozen = Refusal(15), NoLetters = Refusal(123), Stopped = Refusal(193), HoursAreOver = Refusal(102, "退出帐号"),
        Protected = AsksForCode(2, "PanelVerifyPhone/ButtonClose"), ProtectedByApp = AsksForCode(1, "PanelSelect/ButtonClose"),
        PasswordAgain = new(PacketWriter.Public(7, 11).LongText("", 1).LongText(Phone, 1), "PanelVerification/ButtonClose");

    [Fact]
    public void Whoever_can_play_is_two_presses_away()
    {
        var troubles = new Dictionary<string, Trouble>();
        var tried = new List<string>();
        Servers.Game.AccountGates.Add((session, account) =>
        {
            // Noted before the decision, so that refused logins are counted too.
            tried.Add(account.Name);
            if (!troubles.TryGetValue(account.Name, out Trouble? trouble)) return true;

            session.Send(trouble.Answer);
            return false;
        });
        Player player = Start().SignInAsGuest().MakeRole("晨风").EnterRole();
        // The guest's name is made at run time, so it has to be read from the client before it can
        // serve as a key.
        string guest = player.Ask(() => Q7B3PubInterface.Instance.GetDeviceAccount());

        void GoOn(Trouble trouble, string to)
        {
            if (trouble.WayOut != null) player.Press(trouble.WayOut);
            player.Press("BtnResume").WaitFor(to);
        }

        // His hours end while he plays.
        player.Do(() => YHImplGS.SwitchAccountWithMobile(Second, DevicePassword)).Press("同意").MakeRole("小林").EnterRole();
        // This comes in the middle of the game and not as the answer to a login, so the gate has
        // no part in it.
        Push("d1 56 09");
        GoOn(HoursAreOver, "GUI_Role/晨风");

        // Who only looks into an account has not played with it.
        player.Do(() => YHImplGS.SwitchAccountWithMobile(Third, DevicePassword)).Press("同意").Press("PanelCharacterNaming/ButtonClose").Press("BtnResume").WaitFor("GUI_Role/晨风");

        // Second is the one who played last, so each start tries him first. The guest reaches his
        // roles but enters none, which does not count as playing, and so the next round begins
        // with Second again. Hence the order Second, guest, Third, guest.
        foreach ((Trouble last, Trouble other) in (ReadOnlySpan<(Trouble, Trouble)>)[(OtherPassword, Protected), (HoursAreOver, Frozen), (ProtectedByApp, Gone), (PasswordAgain, HoursAreOver), (NoLetters, Stopped)])
        {
            (troubles[Second], troubles[Third]) = (last, other);
            tried.Clear();
            player.Start();
            GoOn(last, "GUI_Role/晨风");
            player.Do(() => YHImplGS.SwitchAccountWithMobile(Third, DevicePassword));
            GoOn(other, "GUI_Role/晨风");
            Assert.Equal([Second, guest, Third, guest], tried);
        }

        // A line that is lost while somebody fetches his code costs him nothing.
        troubles[Third] = Protected;
        player.Do(() => YHImplGS.SwitchAccountWithMobile(Third, DevicePassword)).WaitFor("PanelVerifyPhone");
        Line.Cut();
        // After the cut, resume must ask Third for his code again and not pass on to the guest.
        player.Press("BtnResume").WaitFor("PanelVerifyPhone");
        GoOn(Protected, "GUI_Role/晨风");

        // Now it is the guest who can't play, and the others can again.
        troubles.Clear();
        troubles[guest] = Frozen;
        // The guest is tried first and refused, so the next press has to lead to Second and his
        // role.
        player.Press("GUI_Role/Close").Press("BtnResume");
        GoOn(Frozen, "GUI_Role/小林");

        // Whoever changes his role logs in again, from the hall.
        troubles.Clear();
        troubles[Second] = Protected;
        player.EnterRole().Press("BtnSettings").Press("帐号").Press("切换角色");
        GoOn(Protected, "GUI_Role/晨风");

        // Roles that are there already are no way past the question.
        Line.Send(PasswordAgain.Answer);
        // The roles are on show when the question comes, yet closing it must lead to the resume
        // button and not back to them.
        player.Press(PasswordAgain.WayOut!).Reach("BtnResume");
    }

    [Fact]
    public void Guest_of_an_earlier_version_is_not_buried_under_a_new_one_while_he_may_not_play()
    {
        Player player = Start().SignInAsGuest().MakeRole("晨风").EnterRole().Do(() =>
        {
            // Rewrites the one stored account without its "turn" entry, as an earlier version
            // would have left it. Single also makes sure that the guest is alone in the store.
            AccountInfo saved = AccountStorage.GetTotalAccountInfo().Single();
            var kept = JObject.Parse(saved.SerializedAccountInfo);
            kept.Remove("turn");
            AccountStorage.AddAccountInfo(saved.MobileAccount, kept.ToString());
        });
        Servers.Game.AccountGates.Add((session, _) =>
        {
            session.Send(Frozen.Answer);
            return false;
        });
        // A new guest would hide the frozen one, so the guest button must point to an account
        // login and leave resume within reach.
        player.Start().WaitFor("帐号被冻结").Press("ToggleService/Off").Press("游客登录").WaitFor("请使用帐号登录").Reach("BtnResume");
    }
}
