/*
 * Sends one request to the account web service and hands the answer to a callback. A static
 * Request overload adds a component and fills it through chained setters, ending with either a
 * ready form or a dictionary of fields. The overrides then supply what the base class leaves open:
 * the request itself, the next main address, the log line for a resend and the delivery of the
 * body. A resend builds a new request but uses the same form.
 */
using Engine;
using VTPublic.DataCenter.Domain;

namespace VTPublic.YhSdk;

public enum HttpMethod { GET, POST, DELETE }

/// <summary>One request to the account web service. Of the main addresses it uses the first alone.</summary>
public class AsyncRequestString : ResentRequest
{
    HttpMethod method;
    Dictionary<string, string>? formData;
    WebForm? query;
    YunheDelegate<IYHResult>? callback;

    public static void Request(string[] urls, string[] backupUrls, HttpMethod method, WebForm? query, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect, int maxReconnectTimes) =>
        Add(urls, backupUrls, method, callback, timeOut, enableReconnect, maxReconnectTimes).SetQuery(query);

    public static void Request(string[] urls, string[] backupUrls, HttpMethod method, Dictionary<string, string>? formData, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect, int maxReconnectTimes) =>
        Add(urls, backupUrls, method, callback, timeOut, enableReconnect, maxReconnectTimes).SetFormData(formData);

    static AsyncRequestString Add(string[] urls, string[] backupUrls, HttpMethod method, YunheDelegate<IYHResult>? callback, int timeOut, bool enableReconnect, int maxReconnectTimes) =>
        ComponentFactory.AddComponent<AsyncRequestString>().SetUrls(urls).SetBackupUrls(backupUrls).SetMethod(method).SetCallback(callback)
            .SetTimeOut(timeOut).SetReconnectEnable(enableReconnect).SetMaxReconnectTimes(maxReconnectTimes);

    public AsyncRequestString SetUrls(string[] value) => Set(ref urls, value);
    public AsyncRequestString SetBackupUrls(string[] value) => Set(ref backupUrls, value);
    public AsyncRequestString SetMethod(HttpMethod value) => Set(ref method, value);
    public AsyncRequestString SetQuery(WebForm? value) => Set(ref query, value);
    public AsyncRequestString SetFormData(Dictionary<string, string>? value) => Set(ref formData, value);
    public AsyncRequestString SetCallback(YunheDelegate<IYHResult>? value) => Set(ref callback, value);
    public AsyncRequestString SetTimeOut(int value) => Set(ref timeOut, value);
    public AsyncRequestString SetReconnectEnable(bool value) => Set(ref enableReconnect, value);
    public AsyncRequestString SetMaxReconnectTimes(int value) => Set(ref maxReconnectTimes, value);

    /// <summary>
    /// Assigns through the reference and returns the component, which is what lets the setters be
    /// chained.
    /// </summary>
    AsyncRequestString Set<T>(ref T field, T value)
    {
        field = value;
        return this;
    }

    WebForm? _form;    // filled once, however often it is sent

    /// <summary>
    /// Only GET puts its fields in the address; POST and DELETE both leave as POST with a form. An
    /// address that already holds a '?' is continued with '&amp;', so "/a?x=1" becomes
    /// "/a?x=1&amp;y=2".
    /// </summary>
    protected override WebRequest NewRequest() =>
        method == HttpMethod.GET ? new WebRequest("GET", curUrl + (curUrl.Contains('?') ? '&' : '?') + QueryText()) : new WebRequest("POST", curUrl, _form ??= FillForm());

    /// <summary>
    /// Names and values are escaped apart, so a value "a&amp;b" travels as "a%26b" and can't split
    /// into two fields.
    /// </summary>
    string QueryText() => string.Join('&', (formData ?? []).Select(field => Uri.EscapeDataString(field.Key) + "=" + Uri.EscapeDataString(field.Value)));

    /// <summary>
    /// Adds to the caller's own form if there is one. A second run would therefore add the fields
    /// twice, which is why NewRequest keeps the result.
    /// </summary>
    WebForm FillForm()
    {
        WebForm form = query ?? new WebForm();
        // The verb itself is sent as a form field, since the request goes out as POST.
        if (method == HttpMethod.DELETE) form.Add("method", "delete");
        foreach ((string name, string value) in formData ?? []) form.Add(name, value);
        return form;
    }

    protected override string NextMainUrl() => curUrl;

    protected override void LogReconnect(string reason) => YunheLogger.Info($"网络异常, 尝试重连...原因：{reason}, 重连次数：第{reconnectedTimes}次");

    /// <summary>
    /// A missing body becomes the empty text, so the callback gets a result object in that case
    /// too.
    /// </summary>
    protected override void Deliver(string? body) => callback?.Invoke(new YHResult(body ?? ""));
}
