using Engine;

namespace StandIns;

/// <summary>
/// A screen of the phone around a web page. Keys go to the page; a gamepad scrolls it with up and down. Below a page that
/// wants an answer, the keys that choose and press belong to the answers.
/// </summary>
public sealed class WebScreen : PhoneScreen
{
    const int LongestTitle = 32;

    PageView _view = null!;
    bool _asks;

    /// <summary>What the page posts, on the browser's thread.</summary>
    internal event Action<string>? Posted;

    internal static WebScreen OpenWhole(string address)
    {
        WebScreen screen = Open<WebScreen>("Web").Show("Page", address);
        screen.OfferClose("Bar/CloseBoard");
        screen.OfferBack("Bar/Back");
        Label name = screen.Transform.Child<Label>("Bar/Name");
        screen._view.Page?.Titled += title => App.Post(() =>
        {
            if (name != null) name.Text = title.Length > LongestTitle ? title[..LongestTitle] + "…" : title;
        });
        return screen;
    }

    /// <param name="pixels">From the upper left of the screen.</param>
    internal static WebScreen OpenInset(string address, Rect pixels)
    {
        WebScreen screen = Open<WebScreen>("WebInset", pauses: false).Show("Page", address);
        screen.OfferClose("Page/CloseBoard");
        Transform page = screen._view.Transform;
        page.AnchorMin = new Vector2(pixels.x / Device.Width, 1 - (pixels.y + pixels.height) / Device.Height);
        page.AnchorMax = new Vector2((pixels.x + pixels.width) / Device.Width, 1 - pixels.y / Device.Height);
        return screen;
    }

    internal static WebScreen OpenQuestion(string address, string[] choices, Action<int> chosen)
    {
        WebScreen screen = Open<WebScreen>("WebQuestion", pauses: false).Show("Sheet/Page", address);
        screen.OfferBack("Sheet/Back");
        screen.Offer(choices, chosen);
        screen._asks = true;
        return screen;
    }

    WebScreen Show(string place, string address)
    {
        _view = Transform.Find(place)!.Owner.AddComponent<PageView>();
        _view.Show(address);
        _view.Touched += TypeHere;
        TypeHere();     // the page may have chosen a field itself
        _view.Page?.Posted += text => Posted?.Invoke(text);
        return this;
    }

    static void TypeHere() => Input.TypeInto(new Rect(Input.Pointer, Vector2.one));

    void OfferClose(string button)
    {
        Back = Close;
        Transform.Child<Button>(button).Clicked.Add(Close);
        _view.Page?.Closed += () => App.Post(Close);
    }

    void OfferBack(string button) => Transform.Child<Button>(button).Clicked.Add(() => _view.Page?.GoBack());

    public override void TakeKey(Key key)
    {
        if (key is Key.Escape or Key.AcBack || _view.Page == null || (_asks && key is Key.Tab or Key.Left or Key.Right or Key.Return or Key.KpEnter)) base.TakeKey(key);
        else _view.Press(key);
    }

    public override void TakeText(string text) => _view.Page?.Type(text);

    public override void TakeButton(PadButton button)
    {
        if (button is PadButton.DPadUp or PadButton.DPadDown) _view.Leaf(button == PadButton.DPadUp ? -1 : 1);
        else base.TakeButton(button);
    }

    protected override void OnDisabled()
    {
        if (Input.Taker is WebScreen other && other != this) TypeHere();
        else Input.TypeInto(null);
    }
}
