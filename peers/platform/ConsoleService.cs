/*
 * Turns a console packet into a call of a command: Run splits the text into words, looks up the
 * first in Game.Commands and shows the returned line through Say. Other services add commands to
 * that same dictionary, and help lists whatever it holds when called. A command with nothing to
 * show returns an empty string. The answer to a prompt box arrives later as a packet of its own.
 */
using System.Globalization;
using System.Text;

namespace Peers;

/// <summary>Runs the "$" commands of the game's console, and has those that belong to no feature.</summary>
public sealed class ConsoleService : Service
{
    const byte Command = 52, Answer = 250, PromptBox = 68, PromptAnswer = 56, GreyScreen = 112;

    /// <summary>
    /// Shared by all sessions and raised before use, so the first box is number 1. OnPromptAnswer
    /// reports the number that comes back.
    /// </summary>
    int _prompts;

    protected override void Start()
    {
        Game.Features.Add(Command, Run);
        Game.Features.Add(PromptAnswer, OnPromptAnswer);
        Game.Commands["help"] = new("lists the commands", (_, _) => string.Join('\n', Game.Commands.Select(command => $"${command.Key} {command.Value.Help}")));
        Game.Commands["time"] = new("tells the server's time", (_, _) => Now.ToString("u", CultureInfo.InvariantCulture));
        Game.Commands["prompt"] = new("TEXT: asks you, in a box", Prompt);
        Game.Commands["grey"] = new("1 or 0: switches the grey screen", Grey);
        Game.Commands["cut"] = new("cuts your line", Cut);
    }

    void Run(Session session, PacketReader packet)
    {
        // Read only to move past the field, so that the bytes left are the command's text alone.
        packet.LongText(2);    // the device
        string[] words = Encoding.UTF8.GetString(packet.Bytes(packet.Left)).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The length is tested first because words[0] would throw on an empty line.
        if (words.Length == 0 || !Game.Commands.TryGetValue(words[0], out ConsoleCommand? command))
        {
            Say(session, $"No such command: ${words.FirstOrDefault()}. See $help.");
            return;
        }
        try
        {
            // The name is cut off, so commands count their words from 0. "grey" without a word
            // runs past the array and "grey 300" overflows a byte; both end in the catch and show
            // the help.
            Say(session, command.Run(session, words[1..]));
        }
        catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException)
        {
            Say(session, $"${words[0]} {command.Help}");    // a slip in typing must not cost the line
        }
    }

    /// <summary>Shows a line in that player's console.</summary>
    public static void Say(Session session, string line)
    {
        if (line != "") session.Send(PacketWriter.Public(Answer).LongText(line, 2));
    }

    string Prompt(Session session, string[] words)
    {
        session.Send(PacketWriter.Public(PromptBox, 1).Integer(++_prompts, 4).LongText("", 2).LongText(string.Join(' ', words), 4)
            .Integer(2, 1).LongText("", 2).LongText("", 2)     // two buttons with their usual captions
            .Integer(0, 1).Integer(0, 4).Integer(0, 1)
            .Integer(0, 1));                                    // no close button
        return "";
    }

    static void OnPromptAnswer(Session session, PacketReader packet)
    {
        packet.Integer(1);
        // The holes are filled from left to right, so the question's number is read before the
        // button.
        Say(session, $"Question {packet.Integer(4)}: button {packet.Integer(1)}");
    }

    static string Grey(Session session, string[] words)
    {
        session.Send(PacketWriter.Public(GreyScreen).Integer(byte.Parse(words[0], CultureInfo.InvariantCulture), 1));
        return "";
    }

    static string Cut(Session session, string[] words)
    {
        session.Cut();
        return "";
    }
}
