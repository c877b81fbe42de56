namespace VTPublic.UI;

public class LoadingMgr : Singleton<LoadingMgr>
{
    CountDown? count;

    /// <param name="iRemainCD">Seconds, counted in whole ones.</param>
    /// <param name="onCallback">Hears once that the time is over, unless the dialog was closed before. It has to close it itself.</param>
    public void OpenLoading(float iRemainCD, Action<float>? onCallback)
    {
        PanelManger.Instance.OpenPanel<LoadingDialog>("Res/prefab/loading", "com.vantor.baseui", false);
        count = new CountDown(iRemainCD, onCallback, 1, true);
        count.StartCountDown();
    }

    public void CloseLoading()
    {
        PanelManger.Instance.ClosePanel<LoadingDialog>();
        count?.StopCountDown();
    }
}
