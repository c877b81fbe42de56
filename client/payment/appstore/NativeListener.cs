/*
 * Turns the plugin's JSON messages into typed values and passes them to the callback fields, which
 * NativeWarpper fills before each request. A field keeps its callback after an answer, until the
 * next request of that kind replaces it. When a query or restore can't be read, its success method
 * calls the matching failure method, so the requester still hears of it.
 */
using System.Globalization;
using Client;
using Engine;

namespace VTPublic.Purchasing.Apple;

/// <summary>Takes the messages of the App Store's plugin. One that can't be read counts as a failure of its request.</summary>
public class NativeListener : Component
{
    public static readonly string GAMEOBJECTNAME = "AppleStoreIAPListener";

    public static NativeListener ShareInstance() => Receiver<NativeListener>.On(GAMEOBJECTNAME);

    public static void ReleaseInstance() => DestroyNow(Scene.Find(GAMEOBJECTNAME));

    public Action<string>? GetLogCallFunc;

    public void OnLog(string text) => GetLogCallFunc?.Invoke(text);

    public Action<DetailItem[]>? QuerySucceedCallFunc;
    public Action<int, string?>? QueryFailedCallFunc;

    public void OnQueryProductInfosWithSuccess(string json)
    {
        LogQuery(json);
        // Empty text counts as a success without products. A null reading becomes a failure with
        // "{}", which holds no code and so arrives as -1 with a null error. The dictionary's keys
        // are dropped.
        if ((json == "" ? [] : PluginJson.Read<Dictionary<string, DetailItem>>(json)) is { } items) QuerySucceedCallFunc?.Invoke([.. items.Values]);
        else OnQueryProductInfosWithFailed("{}");
    }

    public void OnQueryProductInfosWithFailed(string json) => TellFailure(json, QueryFailedCallFunc);

    public Action<DetailItem>? QuerySingleSucceedCallFunc;
    public Action<int, string?>? QuerySingleFailedCallFunc;

    public void OnQuerySingleProductInfoWithSuccess(string json)
    {
        LogQuery(json);
        // DetailItem is a struct, so it is read as nullable; otherwise a failed reading would look
        // like a product with empty fields.
        if (PluginJson.Read<DetailItem?>(json) is { } item) QuerySingleSucceedCallFunc?.Invoke(item);
        else OnQuerySingleProductInfosWithFailed("{}");
    }

    public void OnQuerySingleProductInfosWithFailed(string json) => TellFailure(json, QuerySingleFailedCallFunc);

    static void LogQuery(string json) => Public.PubLog.Log("OnQueryProductInfosWithSuccess json=" + json);

    static void TellFailure(string json, Action<int, string?>? call)
    {
        (string? code, string? error) = Members(json, "code", "error");
        // A code of 2 arrives as 2, which Store turns into 10000 + 2,
        // CODE_IAPERROR_PAYMENT_NOTALLOWED. A missing or non-numeric one gives -1, outside Store's
        // range of 0 to 4, and ends as CODE_QUREY_ERROR.
        call?.Invoke(int.TryParse(code, CultureInfo.InvariantCulture, out int number) ? number : -1, error);
    }

    /// <summary>
    /// Store also sets these when it is made, before any purchase, so that one left over from an
    /// earlier run has a taker.
    /// </summary>
    public Action<string?, string?>? PurchaseSucceedCallFunc, PurchaseFailedCallFunc;

    public void OnDidPurchaseSucceedCallFunc(string json)
    {
        (string? productID, string? receipt) = Members(json, "productID", "receipt");
        // Either value may be null, and both are if the message can't be read. Store treats a
        // missing receipt as a failed purchase.
        PurchaseSucceedCallFunc?.Invoke(productID, receipt);
    }

    public void OnDidPurchaseFailedCallFunc(string json)
    {
        (string? productID, string? error) = Members(json, "productID", "error");
        PurchaseFailedCallFunc?.Invoke(productID, error);
    }

    public Action<Dictionary<string, string>>? RestoreSucceedCallFunc;
    public Action<string>? RestoreFailedCallFunc;

    public void OnDidRestoreSucceedCallFunc(string json)
    {
        if (PluginJson.Read<Dictionary<string, string>>(json) is { } restored) RestoreSucceedCallFunc?.Invoke(restored);
        else OnDidRestoreFailedCallFunc("");
    }

    public void OnDidRestoreFailedCallFunc(string error) => RestoreFailedCallFunc?.Invoke(error);

    /// <summary>
    /// ToString lets a member be a JSON string or a number. An absent one gives null, as does the
    /// default pair for both.
    /// </summary>
    static (string?, string?) Members(string json, string first, string second) =>
        PluginJson.Read<Dictionary<string, object?>>(json) is { } members ? (members.GetValueOrDefault(first)?.ToString(), members.GetValueOrDefault(second)?.ToString()) : default;
}
