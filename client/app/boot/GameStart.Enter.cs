/*
 * Decides how the launch goes on and leads it into the game. ChooseRoad starts one of two tasks,
 * and both pass through StartCheckUpdate, which calls back when the files are ready. The usual end
 * is PostUpdateInit, which refreshes the texts and starts EnterGame; a mini bundle that is still
 * at its first start gets the login screen from the script module instead. EnterGame creates
 * AppMain, waits out the shortest stay and then hands over.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Q7B3.Res;
using Q7B3.UI;
using ScriptHost;
using Utility;

namespace Q7B3;

// The choice of the road, and its end: into the game.
public partial class GameStart
{
    /// <summary>Seconds that the launch screen stays at least, from when the main object begins.</summary>
    const float ShortestStay = 5;

    void ChooseRoad() => StartTask(StartMiniBundleFirstTime() ? StartCheckUpdate(EnterIfComplete) : CheckReviewAndUpdate());

    void EnterIfComplete()
    {
        // Asked a second time, because the update has run since ChooseRoad and the answer may be
        // different now.
        if (!StartMiniBundleFirstTime())
        {
            PostUpdateInit();
            return;
        }
        ResManager.Instance.EvenIfPatchedBadly(() =>
        {
            ScriptHostManager.Init();
            ScriptHostManager.InvokeStaticMethod("Q7B3.Middleware.HotfixMiddleware", "ForceShowLoginUI");
        }, undo: ScriptHostManager.GiveUpModule);
    }

    IEnumerator CheckReviewAndUpdate()
    {
        EngineLog.LogWarning("先检查IOS审核环境");
        // The zone must be known before the review state is checked, hence the wait. A build that
        // is not in publish mode skips both steps.
        if (AppPublishConfig.isPublishMode && NetZoneUtility.Instance.curNetZone == NetZone.None) yield return NetZoneUtility.Instance.InitNetZone(null);
        if (AppPublishConfig.isPublishMode) IOSApprovalMgr.Instance.CheckReviewState();

        EnableHealthContent(AppPublishConfig.config.marketingType != MarketingType.Q8B3TW && IsIOSOfficialServerOrDev());
        yield return StartCheckUpdate(PostUpdateInit);
    }

    static bool IsIOSOfficialServerOrDev()
    {
        IOSReviewState state = IOSApprovalMgr.Instance.m_IOSReviewState;
        EngineLog.LogWarning($"审核测试 IsIOSOfficialServerOrDev  GetReviewState:{state} {AppPublishConfig.isPublishMode}");
        return state == IOSReviewState.Official || !AppPublishConfig.isPublishMode;
    }

    void PostUpdateInit()
    {
        Bundle.UnloadUnused();
        // The text cache was emptied before the update, and EnterGame needs texts at once.
        ResManager.Instance.EvenIfPatchedBadly(LanguageManager.Instance.ReloadCache);
        StartTask(EnterGame());
    }

    IEnumerator EnterGame()
    {
        EngineLog.LogWarning("[PreHandle] Init AppMain...");
        ShowProgress(GetText("C_Gamesatrt_20266"), 0.9f);
        // Gives the screen a frame to show the new progress before AppMain is created.
        yield return null;

        double began = Clock.RealTime;
        new SceneObject("AppMain").AddComponent<AppMain>();
        yield return null;
        yield return null;
        // After the two frames above, a missing logic is taken for a failed start.
        if (AppMain.logic == null)
        {
            ShowSingleSubmitBtnPanel(GetText(CannotStart), App.Quit);    // the log says why
            yield break;
        }

        float taken = (float)(Clock.RealTime - began) * 1000;
        EngineLog.Log("[PreHandle] Init AppMain Time: " + taken.ToString(CultureInfo.InvariantCulture));

        // If the main object took 1800 ms, 3.2 seconds remain; if it took 7000 ms, the result is 0
        // and not negative.
        float rest = Math.Max(0, ShortestStay - taken / 1000);
        EngineLog.Log("[PreHandle] GameStart::WaitForSecond: " + rest.ToString(CultureInfo.InvariantCulture));
        yield return new WaitSeconds(rest);
        while (IsAgeTipOpen) yield return null;    // somebody reads it

        EngineLog.LogWarning("[PreHandle] Load Scene...");
        try
        {
            AppMain.EnterGame();
        }
        catch
        {
            Owner.KeepOverLoads = m_PanelCanvas.Owner.KeepOverLoads = true;    // or the next scene would take the message away
            ShowSingleSubmitBtnPanel(GetText(CannotStart), App.Quit);
            // Thrown on, so that the error is not swallowed by the message to the player.
            throw;
        }
    }
}
