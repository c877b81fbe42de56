/*
 * Runs the loading dialog through its manager and checks when the time-out callback fires, what
 * closing stops, and which canvas takes input. Simulated time moves on only through Pass and Step,
 * so each check depends on the waits before it.
 */
using Engine;
using VTPublic.ConfirmPanel;
using VTPublic.UI;

namespace ClientTests;

public sealed class LoadingTests : GamepadTest
{
    [Theory]
    [InlineData(2, 0)]
    [InlineData(2.5f, -0.5f)]
    public void Time_out_is_told_once(float seconds, float left)
    {
        // The values expected fit a countdown in whole seconds that ends once nothing is left: 2,
        // 1, 0 tells 0, while 2.5, 1.5, 0.5, -0.5 tells -0.5.
        List<float> heard = [];
        LoadingMgr.Instance.OpenLoading(seconds, heard.Add);
        Pass(1.9f);
        Assert.Empty(heard);
        Pass(4);
        Assert.Equal([left], heard);
        Assert.NotNull(Scene.FindComponent<LoadingDialog>());
    }

    [Fact]
    public void Closed_dialog_tells_no_time_out()
    {
        bool heard = false;
        LoadingMgr.Instance.OpenLoading(1, _ => heard = true);
        var spinner = Scene.FindComponent<LoadingDialog>()!.Transform.Child<Animator>("ImageLoadingBg/ImageLoading");
        LoadingMgr.Instance.CloseLoading();
        Pass(2);
        Assert.Equal((false, false), (heard, spinner.Enabled));

        // A null callback must be accepted, and the spinner found before closing must turn again,
        // so the dialog is reused.
        LoadingMgr.Instance.OpenLoading(1, null);
        Pass(0.5f);
        Assert.True(spinner.ActiveAndEnabled);
        Assert.NotEqual(0, spinner.Transform.LocalEulerAngles.z);
    }

    [Fact]
    public void Press_reaches_only_what_lies_on_top()
    {
        PlugIn();
        ConfirmPanelMgr.Instance.ShowConfirm(new ConfirmPanelData { message = "?" });
        Step(12);
        SceneObject ok = Scene.FindComponent<ConfirmPanel>()!.Transform.Find("PanelConfirm/ButtonConfirm")!.Owner;
        LoadingMgr.Instance.OpenLoading(10, null);
        TipsManager.Instance.EasyShowPrompt("请稍候");
        Step(2);
        Click(ok);
        Press(PadButton.South);
        Assert.True(ok.ActiveInScene);
        // Until the loading canvas (9999) is closed, neither click nor pad press gets through to
        // the confirm canvas (2500) below.
        LoadingMgr.Instance.CloseLoading();
        Click(ok);
        Assert.False(ok.ActiveInScene);
        Assert.Equal([2500, 9999, 10000], new[] { "ConfirmCanvas", "LoadingCanvasGO", "TipsManager" }.Select(name => Scene.Find(name)!.GetComponent<Canvas>()!.SortOrder));
    }
}
