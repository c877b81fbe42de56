/*
 * Measures the dialogs of signing in, their idle frames and the saving of an account, and prints
 * the slow steps as a share of a frame. One client serves the whole run, so the steps depend on
 * their order: the first login dialog has to come before all repeats, and the wait for a code uses
 * the register dialog that the step before left open.
 */
using System.Diagnostics;
using Benchmarks.Render;
using Engine;
using VTPublic.AccountStorage;
using VTPublic.DataCenter.Domain;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;
using VTPublic.YhSdk.UI.Common;

namespace Benchmarks.Client;

/// <summary>What signing in costs the frames in which it happens.</summary>
static class AccountBench
{
    /// <summary>
    /// At 60 frames a second a frame has 16.67 ms, so a step of 8.33 ms prints as 50 %.
    /// </summary>
    const double FrameMilliseconds = 1000.0 / 60;

    public static void Run()
    {
        using var client = new MeasuredClient();
        LogKind filter = EngineLog.Filter;
        EngineLog.Filter = LogKind.Warning;
        foreach (string atlas in (string[])["Common", "Icon", "Btn_Xbox"]) StageBench.Open("UI/Atlas/" + atlas);
        YHAccountSystem.SetDomain(new InternalDevelop_CN());
        YHAccountSystem.Init("", null, (_, _) => { }, YHAccountSystem.Taiwan);
        YHAccountSystem.OpenWelcomDialog();
        App.Step(0.02f);

        // Clocked by hand, because Timing.Milliseconds runs its action twice before it measures
        // and would lose the first-time cost.
        long start = Stopwatch.GetTimestamp();
        OpenLogin();
        Print("login dialog, the first time in the process, with its frame", Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        Print("the same, built anew", Timing.Milliseconds(OpenLogin));
        Timing.Call("a frame with it open", () => App.Step(0.02f));
        Print("register dialog, the largest, built anew", Timing.Milliseconds(OpenRegister));
        YHUIManager.DialogsParent.Owner.FindBelow<ButtonRequestSMSCode>()!.OnClick();
        // A step of zero seconds, so that the many calls of the timing add no game time to the
        // wait.
        Timing.Call("a frame of the wait for a code", () => App.Step(0));
        Print("an account saved to the disk, twice over", Timing.Milliseconds(() => AccountStorage.AddAccountInfo("guest", "password")));

        EngineLog.Filter = filter;
    }

    /// <summary>
    /// Closes what is open so that each run builds the dialog again, and steps once so that its
    /// first frame counts too.
    /// </summary>
    static void OpenLogin()
    {
        YHUIManager.CloseAll();
        YHUIManager.OpenDialog<DialogLogin>();
        App.Step(0.02f);
    }

    static void OpenRegister()
    {
        YHUIManager.CloseAll();
        YHUIManager.OpenDialog<DialogRegister>().OpenPanel<RegisterPanelPhoneRegister>();
        App.Step(0.02f);
    }

    static void Print(string what, double milliseconds) => Console.WriteLine($"{what,-60}{milliseconds,8:F2} ms {milliseconds / FrameMilliseconds,6:P0} of a frame");
}
