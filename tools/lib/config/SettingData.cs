namespace GameTool;

/// <summary>A limit that can be switched off.</summary>
public class SettingData<T>
{
    public bool IsEnableFormat;
    public T? Value;

    public SettingData() { }

    public SettingData(T value) => Value = value;

    /// <summary>For a limit of bools, too, a single argument is the switch and not the value.</summary>
    public SettingData(bool isEnable) => IsEnableFormat = isEnable;

    public SettingData(bool isEnable, T value) => (IsEnableFormat, Value) = (isEnable, value);
}
