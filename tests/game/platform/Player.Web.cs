using System.Text.Json;
using StandIns;

namespace GameTests;

// What he does on a web page of the board. Things on it are named by their whole text, their placeholder or their name.
public sealed partial class Player
{
    static PageView? View => Scene.FindComponents<PageView>().LastOrDefault();

    /// <summary>Empty while there is no page, or it is just changing.</summary>
    static string OnPage(string script)
    {
        Task<System.Text.Json.Nodes.JsonNode?>? answer = View != null && View.Page is { Ready: true } page ? page.Evaluate(script) : null;
        return answer != null && Task.WaitAny([answer], 2000) == 0 && answer.IsCompletedSuccessfully ? $"{answer.Result}" : "";
    }

    public string PageText => Ask(() => OnPage("document.body?.innerText"));

    /// <summary>Pixels.</summary>
    public int PageScroll => int.TryParse(Ask(() => OnPage("Math.round(scrollY)")), out int pixels) ? pixels : 0;

    /// <summary>Until the page says this and is on the screen.</summary>
    public Player WaitForPage(string text)
    {
        Wait(() => PageText.Contains(text, StringComparison.Ordinal) && Ask(() => View!.Owner.GetComponent<RawImage>()!.Texture != null), () => $"The page never said \"{text}\", but \"{PageText}\"");
        return this;
    }

    /// <summary>Turns the wheel until it is in sight.</summary>
    public Player PressOnPage(string what)
    {
        string script = $$"""
            (what => {
              const box = [...document.querySelectorAll('a, button, input, textarea, label, select, select:open option')]
                .find(each => [each.innerText, each.placeholder, each.name].includes(what))?.getBoundingClientRect();
              return box ? [box.x + box.width / 2, box.y + box.height / 2].map(Math.round).join() : '';
            })({{JsonSerializer.Serialize(what)}})
            """;
        Vector2? before = null, now = null;
        Wait(() =>
        {
            (before, now) = (now, Ask(() => AimOnPage(script)));
            return now != null && now == before;
        }, () => $"\"{what}\" can't be pressed on the page \"{PageText}\"");
        return Hesitate().Tap(now!.Value);
    }

    /// <summary>Presses a field, and types when it has the keys.</summary>
    public Player TypeOnPage(string field, string text) => PressOnPage(field).Until(() => OnPage("document.activeElement.localName") is "input" or "textarea").Type(text);

    /// <summary>Where the thing stood at the last turn of the wheel, and how often it has been seen there since.</summary>
    static (int Y, int Looks) _turned;

    static Vector2? AimOnPage(string script)
    {
        if (OnPage(script).Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToArray() is not [int x, int y]) return null;

        Rect area = View!.Area;
        if (y > 0 && y < area.height) return new Vector2(area.x + x, area.y + area.height - y);

        // One turn at a time: those still on their way would move the thing from under the press.
        const int LooksForATurn = 50;
        _turned = (y, _turned.Y == y ? (_turned.Looks + 1) % LooksForATurn : 0);
        if (_turned.Looks > 0) return null;

        App.Push(RawInput.Mouse(Rect.NormalizedToPoint(area, new Vector2(0.5f, 0.5f))));
        App.Push(RawInput.Wheel(new Vector2(0, -Math.Sign(y))));
        return null;
    }
}
