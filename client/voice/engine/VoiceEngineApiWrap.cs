/*
 * Passes calls on to the voice plugin's Java class and hands back what it returns. AndroidVTCall
 * holds that class and binds the audio service; its listener sets ServiceHasConnected, which
 * AsynSetupVoiceEngine waits for and VTCallInitHelper checks before it starts a half. Where a
 * status is the whole answer, a method is one call through Status. Some steps depend on order:
 * servers go into the plugin's list before a channel starts, and a transfer's result is read after
 * a poll has given 0. Transfers counts the uploads and downloads between their start and that
 * poll.
 */
using System.Collections;
using System.Text;
using Client;
using Engine;

namespace VTPublic.VTCall;

/// <summary>The voice plugin's calls. A number that comes back is its status, 0 for success.</summary>
public static class VoiceEngineApiWrap
{
    public struct Servers
    {
        /// <summary>Of the channel.</summary>
        public uint type;
        public string? as_ip;
        public uint as_tcp, as_udp;
        public string? vgw_ip;
        public uint vgw_port;
    }

    /// <summary>Binds the plugin's audio service, once for the process.</summary>
    public class AndroidVTCall : Singleton<AndroidVTCall>
    {
        /// <summary>
        /// Volatile, so that a change made by the listener on another thread is seen by the code
        /// that polls it.
        /// </summary>
        public volatile bool ServiceHasConnected;

        internal Java Plugin { get; } = Java.Class("com.vantor.jarvtcall.JarVTCallMain");

        /// <summary>
        /// The application's context outlives a single activity, so the binding doesn't end with
        /// the screen that made it. The call returns before the service is there; the listener's
        /// first function reports that later, and the second sets the flag back if the service is
        /// lost.
        /// </summary>
        public override void Init() => Plugin.Call("AndroidBound", AndroidActivity.Current.Call<Java>("getApplicationContext"),
            new EngineServiceListenerIM(() => ServiceHasConnected = true, () => ServiceHasConnected = false));
    }

    /// <summary>com.vantor.jarvtcall.EngineServiceListener</summary>
    public class EngineServiceListenerIM(Action OnAudioServiceConnected, Action OnAudioServiceDisconnected) : JavaProxy
    {
        public void OnAudioServiceConnectedFunc() => OnAudioServiceConnected();

        public void OnAudioServiceDisconnectedFunc() => OnAudioServiceDisconnected();
    }

    /// <summary>
    /// Goes through Instance, so the first call of a wrapper also creates the binding. That is why
    /// VTRealTalkMgr asks HasInstance before it cleans up at the end.
    /// </summary>
    static Java Plugin => AndroidVTCall.Instance.Plugin;

    /// <summary>
    /// Java has no unsigned int, so the wrappers cast their uint arguments to int before they come
    /// here.
    /// </summary>
    static int Status(string method, params object?[] args) => Plugin.Call<int>(method, args);

    public static bool ServiceHasConnected
    {
        // Reading it is enough to create the binding, so a wait on this flag also sets off the
        // connection it waits for.
        get => AndroidVTCall.Instance.ServiceHasConnected;
        set => AndroidVTCall.Instance.ServiceHasConnected = value;
    }

    /// <summary>Runs the handler once the service is connected, however long that takes.</summary>
    public static IEnumerator AsynSetupVoiceEngine(Action handler)
    {
        // An iterator runs nothing until it is stepped, so the method has to be given to
        // StartTask; a bare call would never reach the handler.
        yield return new WaitUntil(() => ServiceHasConnected);
        handler();
    }

    public static int InstallWrap() => Status("InstallVTCall");
    public static int UninstallWrap() => Status("UninstallVTCall");

    public static int InitVTRealCall(int autoSwitchSpeeker, string productName, string path, int productId) =>
        Status("InitVTRealCall", autoSwitchSpeeker, productName, path, productId);

    /// <summary>
    /// VTCallInitHelper passes the three folders of CreatePath in their order: log, vta, download.
    /// All are strings, so the compiler won't notice a swap.
    /// </summary>
    public static int InitVTRecord(string productName, string path, string vtaPath, string downloadPath, int productId) =>
        Status("InitVTRecord", productName, path, vtaPath, downloadPath, productId);

    public static int InitWrap(bool init, bool initEx, int autoSwitchSpeeker, string productName, string path, string vtaPath, string downloadPath) =>
        Status("InitVTCall", init, initEx, autoSwitchSpeeker, productName, path, vtaPath, downloadPath);

    public static int UnInitVTRealTalk() => Status("UnInitVTRealTalk");
    public static int UnInitVTRecord() => Status("UnInitVTRecord");
    public static int UnInitWrap() => Status("UnInitVTCall");

    public static void Update(float deltaTime) => Plugin.Call("UpdateVTCall", deltaTime);
    public static int PauseVTCall() => Status("PauseVTCall");
    public static int ResumeVTCall() => Status("ResumeVTCall");

    /// <summary>The array that belongs to the message which has just come.</summary>
    public static T[] GetArrFromAnd<T>(string method) => Plugin.Call<Java>("getCallBack").Call<T[]>(method);

    // Channels

    /// <param name="asnum">How many of the servers count.</param>
    public static int StartChannelWrap(int netType, string userID, string password, uint channelId, uint channelsid, uint gamesid, Servers[] servers, int asnum)
    {
        // StartChannelVTCall takes no servers as arguments, so they have to be in the plugin's
        // list before it is called.
        Java list = Plugin.Call<Java>("getmServers");
        // Take stops at the end of the array, so an asnum above its length adds just what is
        // there. VTRealTalkMgr passes an array of one, and 1.
        foreach (Servers server in servers.Take(asnum))
            list.Call("addInfo", server.as_ip, server.vgw_ip, (int)server.type, (int)server.as_tcp, (int)server.as_udp, (int)server.vgw_port);
        // The cast gives the character with that code, not the digit: net type 4 becomes U+0004,
        // not '4'.
        return Status("StartChannelVTCall", (char)netType, userID, password, (int)channelId, (int)channelsid, (int)gamesid);
    }

    /// <summary>
    /// The id keeps its bits in C#'s default unchecked cast, so 3000000000 goes over as
    /// -1294967296. Ids up to 2147483647 are unchanged.
    /// </summary>
    public static int StopChannelWrap(uint channelId) => Status("StopChannelVTCall", (int)channelId);
    /// <summary>
    /// Gives no status, so a caller can't tell from it whether the connection is back.
    /// </summary>
    public static void Reconnect() => Plugin.Call("ReconnectVTCall");
    public static int EnableMicWrap(bool toOpen, uint channelId) => Status("EnableMicVTCall", toOpen, (int)channelId);
    /// <summary>
    /// A uid of 0 means everybody; VTRealTalkMgr uses it when it starts and leaves a channel.
    /// </summary>
    public static int EnablePlayWrap(bool toOpen, int uid, uint channelId) => Status("EnablePlayVTCall", toOpen, uid, (int)channelId);
    public static int AdjustMicVolWrap(float value, uint channelId) => Status("AdjustMicVolVTCall", value, (int)channelId);
    public static int AdjustPlayerVolWrap(float value, int uid, uint channelId) => Status("AdjustPlayerVolVTCall", value, uid, (int)channelId);
    public static int StartRecordDataWrap(float volume) => Status("StartRecordDataVTCall", volume);
    public static int StopRecordDataWrap() => Status("StopRecordDataVTCall");
    public static int StartRecordCallWrap(uint channelId, string filename, int ratio) => Status("StartRecordCallVTCall", (int)channelId, filename, ratio);
    public static int StopRecordCallWrap(uint channelId) => Status("StopRecordCallVTCall", (int)channelId);

    // Clips

    public static int RecordAudioWrap(int format, int mode) => Status("RecordAudioVTCall", format, mode);
    public static int IsAudioRecording() => Status("IsAudioRecordingVTCall");

    /// <summary>Appends the clip's path; -2 if there is none.</summary>
    public static int StopRecordAudioWrap(StringBuilder filename, int len)
    {
        string? path = Plugin.Call<string?>("StopRecordAudioVTCall");
        // Appending null adds nothing, so without a clip the builder stays as it was. It isn't
        // cleared first: a caller that reuses one has to do that.
        filename.Append(path);
        return string.IsNullOrEmpty(path) ? -2 : 0;
    }

    public static int PlayAudioWrap(string filename, int timepos, string checkCode) => Status("PlayAudioVTCall", filename, timepos, checkCode);
    public static int PausePlayAudio(string filename, bool toPause) => Status("PausePlayAudioVTCall", filename, toPause);
    public static int StopPlayAudioWrap(string filename) => Status("StopPlayAudioVTCall", filename);
    public static int IsAudioPlaying() => Status("IsAudioPlayingVTCall");
    public static int SetAudioPlayPosWrap(string pfilename, uint pos) => Status("SetAudioPlayPosVTCall", pfilename, (int)pos);
    public static int AdjustAudioRecordVolWrap(float scale) => Status("AdjustAudioRecordVolVTCall", scale);
    public static int AdjustAudioPlayVolWrap(float scale) => Status("AdjustAudioPlayVolVTCall", scale);

    public static int RecordAudioVolumeWrap(int type, out float vol)
    {
        // The plugin returns the volume itself and no status, so the 0 below says nothing about
        // success. The next two methods work the same way with duration and position.
        vol = Plugin.Call<float>("RecordAudioVolumeVTCall", type);
        return 0;
    }

    public static int AudioDurationWrap(string pfilename, out int dur)
    {
        dur = Plugin.Call<int>("AudioDurationVTCall", pfilename);
        return 0;
    }

    public static int GetAudioPlayPosWrap(string pfilename, out uint pos)
    {
        pos = (uint)Plugin.Call<int>("GetAudioPlayPosVTCall", pfilename);
        return 0;
    }

    public static void SetLoudSpeaker(int iVoiceTag)
    {
        EngineLog.Log("SetLoudSpeaker " + iVoiceTag);
        Plugin.Call("SetLoudSpeaker", iVoiceTag);
    }

    /// <summary>How many have begun, and are still to be polled.</summary>
    internal static int Transfers { get; private set; }

    /// <summary>
    /// The plugin takes rid and uId last, in another order than here. Both are int, so a swap would
    /// still compile.
    /// </summary>
    public static int UploadAudioWrap(int rid, string file, int uId, string pserver, string ptype) => Begun(Status("UploadAudioVTCall", file, pserver, ptype, rid, uId));
    public static int DownloadAudioWrap(int rid, int uId, string purl) => Begun(Status("DownloadAudioVTCall", purl, rid, uId));

    static int Begun(int status)
    {
        // A refused start isn't counted, because only a poll that gives 0 takes one off again.
        if (status == 0) Transfers++;
        return status;
    }

    /// <summary>0 if a transfer has ended; its address or file is appended.</summary>
    public static int PollLoadTaskWrap(out int type, out int rid, out int errCode, StringBuilder filename, int len)
    {
        (type, rid, errCode) = (0, 0, -1);
        // A status other than 0 goes back as it is, with type and rid 0, errCode -1 and filename
        // untouched. Transfers stays as it was, so the caller knows to poll again.
        if (Status("PollLoadTaskVTCall") is not 0 and int status) return status;

        // One off for a transfer that has ended, whatever its errCode: with two begun, the first
        // poll that gives 0 leaves 1.
        Transfers--;
        Java result = Plugin.Call<Java>("getTaskResult");
        (type, rid, errCode) = (result.Call<int>("getType"), result.Call<int>("getRid"), result.Call<int>("getPerrCode"));
        // Line feeds are taken out, so a text of two lines, a and b, is appended as ab. A null
        // text adds nothing.
        filename.Append(result.Call<string?>("getStr")?.Replace("\n", ""));
        return 0;
    }

    public static int StartTranscribe(string wsUrl) => Status("StartTranscribe", wsUrl);
    public static int StopTranscribe() => Status("StopTranscribe");
}
