using Engine;
using Q7B3.Res;

namespace VTPublic.Audio;

/// <summary>Plays the sounds that the interface names.</summary>
public class SoundBankManager : MonoSingleton<SoundBankManager>
{
    AudioSource? SoundBankListener;

    /// <summary>A sound that is missing is logged.</summary>
    public void PostUIEvent(string eventName)
    {
        AudioClip? sound = ResManager.Instance.Load<AudioClip>("Sound/" + eventName);
        if (sound == null)
        {
            EngineLog.LogWarning($"There is no sound {eventName}");
            return;
        }

        if (SoundBankListener == null) SoundBankListener = Owner.AddComponent<AudioSource>();
        SoundBankListener.Clip = sound;
        SoundBankListener.Play();
    }
}
