/*
 * Admits players over TCP and passes their sealed voice datagrams on over UDP. A sign-in that the
 * constructor's callback grants puts a member with a fresh key into _members, and he stays there
 * while his TCP line stands. One thread reads the UDP socket: a heartbeat records where the member
 * can be reached, and sound is sealed anew for each listener in the same channel. A member
 * therefore hears nothing until a heartbeat of his has been accepted.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Wire;

namespace Peers;

/// <summary>Passes the sound of each player in a channel on to the others. It never looks into the sound.</summary>
public sealed class AudioRelay : IDisposable
{
    sealed class Member(RelayTicket ticket, Socket line)
    {
        /// <summary>
        /// Made anew at each sign-in, so datagrams sealed with the key of an earlier sign-in no
        /// longer pass.
        /// </summary>
        internal readonly byte[] Key = RandomNumberGenerator.GetBytes(32);
        internal RelayTicket Ticket => ticket;
        internal Socket Line => line;

        /// <summary>Where his newest heartbeat came from; an old one that somebody repeats changes nothing.</summary>
        internal EndPoint? Address;
        internal int LastHeartbeat;
    }

    readonly Func<RelayTicket, bool> _isGranted;
    readonly TcpListener _entrance = new(IPAddress.Loopback, 0);
    readonly Socket _sound = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly ConcurrentDictionary<(int Channel, int User), Member> _members = [];
    readonly CancellationTokenSource _stop = new();
    int _signIns;

    public AudioRelay(Func<RelayTicket, bool> isGranted)
    {
        _isGranted = isGranted;
        _entrance.Start();
        _sound.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _ = Task.Run(AcceptAll);
        new Thread(PassOnAll) { Name = "relay", IsBackground = true }.Start();
    }

    public int TcpPort => ((IPEndPoint)_entrance.LocalEndpoint).Port;

    public int UdpPort => ((IPEndPoint)_sound.LocalEndPoint!).Port;

    public int[] Users => [.. _members.Keys.Select(member => member.User).Order()];

    /// <summary>All that were tried.</summary>
    public int SignIns => _signIns;

    /// <summary>What the sound has to get through on its way to the listeners, if anything.</summary>
    public BadNetwork? Trouble { get; set; }

    async Task AcceptAll()
    {
        // Serve is not awaited, so a slow sign-in does not hold up the next one.
        try
        {
            while (true) _ = Serve(await _entrance.AcceptSocketAsync(_stop.Token));
        }
        catch (Exception error) when (RelaySignIn.IsEnd(error))
        {
            // the relay ends
        }
    }

    async Task Serve(Socket line)
    {
        Member? member = null;
        try
        {
            RelayTicket ticket = await RelaySignIn.Receive<RelayTicket>(line, _stop.Token);
            Interlocked.Increment(ref _signIns);
            if (_isGranted(ticket))
            {
                // An older line of the same user in this channel is closed first, which also ends
                // the Serve that waits on it.
                Drop(ticket.Channel, ticket.User);
                member = _members[(ticket.Channel, ticket.User)] = new Member(ticket, line);
            }
            // The member is already entered, so his key works as soon as he has it. A refused
            // ticket is answered with a null key.
            await RelaySignIn.Send(line, new RelayAdmission(member?.Key), _stop.Token);
            if (member != null) await RelaySignIn.Stay(line, _stop.Token);
        }
        catch (Exception error) when (RelaySignIn.IsEnd(error))
        {
            // cut by either side
        }
        // Removes the pair only if it still holds this very member. After a second sign-in the
        // entry belongs to the newer line and has to stay.
        if (member != null) _members.TryRemove(new((member.Ticket.Channel, member.Ticket.User), member));
        line.Dispose();
    }

    public void Drop(int channel, int user)
    {
        if (_members.TryRemove((channel, user), out Member? member)) member.Line.Dispose();
    }

    /// <summary>As a restart would.</summary>
    public void DropAll()
    {
        foreach ((int channel, int user) in _members.Keys) Drop(channel, user);
    }

    void PassOnAll()
    {
        byte[] bytes = new byte[VoiceDatagram.Largest];
        while (!_stop.IsCancellationRequested)
        {
            // The catch is inside the loop, so one failed receive or send does not end the thread.
            try
            {
                EndPoint from = new IPEndPoint(IPAddress.Any, 0);
                int length = _sound.ReceiveFrom(bytes, ref from);
                PassOn(bytes.AsSpan(0, length), from);
            }
            catch (Exception error) when (RelaySignIn.IsEnd(error))
            {
                // closed, or a listener has gone
            }
        }
    }

    void PassOn(ReadOnlySpan<byte> bytes, EndPoint from)
    {
        if (VoiceDatagram.Read(bytes) is not { } datagram || !_members.TryGetValue((datagram.Channel, datagram.User), out Member? sender)) return;
        if (!VoiceDatagram.IsSealed(bytes, sender.Key)) return;

        if (datagram.IsHeartbeat)
        {
            // After number 7, another 7 or a 5 changes nothing, while 8 replaces both address and
            // number.
            if (datagram.Number > sender.LastHeartbeat) (sender.Address, sender.LastHeartbeat) = (from, datagram.Number);
            _sound.SendTo(bytes, sender.Address ?? from);
            return;
        }
        foreach ((_, Member listener) in _members)
        {
            if (listener == sender || listener.Ticket.Channel != datagram.Channel || listener.Address is not { } address) continue;

            // Each listener has a key of his own, so the sound cannot be sealed once for all.
            byte[] sound = datagram.Seal(listener.Key);
            foreach (byte[] arriving in Trouble?.Pass(listener.Ticket.User, sound) ?? [sound]) _sound.SendTo(arriving, address);
        }
    }

    public void Dispose()
    {
        // Cancelled first, so that PassOnAll finds its loop condition false once the closed socket
        // has broken off its receive.
        _stop.Cancel();
        _entrance.Dispose();
        _sound.Dispose();
    }
}
