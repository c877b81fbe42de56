using System.Collections;
using Engine;
using VTPublic.XQ;

namespace VTPublic.YhSdk.GameServer;

/// <summary>
/// The requests of one kind. The server's answer does not say which one it means, so they leave one at a time. Each ends exactly
/// once: with its answer, or without one when the connection or the patience has ended. The latter ends the connection, too.
/// </summary>
/// <param name="leaves">Runs for each request before it is sent.</param>
/// <param name="ended">Runs for each request before its caller learns the outcome.</param>
sealed class RequestQueue<TAnswer>(Action leaves, Action ended) where TAnswer : struct
{
    const float SecondsToAnswer = 10;

    readonly Queue<(Func<NetInterface, bool> Send, Action<TAnswer> Done)> _waiting = [];
    Action<TAnswer>? _underWay;
    SceneTask? _watch;

    /// <param name="send">False if the packet can't be written.</param>
    /// <param name="done">Gets the default value where there is no answer.</param>
    internal void Add(Func<NetInterface, bool> send, Action<TAnswer> done)
    {
        _waiting.Enqueue((send, done));
        SendNext();
    }

    void SendNext()
    {
        if (_underWay != null || !_waiting.TryDequeue(out var request)) return;

        leaves();
        _underWay = request.Done;
        NetInterface? net = NetClientMgr.Instance.GetNetInstance();
        if (net != null && net.IsConnected() && request.Send(net)) _watch = XequonServer.Receiver.StartTask(Watch(net));
        else Answer(default);
    }

    IEnumerator Watch(NetInterface net)
    {
        double end = Clock.RealTime + SecondsToAnswer;
        do yield return null;
        while (Clock.RealTime < end && net == NetClientMgr.Instance.GetNetInstance() && net.IsConnected());

        _watch = null;
        NetClientMgr.Instance.GiveUp(net);
        Answer(default);
    }

    /// <summary>One that nobody has asked for is dropped.</summary>
    internal void Answer(TAnswer answer)
    {
        if (_underWay is not { } done) return;

        XequonServer.Receiver.StopTask(_watch);
        (_underWay, _watch) = (null, null);
        try
        {
            ended();
            done(answer);
        }
        finally
        {
            SendNext();
        }
    }
}
