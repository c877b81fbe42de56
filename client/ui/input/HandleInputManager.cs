using Engine;

namespace VTPublic.UI;

/// <summary>
/// Offers the keys of a gamepad to the focus groups, those of the highest layer first; the first that uses a key ends
/// its way. Without a gamepad nothing here happens.
/// </summary>
public class HandleInputManager : Component
{
    const int AndroidHandle = 1280;    // the device code of a gamepad

    public bool restoreAfterChangeUIGroup = true;
    public string nsTexturePath = "", xboxTexturePath = "", ps4TexturePath = "";

    PlayerActions playerActions = null!;

    /// <summary>Whether a focus group forgets its control after a move or a release.</summary>
    public static bool IsRestoreAfterChangeUIGroup = true;

    /// <summary>Seconds since a stick moved the focus.</summary>
    public static float tempInterval;

    static bool banHandleInput, m_shield, _switchedOff;

    /// <summary>Stops everything, also that a lost selection is found again.</summary>
    public static void BanHandleInput(bool banInput) => banHandleInput = banInput;

    /// <summary>No further key is passed on, not even of this frame, until <see cref="CancelShield"/>.</summary>
    public static void ShieldInput() => m_shield = true;

    public static void CancelShield() => m_shield = false;

    /// <summary>Switched off, gamepads stay plugged in but press nothing.</summary>
    public static void InputControlSwitch(bool isOn) => _switchedOff = !isOn;

    protected override void OnCreated()
    {
        LoadBlueType();
        playerActions = PlayerActions.CreateWithDefaultBindings();
        IsRestoreAfterChangeUIGroup = restoreAfterChangeUIGroup;
        HandleBind.SetCurPlatTexturePath(nsTexturePath, xboxTexturePath, ps4TexturePath);
    }

    protected override void OnPause(bool paused) => LoadBlueType();

    static readonly List<int> curActiveBones = [];
    static int _padsThen;

    /// <summary>Asks which devices are gamepads: some phones report their buttons as one.</summary>
    public static void LoadBlueType()
    {
        _padsThen = Input.Gamepads.Count;
        curActiveBones.Clear();
        int[]? devices = Java.Class("com.vantor.identifyhandle.Identifyhandle").Call<int[]?>("CheckIsHandle");
        if (devices != null) curActiveBones.AddRange(devices.Where(device => device == AndroidHandle));
    }

    public static bool IsActiveHandle()
    {
        if (Input.Gamepads.Count != _padsThen) LoadBlueType();
        return Input.Gamepads.Count > 0 && curActiveBones.Contains(AndroidHandle);
    }

    public static VTInputDeviceStyle GetControllerStyle() => !IsActiveHandle() ? VTInputDeviceStyle.Null : Input.Gamepads[0].Family switch
    {
        PadFamily.Unknown => VTInputDeviceStyle.Unknown,
        PadFamily.PlayStation => VTInputDeviceStyle.PS,
        PadFamily.Nintendo => VTInputDeviceStyle.Nintendo,
        _ => VTInputDeviceStyle.Xbox,
    };

    protected override void OnFrame()
    {
        if (_switchedOff || GetControllerStyle() == VTInputDeviceStyle.Null) return;

        playerActions.Update();
        if (banHandleInput) return;

        InvokeInput();
        SelectedInvoke();
    }

    void InvokeInput()
    {
        tempInterval += Clock.Delta;
        foreach ((PlayerAction action, string key) in playerActions.inputMap)
        {
            if (m_shield) return;

            if (action.WasPressed) HandleInvoke(key, PressEvent.WasPressed);
            if (action.IsPressed) HandleInvoke(key, PressEvent.IsPressed);
            if (action.WasReleased) HandleInvoke(key, PressEvent.WasReleased);
        }
    }

    // From the highest down. Handlers come and go while they are called, so these are replaced and never changed in place.
    static int[] layerList = [];
    static readonly Dictionary<int, Func<int, bool>[]> selectFuncDict = [];
    static readonly Dictionary<int, Func<string, int, PressEvent, bool>[]> inputFuncDict = [];

    static T[] On<T>(Dictionary<int, T[]> handlers, int layer) => handlers.TryGetValue(layer, out T[]? found) ? found : [];

    static void HandleInvoke(string eventDef, PressEvent type)
    {
        foreach (int layer in layerList)
            foreach (Func<string, int, PressEvent, bool> handler in On(inputFuncDict, layer))
                if (On(inputFuncDict, layer).Contains(handler) && handler(eventDef, layer, type)) return;
    }

    static SceneObject? selectObject;

    /// <summary>Lets the groups find a control again when the selected one was lost, or another was taken.</summary>
    static void SelectedInvoke()
    {
        SceneObject? selected = UISelection.Now;
        if (selected != null && selected.ActiveInScene && selected == selectObject) return;

        if (selected == null || !selected.ActiveInScene) UISelection.Now = null;
        AskToSelect();
        selectObject = UISelection.Now;
    }

    static void AskToSelect()
    {
        foreach (int layer in layerList)
            foreach (Func<int, bool> handler in On(selectFuncDict, layer))
                if (On(selectFuncDict, layer).Contains(handler) && handler(layer)) return;
    }

    public static void RegistSelect(int layer, Func<int, bool> selectfun)
    {
        if (!layerList.Contains(layer)) layerList = [.. layerList.Append(layer).OrderDescending()];
        selectFuncDict[layer] = [.. On(selectFuncDict, layer), selectfun];
    }

    public static void UnRegistSelect(int layer, Func<int, bool> selectfun) => Remove(selectFuncDict, layer, selectfun);

    /// <summary>Keys reach a layer only once <see cref="RegistSelect"/> has made it known.</summary>
    public static void RegistInput(int layer, Func<string, int, PressEvent, bool> inputfun) =>
        inputFuncDict[layer] = [.. On(inputFuncDict, layer), inputfun];

    public static void UnRegistInput(int layer, Func<string, int, PressEvent, bool> inputfun) => Remove(inputFuncDict, layer, inputfun);

    static void Remove<T>(Dictionary<int, T[]> handlers, int layer, T handler)
    {
        T[] all = On(handlers, layer);
        int place = Array.IndexOf(all, handler);
        if (place >= 0) handlers[layer] = [.. all[..place], .. all[(place + 1)..]];
    }

    /// <summary>Whether a stick, or the cross, points this way. At rest that is up.</summary>
    public static bool JudgeDir(Dir dir)
    {
        float left = 0, right = 0;
        for (int i = 0; i < Input.Gamepads.Count; i++)
        {
            Gamepad pad = Input.Gamepads[i];
            if (left == 0) left = Angle(pad.LeftStick + Cross(pad));
            if (right == 0) right = Angle(pad.RightStick);
        }
        return dir == (IsWithin(45) ? Dir.Right : IsWithin(135) ? Dir.Down : IsWithin(225) ? Dir.Left : Dir.Up);

        bool IsWithin(float from) => (left >= from && left <= from + 90) || (right >= from && right <= from + 90);
    }

    static Vector2 Cross(Gamepad pad) => new(
        (pad.IsDown(PadButton.DPadRight) ? 1 : 0) - (pad.IsDown(PadButton.DPadLeft) ? 1 : 0),
        (pad.IsDown(PadButton.DPadUp) ? 1 : 0) - (pad.IsDown(PadButton.DPadDown) ? 1 : 0));

    /// <summary>Degrees clockwise from straight up; 0 at rest.</summary>
    static float Angle(Vector2 way) => way == Vector2.zero ? 0 : (MathF.Atan2(way.x, way.y) * 180 / MathF.PI + 360) % 360;
}
