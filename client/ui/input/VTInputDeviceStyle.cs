/// <summary>The family of gamepads whose hints are shown; Null without a gamepad.</summary>
public enum VTInputDeviceStyle { Unknown, Xbox, PS, Nintendo, Null }
