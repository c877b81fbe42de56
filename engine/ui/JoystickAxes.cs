namespace Engine;

/// <summary>The directions in which an on-screen joystick can be moved.</summary>
public enum JoystickAxes { Both, Horizontal, Vertical }
