using Engine;
using VTPublic;
using VTPublic.ConfirmPanel;
using VTPublic.UI;

namespace ClientTests;

public sealed class ConfirmTests : GamepadTest
{
    string _heard = "";

    ConfirmPanelData Question(string message) => new()
    {
        message = message,
        okAction = () => _heard += message + " ok ",
        cancelAction = () => _heard += message + " cancel ",
    };

    static SceneObject Show(ConfirmPanelData question)
    {
        ConfirmPanelMgr.Instance.ShowConfirm(question);
        Step(12);    // until it has risen
        return Dialogs[^1];
    }

    static List<SceneObject> Dialogs => [.. Scene.FindComponents<ConfirmPanel>().Select(panel => panel.Owner)];

    static SceneObject Part(SceneObject dialog, string name) => dialog.Transform.Find("PanelConfirm/" + name)!.Owner;

    static string Text(SceneObject dialog, string name) => Part(dialog, name).FindBelow<PubText>(inactive: true)!.Text;

    [Theory]
    [InlineData(false, false, -130, 130)]
    [InlineData(true, false, 130, -130)]
    [InlineData(false, true, 0, null)]
    [InlineData(true, true, 0, null)]
    public void Buttons_stand_where_the_question_wants_them(bool toggled, bool single, int ok, int? cancel)
    {
        ConfirmPanelData question = Question("下载？");
        (question.toggleBtnsPos, question.noNeedCancelBtn, question.okName) = (toggled, single, "下载");
        SceneObject dialog = Show(question);
        Assert.Equal(ok, Part(dialog, "ButtonConfirm").Transform.LocalPosition.x);
        SceneObject other = Part(dialog, "ButtonCancel");
        Assert.Equal(cancel, other.Active ? (int)other.Transform.LocalPosition.x : null);
        Assert.Equal(("提示", "下载？", "下载", "取消"),
            (Text(dialog, "TextTitle"), Text(dialog, "TextDescription"), Text(dialog, "ButtonConfirm"), Text(dialog, "ButtonCancel")));
        Assert.False(Part(dialog, "ButtonClose").Active);
    }

    [Fact]
    public void Answered_dialog_serves_the_next_question()
    {
        SceneObject first = Show(Question("一")), second = Show(Question("二"));
        Click(Part(first, "ButtonConfirm"));    // the second covers it
        Assert.Equal("二 ok ", _heard);
        Assert.Equal([first], Dialogs);

        ConfirmPanelData question = Question("三");
        question.needCloseBtn = true;
        Assert.Same(second, Show(question));
        Click(Part(second, "ButtonClose"));
        Click(Part(first, "ButtonCancel"));
        Assert.Equal("二 ok 一 cancel ", _heard);
        Assert.Equal((2, 2), (ConfirmPanelPool.ConfirmPool.countInactive, second.Transform.Parent!.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]     // as when the role leaves that was asked
    public void Answer_may_ask_the_next_question_at_once(bool withdraws)
    {
        ConfirmPanelData question = Question("一");
        question.okAction = () =>
        {
            if (withdraws) ConfirmPanelMgr.Instance.Withdraw(question);
            ConfirmPanelMgr.Instance.ShowConfirm(Question("二"));
        };
        Click(Part(Show(question), "ButtonConfirm"));
        Step(20);       // no double click
        Click(Part(Assert.Single(Dialogs), "ButtonConfirm"));
        Assert.Equal("二 ok ", _heard);
        Assert.Empty(Dialogs);
    }

    [Fact]
    public void Failing_answer_closes_the_dialog()
    {
        ConfirmPanelData question = Question("一");
        question.okAction = () => throw new InvalidOperationException("broken");
        Click(Part(Show(question), "ButtonConfirm"));
        Assert.Empty(Dialogs);
        Assert.Contains(Logged, line => line.Contains("broken"));
    }

    [Fact]
    public void Gamepad_answers()
    {
        PlugIn();
        Show(Question("一"));
        Press(PadButton.South);
        Show(Question("二"));
        Press(PadButton.East);
        Show(Question("三"));
        Push(Vector2.right);
        Push(Vector2.zero);
        Assert.True(Part(Dialogs[0], "ButtonCancel/Focus").Active);
        Assert.Equal("一 ok 二 cancel ", _heard);
    }

    [Fact]
    public void Game_may_ask_itself()
    {
        ConfirmPanelMgr.ActShowPrompt = text => _heard = text;
        try
        {
            ConfirmPanelData question = Question("还剩{0}次");
            question.paramDict["{0}"] = "3";
            ConfirmPanelMgr.Instance.ShowConfirm(question);
        }
        finally { ConfirmPanelMgr.ActShowPrompt = null; }
        Assert.Equal("还剩3次", _heard);
        Assert.Empty(Dialogs);
    }

    [Fact]
    public void Gamepad_answers_the_latest_question_first_and_a_dialog_used_again_only_its_own()
    {
        PlugIn();
        Show(Question("old"));
        Show(Question("new"));
        Press(PadButton.South);
        Show(Question("third"));
        Press(PadButton.East);
        Press(PadButton.South);
        Assert.Equal("new ok third cancel old ok ", _heard);
    }

    [Fact]
    public void Long_message_scrolls_and_leaves_the_buttons_on_the_screen()
    {
        SceneObject dialog = Show(Question(new string('长', 500)));
        Assert.InRange(dialog.Transform.Find("PanelConfirm")!.Rect.height, 500, 700);
        Touch(Phase.Began, 0);
        Touch(Phase.Moved, 0, 30);
        Touch(Phase.Moved, 0, 130);
        Touch(Phase.Ended, 0, 130);
        Assert.True(Part(dialog, "TextDescription/Message").Transform.AnchoredPosition.y > 50);
        Click(Part(dialog, "ButtonConfirm"));
        Assert.EndsWith("ok ", _heard);
    }
}
