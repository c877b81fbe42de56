using System.Collections;
using System.Security.Cryptography;
using System.Text;
using Engine;
using VTPublic.Cryptography.Base;

namespace VTPublic.GamePlatform;

/// <summary>Digests, times and the settings that the platform services share.</summary>
public static class PlatformUtil
{
    /// <summary>The least number of tries for an analytics envelope. It counts only together with an interval.</summary>
    public static int BigdataMaxSendTimes;

    /// <summary>Seconds between two tries.</summary>
    public static int BigdataSendInterval;

    /// <summary>In lower case.</summary>
    public static string GetMD5(string content) => Base16.EncodeLower(MD5.HashData(Encoding.UTF8.GetBytes(content)));

    /// <summary>In upper case.</summary>
    public static string Byte2Hex(byte[] bytes) => Base16.EncodeUpper(bytes);

    public static string String2Hex(string str) => Byte2Hex(Encoding.UTF8.GetBytes(str));

    /// <summary>Unix seconds as local time.</summary>
    public static DateTime TimeFromGreenwich(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds).ToLocalTime();

    public static int TimeToGreenwich(DateTime dtIn) => (int)(long)(dtIn.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>A task that posts JSON. What comes of it is only logged.</summary>
    public static IEnumerator GetPostHttpResponse(string url, string postData, int timeOut)
    {
        using var request = new WebRequest("POST", url) { Body = Encoding.UTF8.GetBytes(postData), TimeLimit = timeOut };
        request.SetHeader("Content-Type", "application/json");
        request.SetHeader("Transfer-Encoding", "chunked");
        request.Send();
        yield return request;

        if (request.NetworkError) Log.Warning("GetPostHttpResponse {0}error={1}", url, request.Error);
        else if (request.Status != 200) Log.Warning("GetPostHttpResponse {0}responseCode={1}", url, request.Status);
    }
}
