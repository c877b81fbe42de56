/*
 * Reads values of the installed package through Java calls: its distribution channel and the
 * entries of its manifest. Both methods log a JavaException and answer with an empty string, so
 * such a failure doesn't stop the caller.
 */
using Client;
using Engine;

namespace Utility.Android;

/// <summary>The distribution channel that was written into the application package.</summary>
public static class AndroidChannelTools
{
    /// <summary>Empty if there is none.</summary>
    public static string GetChannel()
    {
        try
        {
            Java context = AndroidActivity.Current.Call<Java>("getApplicationContext");
            return Java.Class("com.vantor.channelreader.ChannelReader").Call<string?>("getChannel", context) ?? "";
        }
        catch (JavaException error)
        {
            EngineLog.Log("获取渠道ID失败\n" + error);
            return "";
        }
    }
}

/// <summary>Values in the application's manifest.</summary>
public static class AndroidMetaData
{
    /// <summary>
    /// Android's GET_META_DATA flag; without it getApplicationInfo leaves metaData unfilled.
    /// </summary>
    const int WithMetaData = 128;

    /// <summary>
    /// Null and empty differ: a key that the manifest lacks gives null, a Java failure gives an
    /// empty string.
    /// </summary>
    public static string? GetMetaData(string metaKey)
    {
        try
        {
            Java application = AndroidActivity.Current.Call<Java>("getPackageManager").Call<Java>("getApplicationInfo", App.Options.Identifier, WithMetaData);
            return application.Get<Java>("metaData").Call<string?>("getString", metaKey);
        }
        catch (JavaException error)
        {
            EngineLog.Log($"获取MetaData失败，key = {metaKey}\n{error}");
            return "";
        }
    }
}
