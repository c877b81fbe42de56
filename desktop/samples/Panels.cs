/*
 * Shows a confirm box, a loading screen and prompts, once on start and again when their buttons
 * are clicked. Tell is also the confirm box's okAction. All prompts share the counter _told.
 */
using Engine;
using VTPublic.ConfirmPanel;
using VTPublic.UI;

namespace Desktop.Samples;

/// <summary>Opens the library's panels over each other, then each by its button.</summary>
sealed class Panels : Component
{
    protected override void OnStarted()
    {
        On("Ask", Ask);
        On("Wait", Wait);
        On("Tell", Tell);
        Ask();
        Wait();
        Tell();
        Tell();
    }

    static void On(string button, Action call) => Scene.Find(button)!.GetComponent<Button>()!.Clicked.Add(call);

    void Ask() => ConfirmPanelMgr.Instance.ShowConfirm(new ConfirmPanelData
    {
        message = "新版本{0}已经准备好，现在下载吗？",
        paramDict = { ["{0}"] = "2.6" },
        okName = "下载",
        needCloseBtn = true,
        okAction = Tell,
    });

    static void Wait() => LoadingMgr.Instance.OpenLoading(2, _ => LoadingMgr.Instance.CloseLoading());

    int _told;

    /// <summary>
    /// The number goes up before it is written, so the first message says 1.
    /// </summary>
    void Tell() => TipsManager.Instance.EasyShowPrompt("第{0}条消息", new() { ["{0}"] = $"{++_told}" });
}
