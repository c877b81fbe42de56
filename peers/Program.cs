using System.Text.Json;
using Peers;

const string Usage = """
    peers publish PACKAGED PATCHES    offers packaged files as the next patch
    peers SERVER [--settings FILE] [--patches FOLDER]
      game    the game server
      patch   the patch server, which serves FOLDER
      all     every server
    The settings file tells the game where the servers are; it takes the file with its own --settings.
    """;

if (args is ["publish", var packaged, var patches])
{
    Console.WriteLine($"patch {Patches.Publish(packaged, patches)}");
    return 0;
}

Dictionary<string, string> options = args.Skip(1).Chunk(2).ToDictionary(pair => pair[0], pair => pair[^1]);
var known = new Dictionary<string, Func<IPeer>>
{
    ["game"] = () => new GameServer(),
    ["patch"] = () => PatchServer.ForPeople(options.GetValueOrDefault("--patches", "patches")),
};

if (args.Length % 2 == 0 || (args[0] != "all" && !known.ContainsKey(args[0])) || options.Keys.Any(option => option is not ("--settings" or "--patches")))
{
    Console.Error.WriteLine(Usage);
    return 2;
}

IPeer[] running = [.. known.Where(server => args[0] == "all" || args[0] == server.Key).Select(server => server.Value())];
var addresses = running.SelectMany(server => server.Addresses).ToDictionary();
foreach ((string name, string address) in addresses) Console.WriteLine($"{name}: {address}");
if (options.TryGetValue("--settings", out string? file))
{
    // moved into place, so that whoever waits for the file finds it whole
    var hosts = running.OfType<PatchServer>().ToDictionary(_ => PatchServer.Host, server => server.Address);
    File.WriteAllText(file + ".new", JsonSerializer.Serialize(new { addresses, hosts }));
    File.Move(file + ".new", file, overwrite: true);
}
Thread.Sleep(Timeout.Infinite);
return 0;
