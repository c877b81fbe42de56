/*
 * Pretends to recognise speech over two ways: Recognise judges a whole clip sent by HTTP, and
 * Stream takes packets over a WebSocket and answers while they arrive. Both decode with LevelOf
 * and compare the loudness with VoiceCodec.Quiet; the words are Text in either case. Start makes
 * the addresses and tokens known through Tell, and a request must bring the token of its own way.
 */
using System.Net.WebSockets;
using System.Security.Cryptography;
using Concentus;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.WebSockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;
using Wire;

namespace Peers;

/// <summary>Speech to text, for whole clips and while they are spoken. It tells a voice from silence and damage, but knows no words: it answers <see cref="Text"/>.</summary>
public sealed class SpeechService : Service
{
    /// <summary>
    /// So many loud frames uncover one more character of Text in a live stream.
    /// </summary>
    const int FramesACharacter = 8;

    readonly string _token = RandomNumberGenerator.GetHexString(28), _liveToken = RandomNumberGenerator.GetHexString(16);
    WebServer _live = null!;

    public string Text { get; set; } = "我在三号场地等你们热身";

    protected override void Start()
    {
        Web.On("/voice_rec", Recognise);
        Game.Commands["speech"] = new("TEXT: what voice messages are taken to say", (_, words) => Text = string.Join(' ', words));

        // On a port of its own, since a socket would ask the web server for a tunnel.
        _live = new WebServer(new WebSocketMiddleware(Stream, Options.Create(new Microsoft.AspNetCore.Builder.WebSocketOptions()), NullLoggerFactory.Instance).Invoke);
        string live = _live.Address.Replace("http:", "ws:") + "/rt_traslate?sn={0}&token={1}";
        Tell("addresses.voice.live", new { inner = live, outer = live });
        Tell("keys.speech", Secret(_token));
        Tell("keys.liveSpeech", Secret(_liveToken));
    }

    protected internal override void Stop() => _live.Dispose();

    WebAnswer Recognise(WebCall call)
    {
        static WebAnswer Refuse(int status, string message) => WebAnswer.Json(new { status, message });

        // The refusals go out with HTTP status 200; the reason is the status inside the JSON.
        if (call.Headers["token"] != _token) return Refuse(1, "没有权限");
        if (call.Headers["type"] != "mvta" || VoiceClip.Read(call.Body) is not { } packets) return Refuse(2, "无法解码");

        // An Opus decoder carries state from packet to packet, so each clip needs its own and the
        // packets must go through it in order.
        IOpusDecoder decoder = VoiceCodec.Decoder(VoiceCodec.ClipRate);
        float?[] levels = [.. packets.Select(packet => LevelOf(packet, decoder))];
        if (levels.Contains(null)) return Refuse(2, "无法解码");

        // One frame above the threshold is enough. Without packets Max is null, the comparison is
        // false, and the clip counts as silent.
        return levels.Max() > VoiceCodec.Quiet ? WebAnswer.Json(new { status = 0, result = Text }) : Refuse(3, "没有听到声音");
    }

    /// <summary>Null for a damaged packet.</summary>
    static float? LevelOf(ReadOnlySpan<byte> packet, IOpusDecoder decoder)
    {
        Span<float> frame = stackalloc float[VoiceCodec.ClipRate / VoiceCodec.FramesASecond];
        return decoder.Unpack(packet, frame) ? VoiceCodec.Level(frame) : null;
    }

    async Task Stream(HttpContext context)
    {
        const int Partial = 2, Final = 3;

        if (!context.WebSockets.IsWebSocketRequest || context.Request.Query["token"] != _liveToken)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }

        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        Task Say(int step, string rstttext) =>
            socket.SendAsync(WebAnswer.Json(new { api = 204, step, rstttext }).Body, WebSocketMessageType.Text, endOfMessage: true, context.RequestAborted);

        IOpusDecoder decoder = VoiceCodec.Decoder(VoiceCodec.ClipRate);
        byte[] packet = new byte[VoiceCodec.LargestPacket];
        int spoken = 0;
        // Anything but a binary message, be it text or a close, ends the sound.
        while (await socket.ReceiveAsync(packet, context.RequestAborted) is { MessageType: WebSocketMessageType.Binary, Count: var length })
        {
            // A damaged packet gives null, which is never greater, so it counts as silence here
            // and does not break the stream. The 8th loud frame sends one character, the 16th two.
            // Runes keep a surrogate pair together.
            if (LevelOf(packet.AsSpan(0, length), decoder) > VoiceCodec.Quiet && ++spoken % FramesACharacter == 0)
                await Say(Partial, string.Concat(Text.EnumerateRunes().Take(spoken / FramesACharacter)));
        }
        // A single loud frame is enough for the whole text, even if no partial result was sent.
        await Say(Final, spoken > 0 ? Text : "");
        await socket.ReceiveAsync(packet, context.RequestAborted);    // the client ends the stream
    }
}
