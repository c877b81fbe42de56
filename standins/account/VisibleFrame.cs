using Engine;

namespace StandIns;

/// <summary>The game's view on the phone's screen.</summary>
public sealed class PlayerView
{
    /// <summary>Pixels that the keyboard takes while it is up.</summary>
    public static int KeyboardHeight { get; set; } = 300;

    public PlayerView getView() => this;

    public void getWindowVisibleDisplayFrame(VisibleFrame frame) => frame.Height = Device.Height - (InputField.Keyboard?.Active == true ? KeyboardHeight : 0);
}

/// <summary>android.graphics.Rect, as far as it is asked.</summary>
public sealed class VisibleFrame
{
    internal int Height;

    public int height() => Height;
}
