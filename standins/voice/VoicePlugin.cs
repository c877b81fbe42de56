/*
 * Installs the engine, starts and ends its two halves, and holds the helpers both use.
 * InstallVTCall comes first, as Begin refuses either half without it; then InitVTCall, or a half's
 * own init, opens the log and makes that half ready. Uninstalling ends both halves, and so does
 * the destruction of the Service that AndroidBound adds to the scene.
 */
using Engine;

namespace StandIns;

/// <summary>com.vantor.jarvtcall.JarVTCallMain: the voice engine. It has two halves, channels and clips, and is called on the main thread.</summary>
public static partial class VoicePlugin
{
    const int Done = 0, NotReady = -1, NoSuchThing = -2;

    static bool _installed;

    public static void AndroidBound(object context, JavaProxy listener)
    {
        new SceneObject("VoiceService") { KeepOverLoads = true }.AddComponent<Service>().Listener = listener;
        Phone.Answer(() => listener.Call("OnAudioServiceConnectedFunc"));
    }

    /// <summary>What the system tells the plugin's service, whether or not the game does.</summary>
    sealed class Service : Component
    {
        internal JavaProxy? Listener;

        protected override void OnPause(bool paused) => Capture.InBackground = paused;

        protected override void OnDestroyed()
        {
            UninstallVTCall();
            Listener?.Call("OnAudioServiceDisconnectedFunc");
        }
    }

    public static VoiceEvents getCallBack() => VoiceEvents.Arrays;

    public static int InstallVTCall()
    {
        _installed = true;
        return Done;
    }

    public static int UninstallVTCall()
    {
        _installed = false;
        return UnInitVTCall();
    }

    public static int InitVTCall(bool channels, bool clips, int switchesSpeaker, string product, string logFolder, string clipFolder, string downloadFolder)
    {
        int status = channels ? InitVTRealCall(switchesSpeaker, product, logFolder, 0) : Done;
        // Clips begin only if channels did or weren't asked for; with neither asked for, the
        // answer is Done.
        return status == Done && clips ? InitVTRecord(product, logFolder, clipFolder, downloadFolder, 0) : status;
    }

    public static int UnInitVTCall()
    {
        UnInitVTRealTalk();
        return UnInitVTRecord();
    }

    static int Begin(string half, string product, int productId, string? logFolder)
    {
        if (!_installed || string.IsNullOrEmpty(logFolder)) return NotReady;

        // Must come before the next line, as VoiceLog drops what is written while it has no
        // folder.
        VoiceLog.Open(logFolder);
        VoiceLog.Write($"{half} begin for {product} {productId}");
        return Done;
    }

    static int With<T>(T? thing, Action<T> work) where T : class
    {
        // Callers pass a lookup or field that may be null, so a missing target becomes an answer
        // to the game and not an exception.
        if (thing == null) return NoSuchThing;

        work(thing);
        return Done;
    }

    /// <summary>
    /// By ref, so the caller's own field is emptied and a second End does nothing.
    /// </summary>
    static void End<T>(ref T? thing) where T : class, IDisposable
    {
        thing?.Dispose();
        thing = null;
    }
}
