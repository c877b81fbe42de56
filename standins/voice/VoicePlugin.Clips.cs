/*
 * Records, plays, transcribes and transfers voice clips, with at most one recording, one
 * transcription and one playback at a time. InitVTRecord sets _folders, and while that is null,
 * starting a recording, a playback or a transfer answers NotReady. Stopping a recording gives its
 * file, or the empty text; a playback that has ended is let go by the next UpdateVTCall. Results
 * of transfers wait in a queue until PollLoadTaskVTCall takes them one by one.
 */
using Wire;

namespace StandIns;

public static partial class VoicePlugin
{
    static (string Clips, string Downloads)? _folders;

    public static int InitVTRecord(string product, string logFolder, string clipFolder, string downloadFolder, int productId)
    {
        int status = Begin("clips", product, productId, logFolder);
        if (status == Done) _folders = (clipFolder, downloadFolder);
        return status;
    }

    public static int UnInitVTRecord()
    {
        StopRecordAudioVTCall();
        StopTranscribe();
        StopPlaying();
        _folders = null;
        return Done;
    }

    public static void UpdateVTCall(float seconds)
    {
        if (_playing is { HasEnded: true }) StopPlaying();
    }

    static Recording? _recording;
    static float _recordVolume = 1;

    /// <summary>There is one format, and one mode.</summary>
    public static int RecordAudioVTCall(int format, int mode)
    {
        if (_folders is not { Clips: var folder } || _recording != null) return NotReady;

        _recording = new Recording(ClipTransfers.NewFile(folder), _recordVolume);
        return Done;
    }

    public static int IsAudioRecordingVTCall() => _recording != null ? 1 : 0;

    /// <summary>
    /// The field is emptied before End runs, so a second call finds nothing and gives the empty
    /// text.
    /// </summary>
    public static string StopRecordAudioVTCall() => Interlocked.Exchange(ref _recording, null)?.End() ?? "";

    public static int AdjustAudioRecordVolVTCall(float volume)
    {
        _recordVolume = volume;
        _recording?.Capture.Volume = volume;
        return Done;
    }

    /// <summary>The level of the moment, from 0 to 1.</summary>
    /// <param name="kind">1 for what is recorded, 2 for what is played.</param>
    public static float RecordAudioVolumeVTCall(int kind) => (kind == 1 ? _recording?.Capture.Level : _playing?.Level) ?? 0;

    static LiveText? _liveText;

    /// <summary>
    /// Needs a running recording, but may come late: LiveText sends from the first packet, so what
    /// was recorded earlier is sent too.
    /// </summary>
    public static int StartTranscribe(string address)
    {
        // The old transcription ends even if the new address is then turned down or nothing is
        // being recorded.
        End(ref _liveText);
        return Uri.TryCreate(address, UriKind.Absolute, out Uri? service) && service.Scheme is "ws" or "wss"
            ? With(_recording, recording => _liveText = new LiveText(service, recording))
            : NoSuchThing;
    }

    public static int StopTranscribe() => With(_liveText, _ => End(ref _liveText));

    static ClipPlayback? _playing;
    static float _playVolume = 1, _speakerVolume = 1;

    /// <param name="position">Milliseconds, as all positions.</param>
    public static int PlayAudioVTCall(string file, int position, string checkCode)
    {
        if (_folders == null) return NotReady;

        // What is playing stops even if Read then gives null and the answer is NoSuchThing.
        StopPlaying();
        return With(ClipPlayback.Read(file), packets =>
        {
            _playing = new ClipPlayback(file, packets) { Position = position, Volume = _playVolume * _speakerVolume };
            _playing.Start();
        });
    }

    /// <summary>
    /// Calls that name a file reach the clip only while that same file is the one in _playing;
    /// otherwise they do nothing and answer NoSuchThing, or 0 for the position.
    /// </summary>
    static ClipPlayback? Playing(string file) => _playing?.File == file ? _playing : null;

    public static int PausePlayAudioVTCall(string file, bool paused) => With(Playing(file), clip => clip.Paused = paused);

    public static int StopPlayAudioVTCall(string file) => With(Playing(file), _ => StopPlaying());

    static void StopPlaying() => Interlocked.Exchange(ref _playing, null)?.Stop();

    /// <summary>
    /// A clip that has ended stays in _playing until the next update, so HasEnded is asked as well.
    /// </summary>
    public static int IsAudioPlayingVTCall() => _playing is { HasEnded: false, Paused: false } ? 1 : 0;

    public static int GetAudioPlayPosVTCall(string file) => Playing(file)?.Position ?? 0;

    public static int SetAudioPlayPosVTCall(string file, int position) => With(Playing(file), clip => clip.Position = position);

    /// <summary>To the nearest second.</summary>
    public static int AudioDurationVTCall(string file) => ((ClipPlayback.Read(file)?.Count ?? 0) + VoiceCodec.FramesASecond / 2) / VoiceCodec.FramesASecond;

    public static int AdjustAudioPlayVolVTCall(float volume)
    {
        _playVolume = volume;
        _playing?.Volume = _playVolume * _speakerVolume;
        return Done;
    }

    /// <summary>A desktop has no earpiece, so with 0 clips are only quieter.</summary>
    public static void SetLoudSpeaker(int on)
    {
        // Kept apart from _playVolume, so the game's own setting survives: a volume of 0.5 plays
        // at 0.15 while this is 0.3.
        _speakerVolume = on != 0 ? 1 : 0.3f;
        VoiceEvents.Tell("AndroidCB", $"{AdjustAudioPlayVolVTCall(_playVolume)}");
    }

    public static int UploadAudioVTCall(string file, string server, string pathType, int request, int user)
    {
        if (_folders == null) return NotReady;
        if (!File.Exists(file)) return NoSuchThing;

        ClipTransfers.Upload(request, file, server, pathType, user);
        return Done;
    }

    public static int DownloadAudioVTCall(string address, int request, int user)
    {
        if (_folders is not { Downloads: var folder }) return NotReady;

        ClipTransfers.Download(request, address, folder);
        return Done;
    }

    static TransferResult? _polled;

    /// <summary>
    /// With nothing waiting, _polled becomes null, so getTaskResult gives no old result after a
    /// poll that found nothing.
    /// </summary>
    public static int PollLoadTaskVTCall() => ClipTransfers.Results.TryDequeue(out _polled) ? Done : NoSuchThing;

    public static TransferResult? getTaskResult() => _polled;
}
