/*
 * Steers by looking again after each move: WayTo measures from the selected control to the target,
 * and PadTo presses the cross until that is zero.
 */
namespace GameTests;

public sealed partial class Player
{
    /// <summary>Moves the gamepad's focus to a control with the cross, as one who sees where it is.</summary>
    public Player PadTo(string what)
    {
        const int MostMoves = 20;

        Reach(what);
        Sticks(Vector2.zero).Hesitate();
        for (int moves = 0; Ask(() => WayTo(what)) is var way && way != Vector2.zero; moves++)
        {
            Assert.True(moves < MostMoves, $"The gamepad does not get to \"{what}\"; it is at \"{Selected}\"");
            string before = Selected;
            PadButton upOrDown = way.y > 0 ? PadButton.DPadUp : PadButton.DPadDown, sideways = way.x > 0 ? PadButton.DPadRight : PadButton.DPadLeft;
            // Sideways is tried only if the vertical press was skipped or moved nothing: a way of
            // (200, 10) goes right at once.
            if (Math.Abs(way.y) > 30) Pad(upOrDown);
            if (Selected == before) Pad(sideways);
        }
        return this;
    }

    public Player PadPress(string what) => PadTo(what).Pad(PadButton.South);

    static Vector2 WayTo(string what)
    {
        SceneObject? selected = EventSystem.Current!.Selected;
        // Not a distance, only non-zero: 1 is under 30, so PadTo presses left.
        if (selected == null) return Vector2.up;

        return Eyes.Find(what).Exists(place => place == selected.Transform || place.IsBelow(selected.Transform)) ? Vector2.zero
            : Hands.AimAt(what).At - Eyes.MiddleOf(selected.Transform);
    }
}
