using Interpreter;

namespace InterpreterTests;

/// <summary>
/// The child process of the tests: damages the small module at random places, loads what is left of it, translates all
/// and runs all. Any error is fine as long as it is one of the module; the code of the interpreter itself must not fail.
/// </summary>
static class Damage
{
    static readonly string[] Methods = ["Formulas", "Simulation", "PathFinding", "RecentlyUsed", "MatchTable"];

    static int Main(string[] arguments)
    {
        int first = int.Parse(arguments[0]), rounds = int.Parse(arguments[1]);
        byte[] whole = File.ReadAllBytes(Modules.PathOf(Modules.Small));
        int wrong = 0;
        for (int seed = first; seed < first + rounds; seed++)
        {
            Console.WriteLine($"seed {seed}");
            byte[] module = [.. whole];
            var random = new Random(seed);
            for (int i = random.Next(1, 6); i > 0; i--) module[random.Next(0x200, module.Length)] = (byte)random.Next(256);
            if (Try(module) is not { } fault) continue;

            wrong++;
            Console.WriteLine(fault);
        }

        return wrong;
    }

    static Exception? Try(byte[] module)
    {
        using var domain = new ScriptDomain { AllowAnyCallback = true, FallbackAdaptor = _ => HostAdaptor.Direct };
        try
        {
            domain.LoadAssembly(new MemoryStream(module));
            foreach (TypeRecord type in domain.LoadedTypes.Values.Where(t => t is { IsScriptType: true, HasOpenParameters: false, IsDelegate: false }).ToArray()) domain.PreWarm(type.FullName, recursive: false);
        }
        catch (BadImageFormatException) { return null; }
        catch (Exception e) { return e; }

        foreach (string method in Methods)
        {
            // Damage can make a loop endless; its thread ends with the process.
            var run = new System.Threading.Thread(() => { try { domain.Invoke("Programs.Whole", method, null); } catch { } }) { IsBackground = true };
            run.Start();
            if (!run.Join(500)) break;

            GC.Collect();    // ends the process if a reference leads astray
        }

        return null;
    }
}
