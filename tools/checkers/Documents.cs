using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using GameTool;

namespace ResourceTool;

/// <summary>How all checkers read and write their files. Paths are full ones.</summary>
static class Documents
{
    internal const string SavesReport = "save report at path ", SavesList = "save resource list at path ";

    static readonly JsonSerializerOptions Form = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,    // the averages of an asset without samples
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <param name="ifEmpty">Logged for a missing or empty file, which gives a new document.</param>
    /// <returns>Null if the text is no such document.</returns>
    internal static T? LoadXml<T>(string path, string? ifEmpty = null) where T : XmlConfigBase, new() =>
        Read(path, ifEmpty) is { } text ? XmlConfigBase.DeSerialize<T>(text) : new T();

    /// <returns>Null for a missing or empty file.</returns>
    internal static T? LoadJson<T>(string path, string ifEmpty) where T : class => Read(path, ifEmpty) is { } text ? JsonSerializer.Deserialize<T>(text, Form) : null;

    static string? Read(string path, string? ifEmpty)
    {
        if (FileUtils.ReadStringFile(path) is { Length: > 0 } text) return text;

        if (ifEmpty != null) EngineLog.Log(ifEmpty);
        return null;
    }

    internal static void SaveXml<T>(T document, string path, string line) => Write(XmlConfigBase.Serialize(document), path, line);

    internal static void SaveJson<T>(T document, string path, string line) => Write(JsonSerializer.Serialize(document, Form), path, line);

    static void Write(string text, string path, string line)
    {
        EngineLog.Log(line + path);
        FileUtils.WriteStringFile(path, text);
    }

    /// <summary>True once for each time that the file was written.</summary>
    internal static bool HasChanged(string path, ref long lastWriteTime)
    {
        if (FileUtils.GetFileInfo(path)?.LastWriteTimeUtc.ToFileTimeUtc() is not { } written || written == lastWriteTime) return false;

        lastWriteTime = written;
        return true;
    }
}
