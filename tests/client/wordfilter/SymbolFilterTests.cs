/*
 * Runs CUpdateTool.ReplaceSymbol in a client on the packaged content: emoji, private-use
 * characters and Cyrillic letters go, while Chinese, bopomofo, ASCII, tabs and unusual blanks
 * stay.
 */
using EngineTests;
using VTPublic.WordsCheck;

namespace ClientTests;

public class SymbolFilterTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    [Theory]
    [InlineData("lin.dan_88@mail-box.cn", "lin.dan_88@mail-box.cn")]
    [InlineData("P@ss w0rd!#", "P@ss w0rd!#")]
    [InlineData("你好，赢了！😀", "你好，赢了！")]
    [InlineData("網路·ㄅ\t㐀\n", "網路·ㄅ\t㐀\n")]
    [InlineData("a\u2006b✂\ue000Я", "a\u2006b")]
    public void Only_what_players_type_stays(string typed, string kept) => Assert.Equal(kept, CUpdateTool.ReplaceSymbol(typed));
}
