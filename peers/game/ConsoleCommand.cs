namespace Peers;

/// <summary>Makes the server act, from the game's console.</summary>
/// <param name="Help">Its arguments and what it does, for the console's list.</param>
/// <param name="Run">Gets who typed it and the words behind its name; what it answers is shown in his console.</param>
public sealed record ConsoleCommand(string Help, Func<Session, string[], string> Run);
