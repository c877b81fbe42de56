/*
 * Starts the local servers for a game, or publishes a patch for them, by the shape of the
 * arguments. Serve holds the process open until it is killed. Damaged memory ends it with 1, and
 * arguments that fit no command end with 2.
 */
using System.Text.Json;
using Peers;

const string Usage = """
    peers serve FOLDER                runs all servers; FOLDER holds what they remember, and settings.json for the game
    peers publish PACKAGED PATCHES    offers packaged files as the next patch; PATCHES is FOLDER/patches
    """;

switch (args)
{
    case ["serve", var folder]:
        return Serve(folder);
    case ["publish", var packaged, var patches]:
        Console.WriteLine($"patch {Patches.Publish(packaged, patches)}");
        return 0;
    default:
        Console.Error.WriteLine(Usage);
        return 2;
}

static int Serve(string folder)
{
    try
    {
        using var servers = new Servers(folder, TimeProvider.System);
        Console.WriteLine($"game server {servers.Game.Address}, web server {servers.Web.Address}");
        servers.Web.Asked += call => Console.WriteLine($"{call.Method} {call.Host}{call.Path}");    // queries hold secrets
        servers.Game.Entered += session => Console.WriteLine($"role {session.Role} has entered");
        // Keeps the servers alive, since leaving this block would dispose them.
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }
    catch (JsonException error)
    {
        Console.Error.WriteLine($"memory.json in {folder} is damaged; without it the servers start anew. {error.Message}");
        return 1;
    }
}
