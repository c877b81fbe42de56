/*
 * Checks how a UILink looks up components, shares event entries and chooses animations. The
 * constructor links two components of one object under the same name, which the lookup tests rely
 * on. Failed lookups return null and log an error instead of throwing, so the tests compare the
 * log as well. For animations a recording Logic takes the place of the real player through a
 * static factory.
 */
using Engine;
using Q7B3.UI;
using Q7B3.UI.UIAnimation;
using Q7B3.UI.UIAnimation.Clip;
using Q7B3.UI.UIAnimation.CurrencyAnimations;

namespace ClientTests;

public sealed class UILinkTests : GamepadTest
{
    readonly UILink _link;
    readonly SceneObject _plate;

    public UILinkTests()
    {
        _link = new SceneObject("View", Canvas.Transform).AddComponent<UILink>();
        _plate = new SceneObject("Plate", _link.Transform);
        _link.links = [new LinkCom { name = "Plate", com = _plate.AddComponent<Image>() }, new LinkCom { name = "Plate", com = _plate.AddComponent<CanvasGroup>() }];
    }

    [Fact]
    public void Component_is_found_by_place_and_name()
    {
        // A base type will do: the stored Image is found as a Graphic.
        Assert.Same(_plate, _link.Get<Graphic>(0)!.Owner);
        Assert.True(_link.Get<Image>("Plate") != null);
        Assert.True(_link.Get<CanvasGroup>("Plate") == null);    // the first of that name counts
        Assert.Empty(Logged);

        // Three ways to fail, each with its own line in the log: a place past the end, a type that
        // does not fit, and a component already destroyed.
        Assert.True(_link.Get<Image>(2) == null);
        Assert.True(_link.Get<Label>(0) == null);
        // Destroys at once, so the entry is still there in the next line but its component is
        // gone.
        EngineObject.DestroyNow(_plate);
        Assert.True(_link.Get<Image>(0) == null);
        Assert.Equal(
        [
            "Error: TSName:View UILink::GetWithIndex异常，Index越界！！Index：2 LinkCount:2! 检查预制体是否被保存 或 使用的预制体变体未变更",
            "Error: UILink::获取组件引用失败!!当前Link:View (Transform) Link存储的ComType:Engine.Image,需要的ComType:Engine.Label",
            "Error: UILink::获取组件引用失败!!当前Link:View (Transform) Link存储的ComType:null,需要的ComType:Engine.Image",
        ], Logged);
    }

    [Fact]
    public void Handlers_of_an_event_share_one_entry()
    {
        int clicks = 0;
        _link.linkEvents = [new LinkEvent { name = "Press", linkTarget = _plate, eventType = UIEventType.Press, interval = 0.5f }];
        UIEventDelegate bound = _link.BindEvent("Press")!;
        bound.Add(() => clicks++);
        Assert.Same(bound, _link.BindEvent(0));
        // Binding by name, by place or by object and kind leads to the same delegate, so the
        // interval of 0.5 seconds set in the link holds for both handlers.
        Assert.Same(bound, _link.AddEvent(_plate, UIEventType.Press, _ => clicks += 10, 0));

        Click(_plate);
        Click(_plate);
        // The first click runs both handlers, 1 + 10.
        Assert.Equal(11, clicks);    // the second came within half a second

        _link.RemoveAllComponetEvent();
        // Removal drops the shared entry, so binding again makes a new one.
        Assert.NotSame(bound, _link.BindEvent("Press"));
        // The view's own object never had an entry; asking to remove one gives false and a log
        // line.
        Assert.False(_link.RemoveAllEvent(_link, UIEventType.Press));
        Assert.Contains("Log: [EngineUILink] RemoveAllEvent object View is not exist", Logged);
    }

    [Fact]
    public void First_kind_that_has_the_type_is_played()
    {
        var made = new List<Logic>();
        UIAnimationClip.createLogicFunc = kind =>
        {
            made.Add(new Logic(kind));
            return made[^1];
        };
        UILink view = Make<UILink>("Animated");
        // Type 3 stands in both lists, so the test can tell which is preferred: the animator one.
        view.uiCurrencyAnimations = [new UICurrencyAnimationCom { animationType = 3 }, new UICurrencyAnimationCom { animationType = 4 }];
        view.UIAnimationWithAnimatorComClips = [new UIAnimationWithAnimatorCom { animationType = 3 }];
        view.Owner.Active = true;

        bool done = false;
        view.PlayAnimation(3, () => done = true, true);
        Logic played = Assert.Single(made, logic => logic.Playing);
        Assert.Equal(UIAnimationClipType.Animator, played.Kind);
        Assert.True(done && view.IsPlayingAnim(3));

        done = false;
        view.PlayAnimation(5, () => done = true, true);
        // No list has type 5: its callback is not called, yet the animation that was playing is
        // stopped.
        Assert.False(done || played.Playing);
        // The factory is static and would otherwise serve later tests too.
        UIAnimationClip.createLogicFunc = null;
    }

    sealed class Logic(UIAnimationClipType kind) : IUIAnimationLogic
    {
        internal readonly UIAnimationClipType Kind = kind;
        internal bool Playing;

        /// <summary>
        /// Calls back at once, so the tests see the end of an animation without stepping frames.
        /// </summary>
        public bool ExecuteLogic(UILink link, UIAnimationClip uiAnimation, bool triggerCallback, Action? callback)
        {
            callback?.Invoke();
            return Playing = true;
        }

        public void StopLogic() => Playing = false;
        public bool IsPlaying() => Playing;
        public void BindAnimData(UIAnimationClip uiAnimation, object? data) { }
        public void SetAnimationDoneCallback(Action? callback) { }
        public void Reset2Idle() { }
        public void OnCancel() { }
    }
}
