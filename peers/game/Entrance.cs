using System.Net;
using System.Net.Sockets;

namespace Peers;

/// <summary>A TCP port. Whatever a client sends, it costs no more than its own connection.</summary>
sealed class Entrance : IDisposable
{
    readonly Socket _listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    readonly HashSet<Socket> _clients = [];

    /// <param name="serve">The connection ends with it.</param>
    public Entrance(Func<Socket, Task> serve)
    {
        _listener.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        _listener.Listen();
        Port = ((IPEndPoint)_listener.LocalEndPoint!).Port;
        new Thread(() => Accept(serve)) { Name = "entrance", IsBackground = true }.Start();
    }

    public int Port { get; }

    public int Clients
    {
        get
        {
            lock (_clients) return _clients.Count;
        }
    }

    /// <summary>Cuts all who are there, and all who come. The port stays ours.</summary>
    public bool IsDown
    {
        get;
        set
        {
            lock (_clients)
            {
                field = value;
                if (!value) return;

                foreach (Socket client in _clients.ToArray()) client.Dispose();
            }
        }
    }

    internal static bool IsEnd(Exception error) => error is SocketException or ObjectDisposedException or IOException or InvalidOperationException;

    volatile bool _admitting;

    /// <summary>Somebody has connected whom the service does not know yet.</summary>
    public bool IsBusy
    {
        get
        {
            try
            {
                return _listener.Poll(0, SelectMode.SelectRead) || _admitting;
            }
            catch (Exception error) when (IsEnd(error))
            {
                return false;
            }
        }
    }

    void Accept(Func<Socket, Task> serve)
    {
        try
        {
            while (true)
            {
                _listener.Poll(-1, SelectMode.SelectRead);
                _admitting = true;
                _ = Serve(_listener.Accept(), serve);
                _admitting = false;
            }
        }
        catch (Exception error) when (IsEnd(error))
        {
            // disposed
        }
    }

    async Task Serve(Socket client, Func<Socket, Task> serve)
    {
        try
        {
            lock (_clients)
            {
                if (IsDown) return;

                _clients.Add(client);
            }
            client.NoDelay = true;
            await serve(client);
        }
        catch (Exception error) when (IsEnd(error) || error is InvalidDataException)
        {
            // cut by either side, or not our protocol
        }
        finally
        {
            lock (_clients) _clients.Remove(client);
            client.Dispose();
        }
    }

    public void Dispose()
    {
        _listener.Dispose();
        IsDown = true;
    }
}
