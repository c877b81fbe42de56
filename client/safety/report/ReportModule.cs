namespace VTPublic.Report;

public class ReportModule : Singleton<ReportModule>
{
    /// <summary>A chat message that backs a report.</summary>
    public struct Evidence : IComparable<Evidence>
    {
        /// <summary>1 text, 2 voice, 3 voice with its text.</summary>
        public int iType;
        /// <summary>Unix seconds.</summary>
        public int iTime;
        public string? sChannelName;
        public string? sRoleName;
        public string? sVoiceUrl;
        /// <summary>Seconds.</summary>
        public string? sVoiceLen;
        public string? sText;
        public string? sTransText;

        /// <summary>The newest comes first.</summary>
        public readonly int CompareTo(Evidence other) => other.iTime.CompareTo(iTime);
    }
}
