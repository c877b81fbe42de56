using VTPublic.WordsCheck;
using static VTPublic.VTCall.VTCallDefine;

namespace VTPublic.VTCall;

/// <summary>Names of white files for the two checkers.</summary>
public static class AudioShieldConfig
{
    public static string publicChatCheckWhiteList = "", privateChatCheckWhiteList = "";
}

/// <summary>The word filter for transcripts.</summary>
public class AudioShieldManager
{
    public static AudioShieldManager Instance { get; } = new();

    ChatCheck? publicChatCheck, privateChatCheck;

    public void Init()
    {
        UnInit();
        (publicChatCheck = new ChatCheck()).InitChannel(true, AudioShieldConfig.publicChatCheckWhiteList, "");
        (privateChatCheck = new ChatCheck()).InitChannel(false, AudioShieldConfig.privateChatCheckWhiteList, "");
    }

    public void Refresh()
    {
        publicChatCheck?.Refresh();
        privateChatCheck?.Refresh();
    }

    public void UnInit()
    {
        publicChatCheck?.Dispose();
        privateChatCheck?.Dispose();
        publicChatCheck = privateChatCheck = null;
    }

    /// <summary>The text with its forbidden words masked. None if it is blocked, as a long number is in a group.</summary>
    public string? ShieldWorld(string? msg, ChatChannelType channelType)
    {
        if (string.IsNullOrEmpty(msg) || channelType == ChatChannelType.CCT_NONE) return null;

        ChatCheck? checker = channelType switch { ChatChannelType.CCT_PERSON => privateChatCheck, ChatChannelType.CCT_GROUP => publicChatCheck, _ => null };
        if (checker == null) return "";

        return checker.IsSentenceShield(msg, channelType == ChatChannelType.CCT_GROUP, "") ? null : checker.ShieldWord(msg, "");
    }
}
