using System.Text;
using System.Xml;
using System.Xml.Serialization;

namespace GameTool;

/// <summary>Base of all configurations, status files and reports: their public members are the elements of an XML document.</summary>
public abstract class XmlConfigBase
{
    /// <param name="typelist">Further classes that members may hold.</param>
    /// <returns>Begins with a byte-order mark.</returns>
    public static string Serialize<T>(T config, Type[]? typelist = null)
    {
        using var buffer = new MemoryStream(64);
        using var writer = new XmlTextWriter(buffer, Encoding.UTF8) { Formatting = Formatting.Indented };
        SerializerOf<T>(typelist).Serialize(writer, config);
        return Encoding.UTF8.GetString(buffer.ToArray());
    }

    /// <returns>Null, with a warning, if the text is no such document.</returns>
    public static T? DeSerialize<T>(string xmlData, Type[]? typelist = null) where T : class
    {
        try
        {
            return (T?)SerializerOf<T>(typelist).Deserialize(new MemoryStream(Encoding.UTF8.GetBytes(xmlData)));
        }
        catch (InvalidOperationException error)
        {
            EngineLog.LogWarning("LoadStringFile. Path Inexistent: " + error);
            return null;
        }
    }

    // Only the serializers without further types are kept by the runtime; each other one is compiled anew.
    static XmlSerializer SerializerOf<T>(Type[]? typelist) => typelist is { Length: > 0 } ? new XmlSerializer(typeof(T), typelist) : new XmlSerializer(typeof(T));
}
