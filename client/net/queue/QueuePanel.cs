/*
 * Shows the player's place in the login queue and the expected wait, with a button to give up.
 * OnInitComponent finds the parts by their paths in the prefab, and RefreshInfo fills them at each
 * new place. The button closes the panel and has QueueMgr send the cancellation.
 */
using Engine;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace VTPublic.XQ.Queue;

public class QueuePanel : PanelController
{
    const string Description = "你现在的排队位置是：{0}（预计等待{1}秒）";

    PubText TextTitle = null!, TextDesc = null!;

    public override void OnInitComponent()
    {
        // These paths must match the prefab; RefreshInfo relies on both texts being found.
        TextTitle = Transform.Child<PubText>("ImageBg/ImageTitleBg/TextTitle");
        TextDesc = Transform.Child<PubText>("ImageBg/ImageTipsBg/TextDesc");
        Transform.Child<Button>("ImageBg/ButtonExit").Clicked.Add(OnExitQueue);
    }

    public override void OnOpen() => Owner.Active = true;

    public override void OnClose() => Owner.Active = false;

    public void RefreshInfo(int place, int waitSeconds)
    {
        TextTitle.SetKey("服务器已满");
        TextDesc.SetKey(Description, Values(place, waitSeconds));
    }

    public string GetQueueTips(int place, int waitSeconds) => TranslatorManager.Instance.GetTranslateTextByParam(Description, Values(place, waitSeconds));

    /// <summary>
    /// The keys include the braces, just as they stand in Description: place 12 and wait 30 give
    /// {0} as 12 and {1} as 30.
    /// </summary>
    static Dictionary<string, string> Values(int place, int waitSeconds) => new() { ["{0}"] = $"{place}", ["{1}"] = $"{waitSeconds}" };

    public void OnExitQueue()
    {
        // Closes at once, without waiting for the server's leave answer.
        Close();
        QueueMgr.Instance.C2GSCancelQueue();
    }
}
