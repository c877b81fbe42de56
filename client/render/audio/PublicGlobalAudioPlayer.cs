using Engine;

namespace VTPublic;

/// <summary>Plays one interface sound at a time on an object of its own, so that it outlives the panel that started it.</summary>
public class PublicGlobalAudioPlayer : MonoSingleton<PublicGlobalAudioPlayer>
{
    const string prefabName = "prefab/PublicSoundPlayer";

    readonly PubLog logger = new("PublicSoundPlayer");

    public SceneObject? soundPlayer { get; set; }

    public bool isAudioEnabled { get; set; } = true;

    public override void Init()
    {
        soundPlayer = Scene.Find(prefabName);
        if (soundPlayer != null) return;

        SceneObject? template = PubABManager.Load<SceneObject>("com.vantor.baselogic", prefabName, "prefab");
        if (template == null) throw new FileNotFoundException("The sound player's template is missing", prefabName);

        soundPlayer = Copy(template);
        soundPlayer.Name = prefabName;
        soundPlayer.KeepOverLoads = true;
        soundPlayer.Active = true;
    }

    /// <summary>Takes over the sound and all its settings.</summary>
    public bool LoadNewAudio(AudioSource? audio2Load)
    {
        if (audio2Load == null)
        {
            logger.Warning("Global sound player is loading a null audio source");
            return false;
        }
        AudioSource? player = Player;
        if (player == null)
        {
            logger.Warning("missing audio source component");
            return false;
        }

        player.Clip = audio2Load.Clip;
        player.Bus = audio2Load.Bus;
        player.Mute = audio2Load.Mute;
        player.PlayOnStart = audio2Load.PlayOnStart;
        player.Loop = audio2Load.Loop;
        player.Priority = audio2Load.Priority;
        player.Volume = audio2Load.Volume;
        player.Pitch = audio2Load.Pitch;
        player.Pan = audio2Load.Pan;
        player.Spatial = audio2Load.Spatial;
        return true;
    }

    public void PlayCurrentAudio()
    {
        if (!isAudioEnabled) return;

        if (Player is { } player) player.Play();
        else logger.Warning("Cannot play null audio source, please LoadNewAudio before PlayCurrentAudio");
    }

    [Living] AudioSource? Player => soundPlayer.Living()?.GetComponent<AudioSource>();
}
