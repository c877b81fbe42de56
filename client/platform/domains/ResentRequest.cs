using System.Collections;
using Engine;

namespace VTPublic.DataCenter.Domain;

/// <summary>
/// A request to the data centre that is sent again at once when it fails: the first three tries go to main addresses, the others
/// to the backups in turn, from a random one on. It leaves in the frame after it was added, and removes itself at its end.
/// </summary>
public abstract class ResentRequest : Component
{
    const int TriesAtMain = 3;

    protected string[] urls = [], backupUrls = [];

    /// <summary>Seconds for each try; 0 is no limit.</summary>
    protected int timeOut;

    protected bool enableReconnect = true;
    protected int maxReconnectTimes = 2;
    protected int reconnectedTimes;
    protected string curUrl = "";

    int urlIndex = -1, backupUrlIndex = -1;
    WebRequest? _request;

    /// <summary>Makes the next try, to <see cref="curUrl"/>.</summary>
    protected abstract WebRequest NewRequest();

    /// <summary>Where the second and the third try go.</summary>
    protected abstract string NextMainUrl();

    protected abstract void LogReconnect(string reason);

    /// <summary>Runs once, at the end. Without resends it gets an error page too.</summary>
    /// <param name="body">None if all tries have failed.</param>
    protected abstract void Deliver(string? body);

    protected override void OnStarted()
    {
        curUrl = GetUrl();
        Request();
    }

    public string GetUrl() => urls[urlIndex = (urlIndex + 1) % urls.Length];

    public string GetBackupUrl() => backupUrls.Length == 0 ? GetUrl()
        : backupUrls[backupUrlIndex = backupUrlIndex < 0 ? App.Random.Next(backupUrls.Length) : (backupUrlIndex + 1) % backupUrls.Length];

    public void Request() => StartTask(Try());

    IEnumerator Try()
    {
        _request?.Dispose();
        _request = NewRequest();
        _request.TimeLimit = timeOut;
        _request.Send();
        yield return _request;

        if (_request.Error != "")
        {
            string reason = $"向服务器{curUrl.Split('?')[0]}请求失败，原因：{_request.Error}";
            if (enableReconnect)
            {
                Reconnect(reason);
                yield break;
            }
            EngineLog.Log(reason);
        }
        End(_request.Text);
    }

    public void Reconnect(string reason)
    {
        if (++reconnectedTimes > maxReconnectTimes)
        {
            EngineLog.LogFormat("向http服务器请求失败, 已超过{0}次最大重连次数", maxReconnectTimes);
            End(null);
            return;
        }
        LogReconnect(reason);
        curUrl = reconnectedTimes < TriesAtMain ? NextMainUrl() : GetBackupUrl();
        Request();
    }

    void End(string? body)
    {
        Destroy(this);    // first, since the caller may throw
        Deliver(body);
    }

    protected override void OnDestroyed() => _request?.Dispose();
}
