using Engine;

namespace StandIns;

/// <summary>A message at the top of the screen, for a while. The game goes on below it; the next one takes its place.</summary>
public sealed class Banner : Component
{
    const float Seconds = 15;    // time to type a code that it shows
    const int LongestSender = 32, LongestText = 100;

    static Banner? _shown;

    double _until;
    Func<bool>? _isOver;

    internal static bool IsShown => _shown != null;

    /// <summary>For any thread.</summary>
    /// <param name="opened">What a press does, on the main thread. Without it, presses go through to the game.</param>
    /// <param name="isOver">Asked in each frame; the message goes before its time when it says so.</param>
    public static void Show(string sender, string text, Action? opened = null, bool sound = false, Func<bool>? isOver = null) => App.Post(() =>
    {
        if (_shown != null) Destroy(_shown.Owner);

        SceneObject banner = PhoneScreen.Load("Banner");
        Button sheet = banner.Transform.Child<Button>("Sheet");
        sheet.Transform.Child<Label>("Head/Sender").Text = Shorten(sender, LongestSender);
        sheet.Transform.Child<Label>("Text").Text = Shorten(text, LongestText);
        if (opened != null) sheet.Transform.Child<Label>("Head/When").Text = "点按打开";
        sheet.Target!.RaycastTarget = opened != null;
        sheet.Clicked.Add(() =>
        {
            Destroy(banner);
            opened?.Invoke();
        });
        if (sound) sheet.Owner.GetComponent<AudioSource>()!.Play();
        _shown = banner.AddComponent<Banner>();
        (_shown._until, _shown._isOver) = (Clock.RealTime + Seconds, isOver);
    });

    /// <summary>Whoever sends a long text, or one with many lines, covers no more of the game than others.</summary>
    static string Shorten(string text, int longest)
    {
        text = string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return text.Length <= longest ? text : string.Concat(text.EnumerateRunes().TakeWhile((_, place) => place < longest)) + "…";
    }

    protected override void OnFrame()
    {
        if (Clock.RealTime > _until || _isOver?.Invoke() == true) Destroy(Owner);
    }
}
