using Engine;

namespace StandIns;

/// <summary>What a phone of the middle class tells of itself, for a PC that plays one.</summary>
public class PhoneFacts : DeviceFacts
{
    public override string Model => "VT-P10";
    public override string Brand => "VT";
    public override string Locale => "zh_CN";
    public override string Name => "VT-P10";
    public override string System => "Android OS 10 / API-29 (QKQ1.190910.002)";
    public override string Processor => "ARM64 FP ASIMD AES";
    public override int ProcessorCount => 8;
    public override int ProcessorMHz => 2200;
    public override int MemoryMB => 4000;
    public override float BatteryLevel => 0.8f;
    public override BatteryState BatteryState => BatteryState.Discharging;
}

/// <summary>The same for the phone that has the App Store.</summary>
public sealed class IPhoneFacts : PhoneFacts
{
    public override string Model => "iPhone12,1";
    public override string Name => "iPhone";
    public override string System => "iOS 16.4";
    public override int ProcessorCount => 6;
}
