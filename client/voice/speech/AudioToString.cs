/*
 * Turns recorded audio into text by posting it to a speech service. GetAudioStringAsync checks its
 * arguments, picks a list of endpoints and calls Ask for the first; OnEnded then either hands on
 * what Read finds in the answer, or asks the next endpoint. Only a network error moves the search
 * on, so a service that answers with a refusal ends it. Faulty arguments are logged and give no
 * callback.
 */
using System.Globalization;
using Client;
using Engine;
using HttpClient = VTPublic.WebUtil.HttpClient;

namespace VTPublic.VTCall;

/// <summary>The speech service. Its endpoints are asked in turn, until one answers at all.</summary>
public static class AudioToString
{
    /// <summary>
    /// TimeLimit holds for each endpoint anew, so with two dead endpoints the caller waits up to
    /// twice as long before NoAnswer.
    /// </summary>
    const int NoStatus = -1, NoAnswer = -9999, TimeLimit = 3;

    /// <summary>Of the last answer.</summary>
    public static int statusCode;

    public static List<string> serverList = Endpoints("main"), serverListTW = Endpoints("overseas"), serverListTest = Endpoints("inner");

    static List<string> Endpoints(string list) => BuildSettings.Read<List<string>>("addresses.voice.speech." + list);

    /// <param name="callback">Gets 0 and the text, or the service's status and reason, or -9999 and the last network error.</param>
    public static void GetAudioStringAsync(byte[]? audioData, string? audioType, int audioRate, int pro_id, VTCallManager.RecordEntry entry,
        Action<int, string, VTCallManager.RecordEntry>? callback)
    {
        // Stops at the first fault. The null checks here are what allow callback! and audioType!
        // further down.
        string? fault = audioData == null || callback == null || string.IsNullOrEmpty(audioType)
            ? "[VTCall.AudioToString.GetAudioStringAsync] some params is null, please check!"
            : audioType is not ("pcm" or "wav" or "amr" or "mvta") ? "[VTCall.AudioToString.GetAudioStringAsync] audioType must be pcm, wav, amr or mvta, please check!"
            : audioRate is not (8000 or 16000) ? "[VTCall.AudioToString.GetAudioStringAsync] audioRate must be 8000 or 16000, please check!" : null;
        if (fault != null)
        {
            EngineLog.Log(fault);
            return;
        }

        IPubInterface? game = PubInterfaceMgr.Instance.GetPubInterface();
        // The inner network wins over overseas, and without an interface serverList is used.
        bool inner = game?.IsInnerNet() == true;
        EngineLog.Log("innerNet?" + inner);
        List<string> endpoints = inner ? serverListTest : game?.IsOverseas() == true ? serverListTW : serverList;
        if (endpoints.Count > 0) Ask(0);
        else callback!(NoAnswer, "There is no speech service", entry);

        void Ask(int cur)
        {
            EngineLog.Log("轮询开始 cur: " + cur);
            var request = new WebRequest("post", endpoints[cur]) { Body = audioData };
            request.SetHeader("Content-Type", "application/raw; charset=utf-8");
            request.SetHeader("product", pro_id.ToString(CultureInfo.InvariantCulture));
            request.SetHeader("type", audioType!);
            request.SetHeader("rate", audioRate.ToString(CultureInfo.InvariantCulture));
            request.SetHeader("token", BuildSettings.Text("keys.speech"));
            HttpClient.UseCustomHttp(request, ended => OnEnded(ended, cur), TimeLimit);
        }

        void OnEnded(WebRequest request, int cur)
        {
            if (!request.NetworkError)
            {
                (statusCode, string text) = Read(request.Text);
                callback!(statusCode, text, entry);
            }
            else if (cur + 1 < endpoints.Count)
            {
                // With two endpoints, a failure at cur 0 comes here and asks 1; a failure there
                // makes cur + 1 equal to the count and ends the search.
                EngineLog.Log("失败。开始轮询");
                Ask(cur + 1);
            }
            else
            {
                EngineLog.Log("轮询结束");
                EngineLog.Log("[VTCall.AudioToString.GetAudioStringAsync] error: " + request.Error);
                callback!(NoAnswer, request.Error, entry);
            }
        }
    }

    static (int Status, string Text) Read(string body)
    {
        // A status of 0 brings the result, another brings the message: status 5 gives (5,
        // message). An answer without a status counts as NoStatus, so it is treated as a failure
        // too.
        static (int, string) Values(LooseJson json) => json.Int("status", NoStatus) is not 0 and int status ? (status, json.Text("message")) : (0, json.Text("result"));

        EngineLog.Log("request TokenData: " + body.Length);    // the text may be private
        return LooseJson.TryRead(body, Values, out var answer) ? answer : (NoStatus, "The answer is no JSON");
    }
}
