/*
 * Holds the Chinese texts of the naming panels, each serving as lookup key and as fallback. Say
 * translates a text first and then fills in its numbered values, so rewording a constant also
 * changes its key.
 */
using System.Globalization;

namespace VTPublic.RenameUI;

/// <summary>The texts of the naming panels, which are also their keys in the game's tables.</summary>
public static class NameConfig
{
    public const string InfoRenameContentCost = "本次修改名字需要<color=#3883f8ff>{0}个钻石</color>";
    public const string InfoRenameContentFree = "本次修改名字<color=#3883f8ff>完全免费</color>";
    public const string InfoRenameContentForce = "你的名字<color=#3883f8ff>{0}</color>与其他角色重名\n需要修改名字后才能进入游戏";
    /// <summary>
    /// The upper bound is exclusive: for free levels 10 to 20 the caller passes 10 and 21.
    /// </summary>
    public const string InfoRenameTips = "{0}≤等级<{1}时可免费改名一次";
    public const string InfoRenamePopConfirmTitle = "确定改名";
    public const string InfoRenamePopConfirmContentFree = "你确定要将名字改为<color=#3883f8ff>{0}</color>吗？\n本次改名完全免费";
    public const string InfoRenamePopConfirmContentCost = "你确定要将名字改为<color=#3883f8ff>{0}</color>吗？\n本次改名需要{1}个钻石";
    public const string InfoRenamePopCancelTitle = "取消改名";
    public const string InfoRenamePopCancelContent = "您已经{0}级，{1}级以下可以免费改名，\n确定要取消改名吗？";
    /// <summary>
    /// The limits are written out and must match the range NamePanel.OnOpen sets.
    /// </summary>
    public const string InfoRenameCheckErrorLength = "请输入2-7个字范围的名字";
    public const string InfoRenameCheckErrorNeedEnOrCn = "名字必须含有汉字或字母";
    public const string InfoRenameCheckErrorInvalid = "名字含有不合法的字符";
    public const string InfoRenameCheckErrorBegin = "名字开头不能为“＃”或“※”";

    /// <summary>In the player's language, with the values filled in.</summary>
    internal static string Say(string text, params object[] values)
    {
        text = PubInterfaceMgr.Instance.GetPubInterface()?.GetLan(text) ?? text;
        // Without values the text skips formatting, so braces in it stay as they are.
        return values.Length == 0 ? text : string.Format(CultureInfo.InvariantCulture, text, values);
    }
}
