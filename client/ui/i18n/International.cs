using Newtonsoft.Json.Linq;

namespace VTPublic.XQ.International;

/// <summary>A text of the game server with its parameters.</summary>
public class International
{
    public string? m_Word;

    /// <summary>The text, and an object of values by name.</summary>
    public JArray Data = [];

    /// <summary>The text to show.</summary>
    public string? Pack()
    {
        m_Word = InterfaceInternational.GetRealString((string?)Data[0]);
        // From the last to the first, so that $10 comes before $1
        foreach (JProperty parameter in ((JObject)Data[1]).Properties().Reverse())
            m_Word = m_Word?.Replace("$" + parameter.Name, InterfaceInternational.GetRealString((string?)parameter.Value));
        return m_Word;
    }

    public override string? ToString() => Pack();
}
