/*
 * Shows a browser page in a RawImage and passes pointer and keys on to it. Show puts up a notice
 * and, where a browser is found, makes the WebPage; OnFrame then opens it at the rectangle's size,
 * keeps that size up to date, reports pointer moves and takes over the newest picture. The page's
 * events come on the browser's thread, so its troubles go through App.Post before they touch the
 * notice.
 */
using Engine;

namespace StandIns;

/// <summary>Shows a web page in its rectangle and hands it the pointer: a tap clicks, a drag or the wheel scrolls.</summary>
public sealed class PageView : Component, IPointerClick, IDrag, IWheel
{
    const float Notch = 100;    // pixels that a step of the wheel scrolls

    /// <summary>None where the address can't be shown.</summary>
    public WebPage? Page { get; private set; }

    /// <summary>The page's place on the screen, in pixels.</summary>
    public Rect Area { get; private set; }

    internal event Action? Touched;

    RawImage _image = null!;
    Picture? _picture;
    string _address = "";
    bool _opened;

    internal void Show(string address)
    {
        (_address, _image) = (address, Owner.GetComponent<RawImage>()!);
        // The address must pass here first, as the branches below build a Uri from it, which
        // throws on a malformed one.
        if (!WebPage.IsWeb(address)) Notice("只能打开网页链接");
        else if (BrowserPipe.Find() is not { } program)
            Notice($"显示网页需要安装 {BrowserPipe.Package}\n{new Uri(address).GetLeftPart(UriPartial.Path)}", "用系统浏览器打开", () => Device.OpenAddress(address));
        else
        {
            Notice("正在加载…");
            Page = new WebPage(program, new Uri(address));
            // Ready is read when the posted action runs, not when the trouble arises. Once the
            // browser has ended it is false, so no reload is offered.
            Page.Trouble += why => App.Post(() => Notice(why, "重新加载", Page.Ready ? Page.Reload : null));
            Page.Said += text => Banner.Show("网页", text, isOver: () => !IsAlive(this));
        }
    }

    /// <summary>Stands in place of the page; an empty text gives way to it again.</summary>
    void Notice(string text, string action = "", Action? act = null)
    {
        // A posted notice can arrive after the view was destroyed.
        if (!IsAlive(this)) return;

        Transform notice = Transform.Child<Transform>("Notice");
        notice.Owner.Active = text != "";
        notice.Child<Label>("Text").Text = text;
        notice.Child<Label>("Action/Text").Text = action;
        Button button = notice.Child<Button>("Action");
        button.Owner.Active = act != null;
        // The same button serves each notice, so the previous action would otherwise run too.
        button.Clicked.Clear();
        if (act != null) button.Clicked.Add(act);
    }

    readonly Vector3[] _corners = new Vector3[4];
    Vector2 _pointer;

    protected override void OnFrame()
    {
        if (Page == null) return;

        Fit(Page);
        // Comes after Fit, since OnPage reckons with Area. A resting pointer sends nothing.
        if (Input.Pointer != _pointer) Page.Point(OnPage(_pointer = Input.Pointer));
        if (Page.TakePicture() is not { } decoded) return;

        if (_picture == null) _image.Texture = _picture = new Picture(1, 1);
        _picture.Replace(decoded);
    }

    void Fit(WebPage page)
    {
        // Until the page is ready a new size would not be sent. Area stays as it was, so the
        // change is still noticed later.
        if (_opened && !page.Ready) return;

        Transform.GetCorners(_corners);
        var area = Rect.MinMaxRect(_corners[0].x, _corners[0].y, _corners[2].x, _corners[2].y);
        if (_opened && area == Area) return;

        Area = area;
        int width = Math.Max(1, (int)MathF.Round(area.width)), height = Math.Max(1, (int)MathF.Round(area.height));
        if (_opened) page.Resize(width, height);
        else Open(page, width, height);
        // Set as soon as opening starts, not when it is done; otherwise the next frame would open
        // the page again.
        _opened = true;
    }

    /// <summary>Apart, since the lambda's variables would be allocated in each frame.</summary>
    void Open(WebPage page, int width, int height) => Task.Run(() => page.Open(_address, width, height));

    /// <summary>
    /// Screen y grows upwards, page y downwards. With Area.y 100 and height 400, a screen y of 450
    /// becomes 50.
    /// </summary>
    Vector2 OnPage(Vector2 screen) => new(screen.x - Area.x, Area.y + Area.height - screen.y);

    public void OnPointerClick(PointerEvent? e)
    {
        // The release after a drag has already scrolled and must not click as well.
        if (e == null || e.Dragging) return;

        Page?.Click(OnPage(e.Position), e.ClickCount);
        Touched?.Invoke();
    }

    public void OnDrag(PointerEvent? e)
    {
        // Stays at the place of the press, so what was under it goes on scrolling. Dragging up by
        // 10 gives a deltaY of 10: the content follows the pointer.
        if (e != null) Page?.Scroll(OnPage(e.PressPosition), new Vector2(-e.Delta.x, e.Delta.y));
    }

    public void OnWheel(PointerEvent? e)
    {
        if (e != null) Page?.Scroll(OnPage(e.Position), new Vector2(e.Wheel.x, -e.Wheel.y) * Notch);
    }

    /// <summary>Half a page down, or up with -1.</summary>
    internal void Leaf(int way) => Page?.Scroll(new Vector2(Area.width, Area.height) / 2, new Vector2(0, way * Area.height / 2));

    /// <summary>
    /// Return and KpEnter share the name "Enter", for which WebPage.Press adds the text of a line
    /// break.
    /// </summary>
    static readonly Dictionary<Key, (int Code, string Name)> Keys = new()
    {
        [Key.Backspace] = (8, "Backspace"),
        [Key.Tab] = (9, "Tab"),
        [Key.Return] = (13, "Enter"),
        [Key.KpEnter] = (13, "Enter"),
        [Key.PageUp] = (33, "PageUp"),
        [Key.PageDown] = (34, "PageDown"),
        [Key.End] = (35, "End"),
        [Key.Home] = (36, "Home"),
        [Key.Left] = (37, "ArrowLeft"),
        [Key.Up] = (38, "ArrowUp"),
        [Key.Right] = (39, "ArrowRight"),
        [Key.Down] = (40, "ArrowDown"),
        [Key.Delete] = (46, "Delete"),
    };

    /// <summary>Keys that edit and move; letters come as text.</summary>
    internal void Press(Key key)
    {
        bool command = Input.IsDown(Key.LCtrl) || Input.IsDown(Key.RCtrl), shift = Input.IsDown(Key.LShift) || Input.IsDown(Key.RShift);
        // The bits add up: Ctrl with Shift gives 10.
        int modifiers = (command ? 2 : 0) | (shift ? 8 : 0);
        // Pasting inserts the clipboard's text without a key event. Ctrl with a letter other than
        // V or A does nothing here.
        if (command && key == Key.V) Page?.Type(Device.Clipboard);
        else if (command && key == Key.A) Page?.Press('A', "a", modifiers);
        else if (Keys.TryGetValue(key, out var known)) Page?.Press(known.Code, known.Name, modifiers);
    }

    protected override void OnDestroyed()
    {
        Page?.Dispose();
        Destroy(_picture);
    }
}
