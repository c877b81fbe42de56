/*
 * Runs a row of three cells through its staggered entrance and exit, looking at height, scale and
 * opacity at chosen moments. The constructor sets a 0.1 second delay between cells and a start 100
 * below their places, and _done counts the finished callbacks. Activating the row starts the
 * animation, so reverse has to be set before that.
 */
using Engine;

namespace ClientTests;

public sealed class CurrencyAnimationTests : GamepadTest
{
    readonly CurrencyAnimation _animation;
    readonly Transform[] _cells = new Transform[3];
    int _done;

    public CurrencyAnimationTests()
    {
        _animation = Make<CurrencyAnimation>("Row");
        _animation.Owner.AddComponent<LinearLayout>();
        for (int i = 0; i < 3; i++)
        {
            _cells[i] = new SceneObject("Cell" + i, _animation.Transform).Transform;
            _cells[i].SizeDelta = new Vector2(40, 40);
        }
        (_animation.cellDelay, _animation.cellDelayTime, _animation.startOffset) = (true, 0.1f, new Vector2(0, -100));
        _animation.AddListener(() => _done++);
    }

    static float Alpha(Transform cell) => cell.Owner.GetComponent<CanvasGroup>()!.Alpha;

    [Fact]
    public void Cells_come_in_one_after_the_other()
    {
        _animation.Owner.Active = true;
        // Each cell gets a wrapper that the layout places, which leaves the cell's own local
        // position free for the animation.
        Assert.Equal(["Cell0Temp", "Cell1Temp", "Cell2Temp"], _cells.Select(cell => cell.Parent!.Name));
        Assert.All(_cells, cell => Assert.Equal(-100, cell.LocalPosition.y));

        // At 0.14 seconds the first cell has run for 0.14 and the second for 0.04, while the third
        // waits until 0.2.
        Pass(0.1f + 0.04f);
        Assert.True(Alpha(_cells[0]) > Alpha(_cells[1]) && Alpha(_cells[1]) > 0 && Alpha(_cells[2]) == 0);

        Pass(0.4f);
        // The first cell grows past its full size to 1.2 before it settles at 1.
        Assert.Equal(1.2f, _cells[0].LocalScale.x, 0.01f);
        Assert.Equal(0, _done);

        Pass(1);
        Assert.Equal(1, _done);
        Assert.All(_cells, cell => Assert.Equal((0f, 1f, 1f), (cell.LocalPosition.y, cell.LocalScale.x, Alpha(cell))));
        // Cells 40 wide in a row have their centres at 20, 60 and 100.
        Assert.Equal([20f, 60f, 100f], _cells.Select(cell => cell.Parent!.AnchoredPosition.x));
    }

    [Fact]
    public void Switching_off_halfway_puts_everything_back()
    {
        _animation.Owner.Active = true;
        Pass(0.5f);
        _animation.Owner.Active = false;
        Assert.All(_cells, cell => Assert.Equal((0f, 1f, 1f), (cell.LocalPosition.y, cell.LocalScale.x, Alpha(cell))));

        _animation.Owner.Active = true;
        Assert.Equal(3, _animation.Transform.Count);    // each cell is in one wrapper
    }

    [Fact]
    public void What_has_gone_out_stays_hidden()
    {
        _animation.reverse = true;
        _animation.Owner.Active = true;
        Pass(0.5f);
        Assert.True(Alpha(_cells[2]) < Alpha(_cells[0]));    // the last one leaves first

        Pass(1);
        Assert.Equal(1, _done);
        Assert.All(_cells, cell => Assert.Equal((-100f, 0f), (cell.LocalPosition.y, Alpha(cell))));
        // Opacity 0 hides a cell only while its CanvasGroup is enabled.
        Assert.All(_cells, cell => Assert.True(cell.Owner.GetComponent<CanvasGroup>()!.Enabled));
    }
}
