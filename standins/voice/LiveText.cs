/*
 * Sends the packets of a running Recording over a web socket and hands each message that comes
 * back to the game through VoiceEvents. The constructor only starts Run on the pool, which
 * connects and then keeps Send and Receive going side by side. Dispose cancels the token that
 * connecting, sending and receiving share, and Run disposes the socket on its way out.
 */
using System.Net.WebSockets;
using System.Text;

namespace StandIns;

/// <summary>Streams a recording to the speech service while it is spoken: a message for each packet, then the text "end". What comes back goes to the game.</summary>
sealed class LiveText : IDisposable
{
    readonly CancellationTokenSource _stop = new();

    internal LiveText(Uri address, Recording recording) => Task.Run(() => Run(address, recording));

    async Task Run(Uri address, Recording recording)
    {
        using var socket = new ClientWebSocket();
        try
        {
            await socket.ConnectAsync(address, _stop.Token);
            await Task.WhenAll(Send(socket, recording), Receive(socket));
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            VoiceLog.Write($"live text: {error.GetType().Name}");    // its message may hold the address, and with it the token
        }
    }

    async Task Send(WebSocket socket, Recording recording)
    {
        int sent = 0;
        for (bool last = false; !last; await Task.Delay(40, _stop.Token))
        {
            // Read before the packets are fetched: when it is true, the fetch below still picks up
            // what came since the last pass. The other way round, a packet added in between would
            // be left out.
            last = recording.HasEnded;
            foreach (byte[] packet in recording.PacketsFrom(sent))
            {
                await socket.SendAsync(packet, WebSocketMessageType.Binary, endOfMessage: true, _stop.Token);
                sent++;
            }
        }
        await socket.SendAsync("end"u8.ToArray(), WebSocketMessageType.Text, endOfMessage: true, _stop.Token);
    }

    async Task Receive(WebSocket socket)
    {
        byte[] bytes = new byte[16 << 10];
        // Parts pile up in the buffer until a message is complete. One that fills all 16384 bytes
        // without ending stops the receiving.
        for (int length = 0; length < bytes.Length;)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(bytes.AsMemory(length), _stop.Token);
            if (part.MessageType == WebSocketMessageType.Close || _stop.IsCancellationRequested) return;

            length += part.Count;
            if (!part.EndOfMessage) continue;

            VoiceEvents.Tell("GetVoiceExInfo", Encoding.UTF8.GetString(bytes, 0, length));
            length = 0;
        }
    }

    public void Dispose() => _stop.CancelAsync();
}
