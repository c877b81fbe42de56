namespace GameTests;

public sealed partial class Player
{
    /// <summary>Presses what leads back or onward until he is in the hall, with nothing over it. The run fails on a screen that has no such way.</summary>
    public Player GoHome()
    {
        const int MostTries = 80;

        var tried = new List<string>();
        while (!Ask(() => IsHome))
        {
            Assert.True(tried.Count < MostTries, $"No way leads to the hall from: {string.Join(" | ", Texts)}\nTried: {string.Join(", ", tried.TakeLast(12))}");
            int turn = tried.Count;
            tried.Add(Ask(() => TryAWayOut(turn)));
            _run.Pass(1);
            Thread.Sleep(turn);    // web pages and servers take real time
        }
        return this;
    }

    static bool IsHome => Eyes.Find("GUI_Hall/BtnMatch").Exists(Hands.Reaches) && Eyes.Find("GUI_Hall/BtnSettings").Exists(Hands.Reaches);

    // Parts of names, the most promising first.
    static readonly string[] WaysOut = ["BtnEnter", "BtnResume", "Agree", "Toggle", "Guest", "Ramdon", "Close", "Back", "Cancel", "Choice", "Confirm", "Ok"];

    static string TryAWayOut(int turn)
    {
        List<Transform> controls = Monkey.Pressable().FindAll(control => control.Owner.GetComponent<Toggle>() is var toggle && (toggle == null || !toggle.On));
        Transform[] ways = [.. WaysOut.SelectMany(way => controls.Where(control => control.Name.Contains(way, StringComparison.OrdinalIgnoreCase)))];
        if (ways.Length == 0)
        {
            Hands.Hit(Key.Escape);
            return "Escape";
        }

        // Where the best way leads in a circle, the others get their turn.
        Transform way = ways[turn < 10 ? 0 : new Random(turn).Next(ways.Length)];
        string path = Eyes.PathOf(way);
        Hands.Tap(Eyes.MiddleOf(way.Find("Off") ?? way));    // the words beside a check box may be links
        return path;
    }
}
