/*
 * Picks one packer command by the shape of the arguments; those that look for faults report
 * through Tell, and anything that fits no command prints the usage and ends with 2.
 */
using System.Text;
using Packer;

Console.OutputEncoding = Encoding.UTF8;

switch (args)
{
    case ["build", var content, var into]:
        return Tell(Packing.Build(content, into, out IReadOnlyList<string> written), () => $"{written.Count} files written");

    case ["check", var content]:
        return Tell(Packing.Check(content), () => "no faults");

    case ["patch", var old, var now, var into]:
        Console.WriteLine($"{PatchList.WritePatch(old, now, into)} files changed");
        return 0;

    case ["fields", var type]:
        return Tell(FieldList.Of(type, out string fields), () => fields);

    default:
        Console.Error.WriteLine("""
            packer build CONTENT OUT        packs what has changed
            packer check CONTENT            only looks for faults
            packer patch OLD NEW FOLDER     what differs between two packaged folders, for the patch server
            packer fields TYPE              what a template can say about a component
            """);
        return 2;
}

// The success text comes as a function, so it is made only when the list of faults is empty, from
// results already set by then. Faults go to the error stream and end with 1.
static int Tell(IReadOnlyList<string> faults, Func<string> success)
{
    foreach (string fault in faults) Console.Error.WriteLine(fault);
    if (faults.Count == 0) Console.WriteLine(success());
    return faults.Count == 0 ? 0 : 1;
}
