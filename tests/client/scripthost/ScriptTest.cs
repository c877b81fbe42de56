/*
 * Gives the loading tests a client whose package holds the test module as loose files, and the
 * means to change that. The constructor fills the Packaged folder but doesn't load, so a test can
 * still alter files with Put or switch to packed bundles with StartRelease before it calls Init.
 * Call and CallNatively then run the same module in the interpreter and in the runtime.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Packer;
using ScriptHost;

namespace ClientTests;

/// <summary>A client whose package holds the tests' own module.</summary>
public abstract class ScriptTest : RunningClient
{
    protected const string Dll = "HotFixModules/Game/Game_dll.bytes", Pdb = "HotFixModules/Game/Game_pdb.bytes";

    /// <summary>
    /// Read once and shared by the tests, so the array must be copied before it is changed.
    /// </summary>
    protected static byte[] Module { get; } = File.ReadAllBytes(PathOf("test-module.dll"));
    protected static byte[] Symbols { get; } = File.ReadAllBytes(PathOf("test-module.pdb"));

    protected static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, file);

    protected ScriptTest()
    {
        File.Copy(Path.Combine(Content, "bundles/packABConfig.json"), Path.Combine(Packaged, "packABConfig.json"));
        Put(Packaged, Dll, Module);
        Put(Packaged, Pdb, Symbols);
    }

    /// <summary>
    /// Starts from this source file: the first ".." takes away the file name and the others climb
    /// to the root of the repository.
    /// </summary>
    static string Content => Path.GetFullPath(Path.Combine(Here(), "../../../../content"));
    /// <summary>
    /// The compiler fills in the path of the calling source file, so the argument must be left out.
    /// </summary>
    static string Here([CallerFilePath] string path = "") => path;

    protected static void Put(string folder, string path, byte[] bytes)
    {
        string file = Path.Combine(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }

    /// <summary>Packs the module as a release has it, and starts the client with that.</summary>
    protected void StartRelease()
    {
        string work = Path.Combine(Persistent, "../release"), content = Path.Combine(work, "content");
        Put(content, "bundles/packABConfig.json", File.ReadAllBytes(Path.Combine(Content, "bundles/packABConfig.json")));
        // Turns on the publish mode for the packed client.
        Put(content, "builtin/AppPublishConfig.data", "AppPublishConfig\n  m_Config  publishMode=true"u8.ToArray());
        Put(work, "build/module/" + Dll, Module);
        Put(work, "build/module/" + Pdb, Symbols);
        Assert.Empty(Packing.Build(content, Path.Combine(work, "packaged"), out IReadOnlyList<string> written));
        // No loose module may be in the package, or the release tests could load that instead of
        // the bundle.
        Assert.DoesNotContain(written, file => file.StartsWith("HotFixModules", StringComparison.Ordinal));
        Start(options => options.PackagedFolder = Path.Combine(work, "packaged"));
    }

    /// <summary>
    /// Needs a loaded domain, so Init comes first.
    /// </summary>
    protected static object? Call(string type, string method, params object?[] arguments) => ScriptHostManager.appdomain!.Invoke(type, method, null, arguments);

    /// <summary>
    /// Loading the same path again yields the same assembly, so static notes last from one call to
    /// the next. They are separate from those in the interpreter. Exceptions arrive as they were
    /// thrown, without a wrapper from reflection.
    /// </summary>
    protected static object? CallNatively(string type, string method) =>
        Assembly.LoadFrom(PathOf("test-module.dll")).GetType(type)!.GetMethod(method)!.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
}
