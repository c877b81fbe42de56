using System.Text.Json;
using Peers;

const string Usage = """
    peers SERVER [--settings FILE]
      game    the game server
      all     every server
    The file gets the servers' addresses; the game takes it with its own --settings.
    """;

var known = new Dictionary<string, Func<IPeer>>
{
    ["game"] = () => new GameServer(),
};

if (args is not ([_] or [_, "--settings", _]) || (args[0] != "all" && !known.ContainsKey(args[0])))
{
    Console.Error.WriteLine(Usage);
    return 2;
}

IPeer[] running = [.. known.Where(server => args[0] == "all" || args[0] == server.Key).Select(server => server.Value())];
var addresses = running.SelectMany(server => server.Addresses).ToDictionary();
foreach ((string name, string address) in addresses) Console.WriteLine($"{name}: {address}");
if (args is [_, _, string file])
{
    // moved into place, so that whoever waits for the file finds it whole
    File.WriteAllText(file + ".new", JsonSerializer.Serialize(new { addresses }));
    File.Move(file + ".new", file, overwrite: true);
}
Thread.Sleep(Timeout.Infinite);
return 0;
