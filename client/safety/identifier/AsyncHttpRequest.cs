/*
 * Fetches an identifier from the data centre over HTTP. IF2017RevisionAPI turns the chosen domain
 * into main and backup addresses, so SetDomain must come before ApplyNewIdentifier. Get then adds
 * an AsyncHttpRequest to the lasting host object and hands it the addresses, limits and callback;
 * the overrides supply what the base class ResentRequest needs to send, repeat and deliver.
 */
using Engine;
using VTPublic.DataCenter.Domain;

namespace VTPublic.UniqueIdentifier.Core;

public class IF2017RevisionAPI
{
    readonly DomainManager domainManager = new();

    public void SetDomain(Domain domain) => domainManager.SetDomain(domain);

    /// <summary>The callback gets the reply as it came.</summary>
    public void ApplyNewIdentifier(IdentifierReceivedHandler callback) =>
        AsyncHttpRequest.Get(domainManager.GetUrls(IdentifierReply.Path), domainManager.GetBackupUrls(IdentifierReply.Path), callback, timeOut: 5, maxReconnectTimes: 5);
}

/// <summary>One request for an identifier. It takes the main addresses in turn.</summary>
public class AsyncHttpRequest : ResentRequest
{
    IdentifierReceivedHandler? callback;

    /// <summary>
    /// Adds a new component for each request, so requests that overlap don't share addresses or
    /// callbacks.
    /// </summary>
    public static void Get(string[] urls, string[] backupUrls, IdentifierReceivedHandler? callback, int timeOut, int maxReconnectTimes = 5) =>
        ComponentFactory.AddComponent<AsyncHttpRequest>().Construct(urls, backupUrls, callback, timeOut, maxReconnectTimes);

    /// <summary>
    /// Stands in for a constructor with arguments, which AddComponent can't call.
    /// </summary>
    public void Construct(string[] urls, string[] backupUrls, IdentifierReceivedHandler? callback, int timeOut, int maxReconnectTimes = 5)
    {
        this.urls = urls;
        this.backupUrls = backupUrls;
        this.callback = callback;
        this.timeOut = timeOut;
        this.maxReconnectTimes = maxReconnectTimes;
    }

    protected override WebRequest NewRequest()
    {
        EngineLog.Log(curUrl);
        return new WebRequest("GET", curUrl);
    }

    protected override string NextMainUrl() => GetUrl();

    protected override void LogReconnect(string reason) => EngineLog.LogFormat("网络异常：{0}, 尝试重连, 第{1}次", reason, reconnectedTimes);

    /// <summary>
    /// A null body means failure and arrives as false with an empty text. An empty body still
    /// counts as success here, so the receiver has to check the content.
    /// </summary>
    protected override void Deliver(string? body) => callback?.Invoke(body != null, body ?? "");
}

/// <summary>The object that carries the requests. It outlives the scenes.</summary>
public static class ComponentFactory
{
    static SceneObject? _host;

    /// <summary>
    /// Created on first use, and again whenever Living() returns null for the old one.
    /// </summary>
    public static SceneObject Host => _host.Living() ?? (_host = new SceneObject("VTPublic.UniqueIdentifier") { KeepOverLoads = true });

    public static T AddComponent<T>() where T : Component => Host.AddComponent<T>();

    public static T? GetComponent<T>() where T : Component => Host.GetComponent<T>();
}
