/*
 * Runs the engine's calls for live talk: a VoiceChannel for each channel number, plus raw
 * microphone capture and recordings of a call. InitVTRealCall must succeed before a channel or the
 * raw capture can start. The game fills a ServerList with addInfo before StartChannelVTCall, which
 * signs in with the list of the moment. Settings for a channel that isn't running give NoSuchThing
 * through In.
 */
using System.Runtime.InteropServices;
using Wire;

namespace StandIns;

public static partial class VoicePlugin
{
    public sealed class ServerList
    {
        internal readonly List<RelayAddress> Relays = [];

        /// <summary>Our relays are reached without a gateway.</summary>
        public void addInfo(string? host, string? gateway, int type, int tcpPort, int udpPort, int gatewayPort) => Relays.Add(new(host ?? "", tcpPort, udpPort));
    }

    static readonly Dictionary<int, VoiceChannel> Channels = [];
    static ServerList _servers = new();

    internal static bool HasChannels { get; private set; }

    public static int InitVTRealCall(int switchesSpeaker, string product, string logFolder, int productId)
    {
        int status = Begin("channels", product, productId, logFolder);
        HasChannels = status == Done;
        return status;
    }

    public static int UnInitVTRealTalk()
    {
        // Walks a copy of the keys, as each stop removes its channel from the dictionary.
        foreach (int id in Channels.Keys.ToArray()) StopChannelVTCall(id);
        StopRecordDataVTCall();
        // Paused belongs to no single channel, so left set it would carry over into the next
        // start.
        HasChannels = Capture.Paused = false;
        return Done;
    }

    /// <summary>An empty list, for the next channel.</summary>
    public static ServerList getmServers() => _servers = new ServerList();

    /// <summary>The microphone is off until it is asked for. A channel that runs already signs in anew, and keeps its settings.</summary>
    public static int StartChannelVTCall(char network, string user, string password, int channel, int sid, int gameServer)
    {
        if (!HasChannels) return NotReady;
        if (!int.TryParse(user, out int player)) return NoSuchThing;

        VoiceLog.Write($"channel {channel} starts, network {(int)network}");
        if (!Channels.ContainsKey(channel)) Channels[channel] = new VoiceChannel(channel);
        // The relays are copied, so what addInfo adds later has no effect on this channel until it
        // is started again.
        Channels[channel].Connect(new RelayTicket(channel, sid, gameServer, player, password), [.. _servers.Relays]);
        return Done;
    }

    public static int StopChannelVTCall(int channel) => In(channel, running =>
    {
        // The recording has a capture of its own and would go on after the channel has gone. The
        // answer is NoSuchThing where none ran, and doesn't matter here.
        StopRecordCallVTCall(channel);
        Channels.Remove(channel);
        running.Dispose();
    });

    public static int EnableMicVTCall(bool on, int channel) => In(channel, running => running.Talk(on));

    /// <param name="player">0 is everybody, here and below.</param>
    public static int EnablePlayVTCall(bool on, int player, int channel) => In(channel, running => running.Hear(player, on));

    public static int AdjustPlayerVolVTCall(float volume, int player, int channel) => In(channel, running => running.SetVolume(player, volume));

    public static int AdjustMicVolVTCall(float volume, int channel) => In(channel, running => running.SetMicrophoneVolume(volume));

    static int In(int channel, Action<VoiceChannel> work) => With(Channels.GetValueOrDefault(channel), work);

    public static void ReconnectVTCall()
    {
        foreach (VoiceChannel channel in Channels.Values) channel.Reconnect();
    }

    public static int PauseVTCall() => SetPaused(true);

    public static int ResumeVTCall() => SetPaused(false);

    static int SetPaused(bool paused)
    {
        // Set first, because Refresh makes each channel work out its volumes from it.
        Capture.Paused = paused;
        foreach (VoiceChannel channel in Channels.Values) channel.Refresh();
        return Done;
    }

    static Capture? _rawSound;

    /// <summary>The game gets the microphone's samples, frame by frame.</summary>
    public static int StartRecordDataVTCall(float volume)
    {
        if (!HasChannels) return NotReady;

        End(ref _rawSound);
        // Each 16-bit sample becomes two bytes, in the machine's byte order, copied out of the
        // frame. The length told to the game counts bytes, not samples.
        _rawSound = new Capture(VoiceCodec.ChannelRate, 0, volume, frame => VoiceEvents.TellRecorded(MemoryMarshal.AsBytes(frame.AsSpan()).ToArray(), VoiceCodec.ChannelRate));
        return Done;
    }

    public static int StopRecordDataVTCall() => With(_rawSound, _ => End(ref _rawSound));

    static readonly Dictionary<int, Recording> CallRecordings = [];

    /// <summary>Keeps the player's own side of a call as a clip.</summary>
    /// <param name="percent">Its volume.</param>
    public static int StartRecordCallVTCall(int channel, string file, int percent) => In(channel, _ =>
    {
        StopRecordCallVTCall(channel);
        // 80 percent gives 0.8; the f keeps the division from dropping the fraction.
        CallRecordings[channel] = new Recording(file, percent / 100f);
    });

    /// <summary>
    /// The recording is removed even if End then stores nothing, so NoSuchThing means either that
    /// none ran or that there is no file.
    /// </summary>
    public static int StopRecordCallVTCall(int channel) => CallRecordings.Remove(channel, out Recording? recording) && recording.End() != "" ? Done : NoSuchThing;
}
