using System.Collections;
using System.Text;
using Engine;

namespace VTPublic.WebUtil;

/// <summary>One web request in flight. It leaves in the frame after the call and ends when it has reported.</summary>
public class HttpClient : Component
{
    /// <summary>Gets the finished request, whatever came of it. It is gone when the callback returns.</summary>
    public delegate void HttpCallBack(WebRequest w);

    static SceneObject? HttpRoot;

    WebRequest www = null!;
    HttpCallBack? httpCallBack;

    // Only a form post to several addresses has these. The first one has been asked already.
    int PollingCur = 1;
    List<string>? PollingLst;
    bool bPolling;
    WebForm? PollingForm;

    /// <summary>Makes the object that carries the requests. Must run once before the first one.</summary>
    public static void Establish() => HttpRoot = new SceneObject("HttpRoot") { KeepOverLoads = true };

    /// <param name="timeOut">Seconds for the whole transfer, here and below; 0 is no limit.</param>
    public static void Get(string uri, HttpCallBack? cb, int timeOut) => Add(new WebRequest("GET", uri), cb, timeOut);

    public static void GetWithDownloadHandler(string uri, HttpCallBack? cb, int timeOut) => Get(uri, cb, timeOut);

    public static void Post(string url, string postData, HttpCallBack? cb, int timeOut, string contentType) =>
        Post(url, Encoding.UTF8.GetBytes(postData), contentType, cb, timeOut);

    public static void Post(string url, string postData, string headers, HttpCallBack? cb, int timeOut) => Post(url, postData, cb, timeOut, headers);

    public static void Post(string uri, WebForm form, HttpCallBack? cb, int timeOut) => Add(new WebRequest("POST", uri, form), cb, timeOut);

    /// <param name="files">Names of form fields and the paths of their files; those without a path are left out.</param>
    /// <param name="headers">What is added to the content type.</param>
    public static void Post(string url, Dictionary<string, string> files, Dictionary<string, string> forms, string? headers, HttpCallBack? cb, int timeOut)
    {
        (string boundary, byte[] body) = Multipart.Encode(files, forms);
        Post(url, body, $"multipart/form-data; charset=utf-8; boundary={boundary}; Content-Length={body.Length}; {headers}", cb, timeOut);
    }

    static void Post(string url, byte[] body, string contentType, HttpCallBack? cb, int timeOut)
    {
        var request = new WebRequest("POST", url) { Body = body };
        request.SetHeader("Content-Type", contentType);
        Add(request, cb, timeOut);
    }

    /// <summary>Asks one address after the other until one answers 200. Reports that answer, or the last.</summary>
    public static void Post(List<string> uriPollingLst, WebForm form, HttpCallBack? cb, int timeOut)
    {
        HttpClient client = Add(new WebRequest("POST", uriPollingLst[0], form), cb, timeOut);
        (client.PollingLst, client.PollingForm, client.bPolling) = (uriPollingLst, form, true);
    }

    /// <summary>Sends a request that the caller has made.</summary>
    public static void UseCustomHttp(WebRequest www, HttpCallBack? cb, int timeOut) => Add(www, cb, timeOut);

    static HttpClient Add(WebRequest request, HttpCallBack? callback, int timeOut)
    {
        if (HttpRoot == null) throw new InvalidOperationException("HttpClient.Establish must run before the first request");

        request.TimeLimit = timeOut;
        HttpClient client = HttpRoot.AddComponent<HttpClient>();
        client.www = request;
        client.httpCallBack = callback;
        return client;
    }

    protected override void OnStarted() => StartTask(SendAndReport());

    IEnumerator SendAndReport()
    {
        www.Send();
        yield return www;

        while (bPolling && www.Status != 200 && PollingCur < PollingLst!.Count)
        {
            www.Dispose();
            www = new WebRequest("POST", PollingLst[PollingCur++], PollingForm) { TimeLimit = www.TimeLimit };
            www.Send();
            yield return www;
        }

        try
        {
            httpCallBack?.Invoke(www);
        }
        finally
        {
            Destroy(this);
        }
    }

    protected override void OnDestroyed() => www.Dispose();
}
