namespace Engine;

/// <summary>
/// The keys by what stands on them in the player's layout. The values are the window library's, so a key missing here
/// still has its own.
/// </summary>
public enum Key : uint
{
    Unknown = 0,
    Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32,
    Apostrophe = 39, Comma = 44, Minus, Period, Slash,
    Number0 = 48, Number1, Number2, Number3, Number4, Number5, Number6, Number7, Number8, Number9,
    Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash, RightBracket, Grave = 96,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,

    // These have no character; the library adds this bit to the place on the keyboard.
    CapsLock = 1 << 30 | 57, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    PrintScreen, ScrollLock, Pause, Insert, Home, PageUp,
    End = 1 << 30 | 77, PageDown, Right, Left, Down, Up,
    NumLockClear, KpDivide, KpMultiply, KpMinus, KpPlus, KpEnter,
    Kp1, Kp2, Kp3, Kp4, Kp5, Kp6, Kp7, Kp8, Kp9, Kp0, KpPeriod,
    Application = 1 << 30 | 101,
    LCtrl = 1 << 30 | 224, LShift, LAlt, LGui, RCtrl, RShift, RAlt, RGui,
    AcBack = 1 << 30 | 282,     // a phone's back button
}
