/*
 * Checks how a button answers clicks from pointer, gamepad and keyboard. The constructor builds
 * one button with a refusal sound inside a group, and its component event writes "counts" or
 * "refused" into _heard; the tests add their own click handlers to the same list, so one assertion
 * shows both what ran and in what order. Locks, logic listeners, the click tween and the loading
 * screen are then put in the way one at a time.
 */
using Engine;
using Q7B3.UI;
using Utility;
using VTPublic.UI;

namespace ClientTests;

public sealed class ButtonTests : GamepadTest
{
    readonly B3Button _button;
    readonly List<string> _heard = [];

    public ButtonTests()
    {
        _button = Make<B3Button>("Send");
        _button.bindExBtn = BindBtn.X;
        _button.ComponentEventRegister(counts => _heard.Add(counts ? "counts" : "refused"));
        var sounds = _button.Owner.AddComponent<ClickAudio>();
        sounds.clickFailedEvent = "Refuse";
        _button.Owner.Active = true;

        var group = Make<UIGroup>("Group");
        group.uiGameObjects = [_button.Owner];
        // The group's image would otherwise be a raycast target and could take the pointer clicks
        // meant for the button.
        group.Owner.GetComponent<Image>()!.RaycastTarget = false;
        group.Owner.Active = true;
        Step();
    }

    static AudioSource? Sound => Scene.FindComponents<AudioSource>().Find(source => source.Playing);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Locked_button_refuses_until_every_lock_is_undone(bool byGamepad)
    {
        PlugIn();
        _button.Clicked.Add(() => _heard.Add("clicked"));
        _button.lockID = 7;
        // Lock counts are static and outlive a test, so they are emptied before ID 7 is locked
        // twice. The count then runs 2, 1, 0: the button refuses at 2 and at 1 and clicks at 0.
        ButtonLock.Clear();
        ButtonLock.Lock(7);
        ButtonLock.Lock(7);
        Try();
        Assert.Equal("正在处理，请稍候", Assert.Single(Scene.FindComponents<Tips>()).Transform.Child<PubText>("TextTips").Text);
        Assert.Equal("Refuse", Sound!.Clip!.Name);

        ButtonLock.UnLock(7);
        Try();
        Assert.Equal(["refused", "refused"], _heard);

        ButtonLock.UnLock(7);
        Try();
        Assert.Contains("clicked", _heard);
        // One unlock too many takes the count below zero. That is logged, and the ID still reads
        // as unlocked.
        ButtonLock.UnLock(7);
        Assert.Contains("Log: <color=red>锁ID7 被设置为负,请检查!</color>", Logged);
        Assert.False(ButtonLock.GetLockState(7));

        void Try()
        {
            if (byGamepad) Press(PadButton.West);
            else Click(_button.Owner);
        }
    }

    [Theory]
    [InlineData(true, "counts", false)]    // has no sound of its own
    [InlineData(false, "refused", true)]
    public void Logic_decides_whether_a_click_counts(bool answer, string heard, bool sound)
    {
        _button.Clicked.Add(() => _heard.Add("clicked"));
        _button.OnClickAddListener(() => answer);
        Click(_button.Owner);
        // The exact list also shows that the plain Clicked handler stays silent while a logic
        // listener is set, whichever way that listener answers.
        Assert.Equal([heard], _heard);
        Assert.Equal(sound, Sound != null);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(false, true, true)]
    public void Click_plays_the_tween_anew(bool answer, bool alsoRefused, bool moves)
    {
        SceneObject o = Make<Tween>("Buy").Owner;
        Tween tween = o.GetComponent<Tween>()!;
        (tween.From, tween.To, tween.Length) = (2 * Vector3.one, Vector3.one, 0.1f);
        o.AddComponent<B3Button>().OnClickAddListener(() => answer);
        o.AddComponent<ButtonClickAnim>().useAnimWhenFailed = alsoRefused;
        o.Transform.AnchoredPosition = new Vector2(300, 0);
        o.Active = true;
        Step(2);
        Assert.Equal(1, o.Transform.LocalScale.x);
        // The second round proves that a finished tween starts again: the scale jumps above 1 on
        // the click and is back at 1 within ten frames.
        for (int i = 0; i < 2; i++)
        {
            Click(o);
            Assert.Equal(moves, o.Transform.LocalScale.x > 1);
            Step(10);
            Assert.Equal(1, o.Transform.LocalScale.x);
        }
    }

    [Fact]
    public void Enter_is_a_click_like_any_other()
    {
        _button.OnClickAddListener(() => false);
        _button.Clicked.Add(() => _heard.Add("clicked"));
        Events.Select(_button.Owner);
        Enter();

        LoadingMgr.Instance.OpenLoading(5, null);
        Step();
        Enter();
        LoadingMgr.Instance.CloseLoading();

        _button.RemoveAllListeners();
        Enter();
        // Three presses leave two entries. The one under the loading screen is not heard at all,
        // and the last counts without "clicked" because RemoveAllListeners took that handler away
        // too.
        Assert.Equal(["refused", "counts"], _heard);

        static void Enter()
        {
            App.Push(RawInput.Press(Key.Return, true));
            App.Push(RawInput.Press(Key.Return, false));
            Step();
        }
    }
}
