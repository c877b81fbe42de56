using Engine;

namespace StandIns;

/// <summary>The phone's own screens. They lie over the game, which stands behind them as it does on a phone.</summary>
static class PhoneScreen
{
    internal static void Ask(string title, string text, string[] choices, Action<int> chosen) => App.Post(() => Open("Phone/Question", title, text, choices, chosen));

    internal static void List(string title, string text, string[] choices, Action<int> chosen) => App.Post(() => Open("Phone/List", title, text, choices, chosen));

    static void Open(string template, string title, string text, string[] choices, Action<int> chosen)
    {
        SceneObject screen = EngineObject.Copy(Bundle.BuiltIn.Load<SceneObject>(template)!);
        screen.KeepOverLoads = true;
        Transform plate = screen.Transform.Child<Transform>("Plate");
        plate.Child<Label>("Title").Text = title;
        plate.Child<Label>("Text").Text = text;
        Button first = plate.Child<Button>("Choices/Choice");
        for (int i = 0; i < choices.Length; i++)
        {
            int place = i;
            Button button = i == 0 ? first : EngineObject.Copy(first, first.Transform.Parent);
            button.Transform.Child<Label>("Text").Text = choices[i];
            button.Clicked.Clear();
            button.Clicked.Add(() =>
            {
                EngineObject.Destroy(screen);
                Cover(false);
                chosen(place);
            });
        }
        Cover(true);
    }

    static void Cover(bool covered)
    {
        App.SetFocus(!covered);
        App.SetPause(covered);
    }
}
