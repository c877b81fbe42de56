/*
 * Puts a customer service link on the settings' help page and registers three commands that open a
 * web address full screen, inset or in the browser. All three go through AddPage, which demands
 * exactly one word.
 */
using Engine;
using VTPublic;

namespace Q7B3;

/// <summary>The way to the customer service, and commands for the web board that shows it.</summary>
public class Support : Feature
{
    public override void Init()
    {
        Settings.Add(SettingsPage.Help, new LinkSetting("Settings_Support", "Icon/Support", () => CustomerServiceHFInvoke.OpenCustomerService(Player.Plays)));

        AddPage("#web", "全屏打开网页", address => AndroidGameboardLib.OpenVTGameBoard(address, "", "", "", "", false, message => GameConsole.Say("网页: " + message)));
        AddPage("#webinset", "在屏幕中央打开网页", address =>
            VTGameBoard.OpenCustomizeVTGameBoard(address, false, new Rect(Device.Width / 6f, Device.Height / 6f, Device.Width / 1.5f, Device.Height / 1.5f)));
        AddPage("#browser", "用浏览器打开网页", address => VTGameBoard.OpenVTGameBoardByBrowser(address, false));
    }

    static void AddPage(string command, string description, Action<string> open) => GameConsole.Add("网页", command + " http://support.vantor.test/support/hours", description, words =>
    {
        if (words.Length != 1) return "需要一个网址";

        open(words[0]);
        return "";
    });
}
