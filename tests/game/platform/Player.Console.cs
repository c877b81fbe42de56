namespace GameTests;

public sealed partial class Player
{
    /// <summary>Opens the console if need be and runs the command in it. It stays open, until F1.</summary>
    public Player Command(string command)
    {
        if (!Sees("GMPanel")) Press("BtnConsole");
        return Type("GMPanel/InputField", command).Press("ButtonExecute");
    }

    public Player CloseConsole() => Hit(Key.F1).WaitUntilGone("GMPanel");
}
