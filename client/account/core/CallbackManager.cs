using System.Globalization;

namespace VTPublic.YhSdk;

/// <summary>Keeps those who wait for the game server, each under the id that its reply will carry.</summary>
public static class CallbackManager
{
    static readonly Dictionary<string, object> yunheDelegates = [];
    static int nextAsyncId;

    /// <summary>The id, or none for no callback.</summary>
    public static string? AddYunheDelegate<T>(YunheDelegate<T>? callback)
    {
        if (callback == null) return null;

        string id = (++nextAsyncId).ToString(CultureInfo.InvariantCulture);
        yunheDelegates[id] = callback;
        return id;
    }

    /// <summary>A reply for which nobody waits is dropped.</summary>
    public static void OnYunheResponse(IInternalResult? result)
    {
        if (result?.CallbackId != null && yunheDelegates.Remove(result.CallbackId, out object? callback)) CallCallback(callback, result);
    }

    public static void CallCallback(object? callback, IResult? result)
    {
        if (callback == null || result == null) return;

        bool called = TryCallCallback<IConversionResult>(callback, result) || TryCallCallback<IBindResult>(callback, result)
            || TryCallCallback<IResult>(callback, result) || TryCallCallback<IGetMailInfoResult>(callback, result)
            || TryCallCallback<IYHResult>(callback, result) || TryCallCallback<IQueryRoleInfoResult>(callback, result)
            || TryCallCallback<IChannelAccountResult>(callback, result);
        if (!called) throw new NotSupportedException("Unexpected result type: " + callback.GetType().FullName);
    }

    public static bool TryCallCallback<T>(object callback, IResult result) where T : IResult
    {
        if (callback is not YunheDelegate<T> typed) return false;

        typed((T)result);
        return true;
    }
}
