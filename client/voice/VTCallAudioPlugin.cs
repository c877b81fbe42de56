namespace VTPublic.VTCall;

/// <summary>The game calls it around the voice engine's start, for the sake of the sound engine's device.</summary>
public class VTCallAudioPlugin : MonoSingleton<VTCallAudioPlugin>
{
    const int Failed = 2;

    static readonly PubLog m_logger = new("vtcallaudioplugin");

    /// <summary>A result for the next fixed step; 0 is none.</summary>
    public static int callbackret;

    public Action<int>? wakeUPCallback;

    string? m_deviceName = "";

    /// <summary>Voice and game share one mixer, so there is nothing to put back.</summary>
    public void SetSoundBankToDefDevice() { }

    public void StopSoundEngineAndSetDevice(string? deviceName) => m_deviceName = deviceName;

    public void StartPluginAfterInitVTCall(int VTCallIntRes)
    {
        if (VTCallIntRes == 0 && !string.IsNullOrEmpty(m_deviceName)) return;

        m_logger.Error(VTCallIntRes != 0 ? "VTCallPlugin : InitVTCall Failed ! " : "VTCallPlugin : DeviceName Is Empty! ");
        wakeUPCallback?.Invoke(Failed);
    }

    protected override void OnFixedStep()
    {
        if (Interlocked.Exchange(ref callbackret, 0) is not 0 and int result) wakeUPCallback?.Invoke(result);
    }
}
