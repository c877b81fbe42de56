/*
 * Gets the text of a clip, asking the nearest source first. InsertToTranslateQueue answers from
 * File2TranslateMap at once, queues the clip for AsynLocalTranslate if a transcript is on disk, or
 * else leaves it to Translate, whose queue AsynPostForTranslate sends to the speech service. The
 * answer comes to OnTranscript, which filters it, calls back and keeps a success in memory and on
 * disk. Both routines run while m_bIsInitComplated is set, so what is queued earlier waits until
 * Init has started them.
 */
using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;
using static VTPublic.VTCall.VTCallDefine;

namespace VTPublic.VTCall;

// The text of a clip comes from memory, from a file of an earlier run, or from the speech service. It may be private, so logs get only its length.
public partial class VTCallManager
{
    const int NoClip = 1, Unreadable = -9999;

    static readonly WaitSeconds waitTimes = new(0.2f);

    /// <summary>Filtered transcripts, by the clip's file.</summary>
    public static Dictionary<string, string> File2TranslateMap = [];

    readonly Queue<RecordEntry> m_PostQueue = [], m_LocalTranslateQueue = [];
    /// <summary>
    /// Numbers transcriptions for the log. Their entries never enter m_RecordEntryMap, so a number
    /// may equal that of a transfer.
    /// </summary>
    int m_iCid = 1001;

    static string m_sTranslateMemoryPath => App.Options.PersistentFolder + "/VTCall/AudioToString";

    /// <summary>
    /// Named by the clip's path, not its content: the first four bytes of the hash, read as a
    /// signed number, such as 1234 or -1234. The name is the same in each run, which
    /// string.GetHashCode would not give; another scheme would lose sight of transcripts already
    /// stored.
    /// </summary>
    static string TranscriptFileOf(string clip) =>
        Path.Combine(m_sTranslateMemoryPath, BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(clip))).ToString(CultureInfo.InvariantCulture));

    public void InsertToTranslateQueue(string file, Action<int, string>? callback, ChatChannelType chatChannelType) =>
        InsertToTranslateQueue(file, (code, clip, text) =>
        {
            m_logger.Info("Translate Callback Filename is " + clip);
            callback?.Invoke(code, text);
        }, chatChannelType);

    /// <param name="callback">Gets 0, the file and its text, or another code with the reason. A text that is empty or blocked gives no call.</param>
    public void InsertToTranslateQueue(string file, Action<int, string, string>? callback, ChatChannelType chatChannelType)
    {
        // A null key would make the lookup throw.
        file ??= "";
        if (File2TranslateMap.GetValueOrDefault(file) is { Length: > 0 } text)
        {
            m_logger.Info("文本已缓存：" + text.Length);
            callback?.Invoke(0, file, text);
        }
        else if (File.Exists(TranscriptFileOf(file)))
        {
            m_logger.Info("AsynLocalTranslate start");
            // No channel is given, because the stored text was filtered before it was written.
            m_LocalTranslateQueue.Enqueue(new RecordEntry { File = file, TranslateCallbackWithFilename = callback });
        }
        else
        {
            m_logger.Info("AsynPostForTranslate start");
            Translate(file, callback, chatChannelType);
        }
    }

    /// <summary>Asks the service, whatever is known already.</summary>
    public void Translate(string file, Action<int, string, string>? callback, ChatChannelType chatChannelType)
    {
        if (!File.Exists(file))
        {
            callback?.Invoke(NoClip, file, "");
            return;
        }

        m_logger.Info("file: " + file);
        // The bytes are read now, so the clip may be deleted while it waits.
        m_PostQueue.Enqueue(new RecordEntry
        {
            Rid = ++m_iCid,
            File = file,
            audioData = File.ReadAllBytes(file),
            TranslateCallbackWithFilename = callback,
            ChannelType = chatChannelType,
        });
        m_logger.Info(m_iCid + " Start Translate ");
    }

    IEnumerator AsynPostForTranslate()
    {
        m_logger.Info("AsynPostForTranslate init IsInitComplated " + m_bIsInitComplated);
        while (m_bIsInitComplated)
        {
            if (m_PostQueue.TryDequeue(out RecordEntry? entry))
            {
                m_logger.Info("Start AsynPostForTranslate");
                // Does not wait for the answer, so several requests can be open at once, started
                // about 0.2 seconds apart or more.
                AudioToString.GetAudioStringAsync(entry.audioData, "mvta", 8000, m_iProductId, entry, OnTranscript);
            }
            yield return waitTimes;
        }
        m_logger.Info("del AsynPostForTranslate");
    }

    /// <summary>
    /// Failures come here too, with the reason in heard, and pass the same filter before the
    /// callback.
    /// </summary>
    void OnTranscript(int code, string heard, RecordEntry entry)
    {
        if (AudioShieldManager.Instance.ShieldWorld(heard, entry.ChannelType) is not { Length: > 0 } filtered) return;

        string text = filtered.TrimEnd('，');
        Tell(() => entry.TranslateCallbackWithFilename?.Invoke(code, entry.File, text));
        if (code != 0) return;

        // The first transcript stays: a repeated Translate gives its new text to the callback but
        // changes neither memory nor file.
        if (File2TranslateMap.TryAdd(entry.File, text)) Store(TranscriptFileOf(entry.File), text);
        else m_logger.Info("{0}已有对应翻译文件", entry.File);
    }

    /// <summary>In whole, since half a text would be believed for good.</summary>
    static void Store(string file, string text) => Disk.Later(() =>
    {
        try
        {
            Disk.Replace(file, Encoding.UTF8.GetBytes(text));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            m_logger.Warning("A transcript is not stored: {0}", error.Message);
        }
    });

    IEnumerator AsynLocalTranslate()
    {
        m_logger.Info("AsynLocalTranslate init IsInitComplated " + m_bIsInitComplated);
        while (m_bIsInitComplated)
        {
            if (m_LocalTranslateQueue.TryDequeue(out RecordEntry? entry)) yield return ReadTranscript(entry);
            yield return waitTimes;
        }
        m_logger.Info("del AsynLocalTranslate");
    }

    IEnumerator ReadTranscript(RecordEntry entry)
    {
        string file = TranscriptFileOf(entry.File);
        // Read off the calling thread while this routine waits. If the file has gone since it was
        // queued, the callback gets -9999 and the inner error's message, since a task wraps what
        // it throws.
        Task<string> reading = Task.Run(() => File.ReadAllText(file));
        while (!reading.IsCompleted) yield return null;

        (int code, string text) = reading.Exception is { } error ? (Unreadable, error.InnerException!.Message) : (0, File2TranslateMap[entry.File] = reading.Result);
        Tell(() => entry.TranslateCallbackWithFilename?.Invoke(code, entry.File, text));
    }
}
