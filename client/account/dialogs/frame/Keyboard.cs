using Client;
using Engine;

namespace VTPublic.YhSdk;

/// <summary>Tells the panel above it while its field has the keys.</summary>
public class InputFieldFocused : Component
{
    InputField inputField = null!;
    InputFieldSlideScreen? slideScreen;

    protected override void OnStarted() => (inputField, slideScreen) = (Owner.GetComponent<InputField>()!, Owner.FindAbove<InputFieldSlideScreen>());

    protected override void OnFrame()
    {
        if (inputField.Focused && slideScreen != null) (slideScreen.InputFieldActive, slideScreen.childRectTrans) = (true, Transform);
    }
}

/// <summary>Lifts its panel as far as it takes to see the field above the phone's keyboard.</summary>
public class InputFieldSlideScreen : Component
{
    /// <summary>Holds for one frame.</summary>
    [NotStored] public bool InputFieldActive;
    [NotStored] public Transform? childRectTrans;

    Canvas canvas = null!;
    Vector2 originAnchoredPostion;
    bool _lifted;

    protected override void OnStarted() => (canvas, originAnchoredPostion) = (Owner.FindAbove<Canvas>()!, Transform.AnchoredPosition);

    protected override void OnAfterFrame()
    {
        if (!YHConfig.EnableAdjustWithScreenKeyboard) return;
        if (_lifted && !InputFieldActive && IsPressed) return;    // the press that ended the typing would miss what it is meant for

        if (_lifted) Transform.AnchoredPosition = originAnchoredPostion;
        _lifted = InputFieldActive && childRectTrans != null && NativeKeyboard.KeyboardVisible && Lift(childRectTrans.GetScreenRect(canvas));
        InputFieldActive = false;
    }

    static bool IsPressed => Input.Touches.Count > 0 || Input.IsDown(PointerButton.Left);

    bool Lift(Rect field)
    {
        float below = Device.Height - (field.y + field.height);
        float keyboard = NativeKeyboard.GetKeyboardHeight() * (OnAndroid ? 1.25f : 1);    // its line of suggestions is not in the height
        if (keyboard <= below) return false;

        Transform.AnchoredPosition += Vector2.up * ((keyboard - below) / Device.Height * canvas.Transform.Rect.height + GetOffsetByPlatform());
        return true;
    }

    static bool OnAndroid => App.Options.Platform == PlatformKind.Android;

    public static int GetOffsetByPlatform() => OnAndroid ? 30 : 10;
}

public static class NativeKeyboard
{
    static bool _keyboardVisible;

    /// <summary>A phone knows it; elsewhere it is what was set.</summary>
    public static bool KeyboardVisible
    {
        get => App.Options.Platform is PlatformKind.Android or PlatformKind.IPhone ? InputField.Keyboard?.Active == true : _keyboardVisible;
        set => _keyboardVisible = value;
    }

    /// <summary>Pixels. An iPhone moves the picture by itself.</summary>
    public static int GetKeyboardHeight() => App.Options.Platform switch
    {
        PlatformKind.Android => Device.Height - VisibleHeight(),
        PlatformKind.Editor => SimulatedHeight(Scene.Find("Keyboard")),
        _ => 0,
    };

    static int VisibleHeight()
    {
        Java frame = Java.Class("android.graphics.Rect").New();
        AndroidActivity.Current.Get<Java>("player").Call<Java>("getView").Call("getWindowVisibleDisplayFrame", frame);
        return frame.Call<int>("height");
    }

    static int SimulatedHeight(SceneObject? keyboard) =>
        keyboard == null ? 0 : (int)(keyboard.Transform.Rect.height / keyboard.FindAbove<Canvas>()!.Transform.Rect.height * Device.Height);
}

public static class RectTransformExtension
{
    static readonly Vector3[] Corners = new Vector3[4];

    /// <summary>In pixels, with y counted down from the top of the screen.</summary>
    public static Rect GetScreenRect(this Transform rectTransform, Canvas canvas)
    {
        rectTransform.GetCorners(Corners);
        Vector2 upperLeft = FromTop(Corners[1], canvas.Camera), lowerRight = FromTop(Corners[3], canvas.Camera);
        return new Rect(upperLeft, lowerRight - upperLeft);
    }

    static Vector2 FromTop(Vector3 world, Camera? camera)
    {
        Vector3 screen = camera.Living()?.WorldToScreen(world) ?? world;
        return new Vector2(screen.x, Device.Height - screen.y);
    }
}
