using Engine;
using Newtonsoft.Json;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing;

/// <summary>A listener of a provider's plugin.</summary>
public abstract class PayResultProxy(Action<object, string?> callback) : JavaProxy
{
    /// <summary>Comes on the plugin's thread; the game's logic runs only on the main one.</summary>
    public void payResult(int errorCode, string? msg) => App.Post(() => callback(errorCode, msg));
}

public class NativeResult
{
    public int? code;
    public string? msg;
}

/// <summary>The object to which a provider's plugin sends its results.</summary>
public abstract class PayResultReceiver : Component
{
    /// <summary>The code that both providers have for a call that went wrong. Without it, a message that lacks its code would count as paid.</summary>
    const int Unreadable = 2;

    public Action<object, string?>? Callfunc;

    public void OnGetMessage(string text)
    {
        NativeResult? result = PluginJson.Read<NativeResult>(text);
        Public.PubLog.Log($"OnGetMessage {text}: code={result?.code}, msg={result?.msg}");
        Callfunc?.Invoke(result?.code ?? Unreadable, result?.msg);
    }
}

static class PluginJson
{
    /// <returns>The default, with a log line, for a text that is no such JSON.</returns>
    internal static T? Read<T>(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(text);
        }
        catch (JsonException error)
        {
            new LogUtil().Log($"A message of {text.Length} characters can't be read: {error.GetType().Name}");      // the error would quote it
            return default;
        }
    }
}

static class JavaTable
{
    internal static Java Of(Dictionary<string, string> pairs)
    {
        Java table = Java.Class("java.util.Hashtable").New(), text = Java.Class("java.lang.String");
        foreach ((string key, string value) in pairs) table.Call("put", text.New(key), text.New(value));
        return table;
    }
}
