using Engine;

namespace VTPublic.Emote;

/// <summary>Turns pages by moving their scroll bar. The template binds the pointer's events on the ground between the emotes.</summary>
public class ScrollRectController : Component
{
    const float SwipeLength = 20, SmoothSeconds = 0.2f, Near = 0.01f;

    public Scrollbar ScrollBar = null!;

    int PageNum, _page;
    float MouseDownX, MoveSpeed;
    bool NeedMove, _held;
    Action<int>? ChangePageCB;

    float TargetValue => PageNum > 1 ? _page / (PageNum - 1f) : 0;

    public void Init(int num) => (PageNum, _page, NeedMove) = (num, 0, true);

    /// <param name="changePage">Is told the page, from 1, in each frame.</param>
    public void SetChangePageCallBack(Action<int>? changePage) => ChangePageCB = changePage;

    public void ChangePage(bool isRight) => Turn(isRight ? 1 : -1);

    public void OnPointerDown(PointerEvent? e = null)
    {
        Pointer.Follow(e);
        (NeedMove, _held, MouseDownX) = (false, true, Pointer.Within(Transform).x);
    }

    public void OnPointerUp() => Turn(Pointer.Swipe(Transform, MouseDownX, SwipeLength));

    void Turn(int pages) => (_page, NeedMove, _held) = (Math.Clamp(_page + pages, 0, Math.Max(0, PageNum - 1)), true, false);

    protected override void OnFrame()
    {
        // A gamepad's focus has moved the pages
        if (!NeedMove && !_held && PageNum > 1 && Math.Abs(ScrollBar.Value - TargetValue) > Near) Turn(Math.Sign(ScrollBar.Value - TargetValue));

        ChangePageCB?.Invoke(_page + 1);
        if (!NeedMove) return;

        float gap = TargetValue - ScrollBar.Value;
        NeedMove = Math.Abs(gap) > Near;
        ScrollBar.Value += NeedMove ? Spring.Step(gap, ref MoveSpeed, SmoothSeconds, Clock.Delta) : gap;
    }
}
