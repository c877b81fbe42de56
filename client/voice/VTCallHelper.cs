/*
 * Lets the voice code reach the game without knowing it. The game registers its handlers on the
 * one Instance, and the voice code calls the forwarding methods, which pass each call on to the
 * handler held at that moment. Without a handler a notice is simply dropped, while Alloc and
 * DeAlloc fall back to copying and destroying objects themselves.
 */
using Engine;

namespace VTPublic.VTCall;

/// <summary>The game's hooks for voice. A hook takes the place of the one before.</summary>
public partial class VTCallHelper
{
    public delegate void RecordEndEventHandler(string file);
    public delegate void PostUrl2ServerEventHandler(string url);
    public delegate void ReadEventHandler(string url);
    public delegate void DeleteRecordEventHandler(string url);
    public delegate void MuteGameSoundEventHandler(bool bMute);
    public delegate void ReportEventHandler(int sendUid, string url);
    public delegate SceneObject AllocEventHandler(SceneObject gameObject);
    public delegate void DeallocEventHandler(SceneObject gameObject);
    public delegate void ShowTipsEventHandler(string msg);

    public static VTCallHelper Instance { get; } = new();

    /// <summary>
    /// Not a hook: it is false until the game sets it, and RemoveAllEventHandler leaves it alone.
    /// </summary>
    static bool canAutoPlay;

    PostUrl2ServerEventHandler? _postUrl;
    ReadEventHandler? _read;
    DeleteRecordEventHandler? _deleted;
    MuteGameSoundEventHandler? _mute;
    ReportEventHandler? _report;
    AllocEventHandler? _alloc;
    DeallocEventHandler? _dealloc;
    ShowTipsEventHandler? _showTips;

    /// <summary>Only held: the game calls it itself.</summary>
    public RecordEndEventHandler? OnRecordEnd { get; private set; }

    public static void SetAutoPlay(bool bAuto) => canAutoPlay = bAuto;
    public static bool CanAutoPlay() => canAutoPlay;

    /// <summary>
    /// Null is accepted here and in the other Register methods, and takes the hook away again.
    /// </summary>
    public void RegisterOnRecordEnd(RecordEndEventHandler? handler) => OnRecordEnd = handler;
    public void RegisterPosUrl2Server(PostUrl2ServerEventHandler? handler) => _postUrl = handler;
    public void RegisterOnRead(ReadEventHandler? handler) => _read = handler;
    public void RegisterDeleteRecord(DeleteRecordEventHandler? handler) => _deleted = handler;
    public void RegisterMuteGameSound(MuteGameSoundEventHandler? handler) => _mute = handler;
    public void RegisterReport(ReportEventHandler? handler) => _report = handler;
    public void RegisterAlloc(AllocEventHandler? handler) => _alloc = handler;
    public void RegisterDealloc(DeallocEventHandler? handler) => _dealloc = handler;
    public void RegisterShowTips(ShowTipsEventHandler? handler) => _showTips = handler;

    /// <summary>
    /// Clears the hooks of the instance, but not the static callbacks for channel messages. A new
    /// hook needs its line here too, or it would outlive this call.
    /// </summary>
    public void RemoveAllEventHandler()
    {
        OnRecordEnd = null;
        _postUrl = null;
        _read = null;
        _deleted = null;
        _mute = null;
        _report = null;
        _alloc = null;
        _dealloc = null;
        _showTips = null;
    }

    public void UrlToServerWhenUpload(string url) => _postUrl?.Invoke(url);
    public void NotifySeverWhenReaded(string url) => _read?.Invoke(url);
    public void NotifyServerWhenDeleted(string url) => _deleted?.Invoke(url);
    public void SetBGMorSFXMute(bool bMute) => _mute?.Invoke(bMute);
    public void ReportRecord(int senderUid, string url) => _report?.Invoke(senderUid, url);
    public void ShowTips(string msg) => _showTips?.Invoke(msg);

    /// <summary>
    /// Register Alloc and Dealloc together. With only one of them, copies made here would end up in
    /// the game's handler, or objects from the game's handler would be destroyed here.
    /// </summary>
    public SceneObject Alloc(SceneObject gameObject) => _alloc != null ? _alloc(gameObject) : EngineObject.Copy(gameObject);

    public void DeAlloc(SceneObject gameObject)
    {
        // Decided when the object is given back, not when it was made: one that came from the
        // game's handler is destroyed if the hooks were removed in between.
        if (_dealloc != null) _dealloc(gameObject);
        else EngineObject.Destroy(gameObject);
    }
}
