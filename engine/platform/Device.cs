namespace Engine;

public enum PlatformKind { Windows, Editor, Android, IPhone, Mac, Switch, Other }

public enum Reachability { None, Carrier, Local }

public enum BatteryState { Unknown, Charging, Discharging, NotCharging, Full }

public class DeviceFacts
{
    public virtual string Model { get; } = default!;
    public virtual string Name { get; } = default!;
    public virtual string UniqueId { get; } = default!;
    public virtual string System { get; } = default!;
    public virtual string Language { get; } = default!;
    public virtual string Processor { get; } = default!;
    public virtual string Graphics { get; } = default!;
    public virtual int ProcessorCount { get; } = default!;
    public virtual int ProcessorMHz { get; } = default!;
    public virtual int MemoryMB { get; } = default!;
    public virtual float BatteryLevel { get; } = default!;
    public virtual BatteryState BatteryState { get; } = default!;
    public virtual Reachability Reachability { get; } = default!;
}

public static class Device
{
    public static DeviceFacts Facts { get; set; } = default!;
    public static int Width { get; } = default!;
    public static int Height { get; } = default!;
    public static Rect SafeArea { get; } = default!;
    public static bool StayAwake { get; set; } = default!;
    public static bool AllowPortrait { get; set; } = default!;
    public static bool AllowLandscape { get; set; } = default!;
    public static string Clipboard { get; set; } = default!;
    // web and store addresses only, never through a shell
    public static Action<string> OpenAddress { get; set; } = default!;
    // title, text, buttons; answers the button's place
    public static Action<string, string, string[], Action<int>> ShowMessage { get; set; } = default!;
}
