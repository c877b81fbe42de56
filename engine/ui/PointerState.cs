/*
 * Turns the moves, presses and releases of one pointer into calls to the handlers of the objects
 * under it. Press settles who may get the click, the drag and the release, Move hovers and drags,
 * and Release ends it all in a fixed order. Press, Release and Scroll take the place from the last
 * Move, so that has to come first. One Event object is shared by all calls and changes between
 * them.
 */
namespace Engine;

/// <summary>What a finger or a mouse button is at: over which object, pressing, dragging.</summary>
sealed class PointerState(int finger, PointerButton button)
{
    const float DragDistance = 10;          // pixels
    const double ClickPause = 0.3;          // seconds between two clicks that count together
    const float ClickScatter = 1 / 15f;     // of the screen's height between them, as fingers are no mice

    internal readonly PointerEvent Event = new() { Finger = finger, Button = button };

    /// <summary>
    /// The last two are chosen at the press and hold until the release, wherever the pointer goes.
    /// </summary>
    SceneObject? _hovered, _clickable, _dragged;
    Vector2 _at;
    bool _down;

    internal bool IsDown => _down;

    /// <summary>Moves on, to where it already is if only what lies below it has changed.</summary>
    internal void Move(Vector2 at)
    {
        // Taken before _at is overwritten. A repeated place gives zero, which renews the hover but
        // drags nothing.
        Event.Delta = at - _at;
        Event.Position = _at = at;
        Event.Hit = HitTest.First(at, out _);
        if (Event.Button == PointerButton.Left) Hover(Event.Hit);    // one mouse, one place
        if (_down && Event.Delta != Vector2.zero) Drag();
    }

    void Hover(SceneObject? hit)
    {
        SceneObject? enter = Handlers.Find<IPointerEnter>(hit), exit = Handlers.Find<IPointerExit>(hit);
        // An object may handle only one of the two. If both are found, exit counts only where it
        // lies below enter, so the inner object is the hovered one.
        SceneObject? target = enter == null || (exit != null && exit.Transform.IsBelow(enter.Transform)) ? exit : enter;
        if (target == _hovered) return;

        Handlers.Call<IPointerExit, PointerEvent>(_hovered, Event, static (handler, e) => handler.OnPointerExit(e));
        // Set before the enter call, so that a handler which causes another Hover meets the new
        // state.
        _hovered = target;
        Handlers.Call<IPointerEnter, PointerEvent>(target, Event, static (handler, e) => handler.OnPointerEnter(e));
    }

    internal void Leave() => Hover(null);

    internal void Press()
    {
        _down = true;
        // Tested afresh, as the objects may have changed since the last move.
        SceneObject? hit = Event.Hit = HitTest.First(_at, out Camera? camera);
        Event.PressPosition = _at;
        Event.PressCamera = camera;
        Event.Dragging = Event.DragsAtOnce = Event.Used = false;
        if (Event.Button == PointerButton.Left) SelectAt(hit);

        // Each search starts from the same hit but may end at another object, such as a button for
        // the click and the list around it for the drag.
        _clickable = Handlers.Find<IPointerClick>(hit);
        _dragged = Handlers.Find<IDrag>(hit);
        Event.Pressed = Handlers.Find<IPointerDown>(hit);
        Handlers.Call<IPointerDown, PointerEvent>(Event.Pressed, Event, static (handler, e) => handler.OnPointerDown(e));
        Handlers.Call<IDragReady, PointerEvent>(_dragged, Event, static (handler, e) => handler.OnDragReady(e));
    }

    static void SelectAt(SceneObject? hit)
    {
        // Without a hit, or without a Control found from it, null is selected.
        EventSystem.Current?.Select(hit.Living()?.FindAbove<Control>()?.Owner);
    }

    void Drag()
    {
        if (_dragged == null) return;

        if (!Event.Dragging)
        {
            // A shift of 6 and 8 pixels is a distance of 10 and starts the drag, 6 and 7 isn't
            // enough. Once begun, the drag goes on even back at the start.
            if (!Event.DragsAtOnce && Vector2.Distance(_at, Event.PressPosition) < DragDistance) return;

            BeginDrag();
        }
        Handlers.Call<IDrag, PointerEvent>(_dragged, Event, static (handler, e) => handler.OnDrag(e));
    }

    void BeginDrag()
    {
        // Whoever is pressed inside something that moves is let go, and gets no click
        if (Event.Pressed != _dragged) EndPress();
        // An object that takes both keeps its click, and gets it if the release is over it too.
        if (_clickable != _dragged) _clickable = null;
        (Event.Dragging, Event.ClickCount) = (true, 1);
        Handlers.Call<IDragBegin, PointerEvent>(_dragged, Event, static (handler, e) => handler.OnDragBegin(e));
    }

    void EndPress()
    {
        Handlers.Call<IPointerUp, PointerEvent>(Event.Pressed, Event, static (handler, e) => handler.OnPointerUp(e));
        // Forgotten here, so that the release after a drag doesn't tell the same object twice.
        Event.Pressed = null;
    }

    internal void Release()
    {
        if (!_down) return;

        _down = false;
        SceneObject? hit = Event.Hit = HitTest.First(_at, out _);
        EndPress();
        // The release must find the same click handler as the press did. Dragging is still set, so
        // the handler can tell a click that ends a drag.
        if (_clickable != null && _clickable == Handlers.Find<IPointerClick>(hit)) Click(_clickable);
        if (Event.Dragging) EndDrag(hit);
        _clickable = _dragged = null;
    }

    void EndDrag(SceneObject? hit)
    {
        // The drop comes before the drag's end, so the receiver acts while the dragged object has
        // not yet been told to finish.
        Handlers.Call<IDrop, PointerEvent>(Handlers.Find<IDrop>(hit), Event, static (handler, e) => handler.OnDrop(e));
        Handlers.Call<IDragEnd, PointerEvent>(_dragged, Event, static (handler, e) => handler.OnDragEnd(e));
        Event.Dragging = false;
    }

    SceneObject? _lastClicked, _lastPage;
    double _lastClick;
    Vector2 _lastPlace;

    void Click(SceneObject target)
    {
        bool soon = Clock.RealTime - _lastClick < ClickPause, again = soon && target == _lastClicked;
        // In a window 900 high, a second click within 60 pixels and 0.3 seconds is swallowed if
        // the page has changed. The remembered click stays as it was, so the pause isn't
        // prolonged.
        if (soon && !again && Vector2.Distance(_at, _lastPlace) < Window.Height * ClickScatter && IsLastPageGone()) return;

        Event.ClickCount = again ? Event.ClickCount + 1 : 1;
        (_lastClicked, _lastClick, _lastPlace) = (target, Clock.RealTime, _at);
        _lastPage = target.FindAbove<DragArea>()?.Owner ?? target;      // a list may be filled anew, and is the same page still
        Handlers.Call<IPointerClick, PointerEvent>(target, Event, static (handler, e) => handler.OnPointerClick(e));
    }

    /// <summary>Another page has come where the last click was, under a double click that was not meant for it.</summary>
    bool IsLastPageGone()
    {
        SceneObject? now = HitTest.First(_lastPlace, out _);
        // Gone means that nothing is hit there now, that the page no longer exists, or that the
        // hit lies outside it.
        return now == null || _lastPage == null || (now != _lastPage && !now.Transform.IsBelow(_lastPage.Transform));
    }

    internal void Scroll(Vector2 notches)
    {
        Event.Wheel = notches;
        SceneObject? target = Handlers.Find<IWheel>(HitTest.First(_at, out _));
        Handlers.Call<IWheel, PointerEvent>(target, Event, static (handler, e) => handler.OnWheel(e));
        // Cleared at once, or later events would still carry the notches.
        Event.Wheel = default;
    }
}
