using Client;

namespace VTPublic.WordsCheck;

/// <summary>The filter's settings. The game changes them before it makes its checkers.</summary>
public static class Config
{
    public static readonly PubLog m_Logger = new("wordscheck");

    /// <summary>The new mode, in which each entry has a level. The server switches it.</summary>
    public static bool IsUseNewUpdate;

    /// <summary>The emoticons that exist; "#12" is never masked. Read once.</summary>
    public static string FaceRanges = "1,118|122,130|180,186|190,193";

    /// <summary>In texts without Chinese only whole words count.</summary>
    public static bool IsWordCheck;

    // The cache of the update, in the persistent data folder
    public static string PBZINI_FILE_PATH = "ini";
    public static string PBZINI_FILE_NAME = Path.Combine(PBZINI_FILE_PATH, "pbz.ini");
    public static string PBZINI_FILE_NAME_OLD = Path.Combine(PBZINI_FILE_PATH, "oldpbz.ini");
    public static string PBZ_FILE_PATH = "pbz";
    public static string PBZ_FILE_PATH_OLD = "oldpbz";

    /// <summary>Seconds between two posts of the versions.</summary>
    public static float RUN_INTERVAL = 300;

    // Sections of the ini files
    public static string MD5KEY = "versionmd5";
    public static string VERSIONSKEY = "versions";

    public static string desKey => BuildSettings.Text("keys.wordCache");

    /// <summary>Kept for callers that ask for it; the cipher's mode takes none.</summary>
    public static readonly byte[] desIV = new byte[8];

    /// <summary>Kinds of checkers.</summary>
    public const int iWord = 1, iName = 2;

    /// <summary>Kinds of <see cref="DictStringList"/>.</summary>
    public const int WORDDATA = 1, SENTENCEDATA = 2, NAMEDATA = 3;

    /// <summary>Files with further entries for all checkers.</summary>
    public static string WordsShieldPlusName = "", SentenceShiedPlusName = "", NameShiedPlusName = "";

    /// <summary>Files with what all checkers let pass.</summary>
    public static string WordsShieldWhiteName = "", SentenceShiedWhiteName = "", NameShiedWhiteName = "";

    public static string COMMON_CHATDATA_PATH = "pub_common_textcheckdata/common_chat.txt";
    public static string TW_CHATDATA_PATH = "pub_tw_textcheckdata/tw_chat.txt";
    public static string CN_CHATDATA_PATH = "pub_cn_textcheckdata/cn_chat.txt";
    public static string SHENHE_CHATDATA_PATH = "pub_shenhe_textcheckdata/shenhe_chat.txt";
    public static string COMMON_BLACKCHATDATA_PATH = "pub_common_textcheckdata/common_blackchat.txt";
    public static string TW_BLACKCHATCHATDATA_PATH = "pub_tw_textcheckdata/tw_blackchat.txt";
    public static string CN_BLACKCHATCHATDATA_PATH = "pub_cn_textcheckdata/cn_blackchat.txt";
    public static string COMMON_NAMECHATDATA_PATH = "pub_common_textcheckdata/common_name.txt";
    public static string TW_NAMECHATDATA_PATH = "pub_tw_textcheckdata/tw_name.txt";
    public static string CN_NAMECHATDATA_PATH = "pub_cn_textcheckdata/cn_name.txt";
    public static string SHENHE_NAMECHATDATA_PATH = "pub_shenhe_textcheckdata/shenhe_name.txt";

    public static string COMMON_CHATDATA_PATH_OLD = "pub_common_textcheckdata/common_chat_old.txt";
    public static string TW_CHATDATA_PATH_OLD = "pub_tw_textcheckdata/tw_chat_old.txt";
    public static string CN_CHATDATA_PATH_OLD = "pub_cn_textcheckdata/cn_chat_old.txt";
    public static string SHENHE_CHATDATA_PATH_OLD = "pub_shenhe_textcheckdata/shenhe_chat_old.txt";
    public static string COMMON_BLACKCHATDATA_PATH_OLD = "pub_common_textcheckdata/common_blackchat_old.txt";
    public static string TW_BLACKCHATCHATDATA_PATH_OLD = "pub_tw_textcheckdata/tw_blackchat_old.txt";
    public static string CN_BLACKCHATCHATDATA_PATH_OLD = "pub_cn_textcheckdata/cn_blackchat_old.txt";
    public static string COMMON_NAMECHATDATA_PATH_OLD = "pub_common_textcheckdata/common_name_old.txt";
    public static string TW_NAMECHATDATA_PATH_OLD = "pub_tw_textcheckdata/tw_name_old.txt";
    public static string CN_NAMECHATDATA_PATH_OLD = "pub_cn_textcheckdata/cn_name_old.txt";
    public static string SHENHE_NAMECHATDATA_PATH_OLD = "pub_shenhe_textcheckdata/shenhe_name_old.txt";

    /// <summary>The parts of a combination of this level may stand any distance apart.</summary>
    public const int HIGHLEVEL = 5;

    /// <summary>Fillers, which don't count as distance.</summary>
    public static string FILTRATION = "一二三四五六七八九十￥…（）—《》、。【】‘’、“”·";
}
