/*
 * Gives each test a temporary project, a record of the log and, on request, a running engine with
 * packed content. The constructor fills the project folder, StartEngine starts the engine and
 * opens the bundles, Show copies an object out of them, and Dispose undoes it all. The package is
 * built once and shared by the tests of the process. Engine and log are shared by the process as
 * well, so tests must not run in parallel.
 */
using System.Runtime.CompilerServices;
using EngineTests;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace ToolTests;

/// <summary>A project of the test's own, and content of squares whose figures are known.</summary>
public abstract class ToolTest : SteppedByHand, IDisposable
{
    /// <summary>
    /// Packed at first use. Lazy also keeps an exception, so if packing fails, each test that needs
    /// the package fails with the same error.
    /// </summary>
    static readonly Lazy<string> Packed = new(PackSquares);

    readonly string _root = Directory.CreateTempSubdirectory("tools-").FullName;

    protected static string Package => Packed.Value;

    // A folder above the project has "Assets" in its name, too.
    protected string Project => $"{_root}/AssetsWork/Project";
    protected string Data => Project + "/Assets";
    protected string Out => _root + "/out";

    /// <summary>
    /// Texts only, in the order of their arrival; stack and kind are dropped.
    /// </summary>
    protected List<string> Logged { get; } = [];

    protected ToolTest()
    {
        // The tools look for these programs below the project's Assets, so the repository's own
        // are copied there.
        foreach (string program in Directory.GetFiles(InRepository("tools/project/Assets/PixelSumTool/Shader")))
            FileUtils.WriteByteFile($"{Data}/Tools/PixelSumTool/Shader/{Path.GetFileName(program)}", File.ReadAllBytes(program));
        // The event is static: without the removal in Dispose, this object would stay alive and go
        // on noting the lines of later tests.
        EngineLog.Received += Note;
    }

    void Note(string text, string stack, LogKind kind) => Logged.Add(text);

    /// <summary>
    /// The compiler fills in this source file's path. The three steps up drop the file name,
    /// "tools" and "tests", which leaves the repository's root, so the sources must still be where
    /// they were compiled.
    /// </summary>
    static string InRepository(string path, [CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "../../..", path));

    static string PackSquares()
    {
        // All particles appear at time 0, stand still and live for 100 s, so a test meets exactly
        // count squares of the given size.
        static string Particles(string name, int count, float size, string material = "Solid", string place = "") => $"""
            {name}  {place}
              + ParticleSystem  lifetime=100  speed=0  size={size}
                bursts
                  - time=0  count={count}
              + ParticleRenderer  materials={material}

            """;
        // Two more spaces in front of each line make the object a child of the one before it.
        // TrimEnd keeps the blank last line from being indented too.
        static string Below(string text) => "  " + text.TrimEnd().Replace("\n", "\n  ") + "\n";

        // Figures follow from the arguments: Two has 3 + 1 particles in two materials, Full covers
        // the view once, Double twice. Field brings a camera of its own, Yard has none.
        var content = new ContentFolder()
            .With("bundles/packABConfig.json", """[{ "dirName": "Test", "packingType": 0 }]""")
            .With("bundles/Test/Soft.shader", File.ReadAllText(InRepository("content/bundles/Effect/Soft.shader")))
            .With("bundles/Test/Soft.material", "shader=Test/Soft")
            .With("bundles/Test/Solid.material", "shader=Shader/Unlit")
            .WithPicture("bundles/Test/Red.png", 16, 16, Color.red)
            .With("bundles/Test/Red.material", "shader=Shader/Unlit  _MainTex=Test/Red")
            .With("bundles/Test/Slide.clip", "position.x=\"0:0:10:10 1:10:10:10\"")
            .With("bundles/Test/Slide.animator", "states\n  - name=Slide  clip=Test/Slide")
            .With("bundles/Test/Moving.ui", "Moving\n  Played\n    + ClipPlayer  clip=Test/Slide\n  Animated\n    + Animator  controller=Test/Slide\n  Steady\n    + ParticleSystem  rate=10  lifetime=2\n")
            .With("bundles/Test/One.ui", Particles("One", 1, 1))
            .With("bundles/Test/Two.ui", Particles("Two", 3, 1) + Below(Particles("Inner", 1, 1, "Red")))
            .With("bundles/Test/Mixed.ui", Particles("Mixed", 1, 1) + Below(Particles("Inner", 3, 1, "Soft")))
            .With("bundles/Test/Enough.ui", Particles("Enough", 200, 0.1f))
            .With("bundles/Test/Crowd.ui", Particles("Crowd", 250, 0.1f))
            .With("bundles/Test/Full.ui", Particles("Full", 1, 100))
            .With("bundles/Test/Double.ui", Particles("Double", 2, 100, "Soft"))
            .With("bundles/Test/Half.ui", "Half\n" + Below(Particles("Square", 1, 100, place: "position=50,0,0")))
            .With("bundles/Test/Nothing.ui", "Nothing\n")
            .With("bundles/Test/Field.scene", "Eye\n  + Camera\n" + Particles("Crowd", 250, 1))
            .With("bundles/Test/Yard.scene", Particles("One", 1, 1));
        foreach (string shader in new[] { "Shader/Unlit", "Shader/Copy", "Shader/Depth", "Shader/Skybox", "Custom/Overdraw" })
            content.With($"builtin/{shader}.shader", File.ReadAllText(InRepository($"content/builtin/{shader}.shader")));
        Assert.Empty(content.Pack(out _));
        // The package has to outlast the single test, so it is removed only when the process ends.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => content.Dispose();
        return content.Packaged;
    }

    /// <summary>
    /// Empty until StartEngine has run; Show would throw before that.
    /// </summary>
    List<Bundle> _bundles = [];

    /// <summary>For what is tested in this process.</summary>
    protected void StartEngine(Video video = Video.None)
    {
        App.Start(new AppOptions { Video = video, Width = 320, Height = 180, PackagedFolder = Package, PersistentFolder = Out, DataFolder = Data });
        _bundles = [.. Directory.GetFiles(Package + "/AssetBundles", "*.assetbundle").Select(file => Bundle.Open(file)!)];
    }

    /// <summary>
    /// Load gives null for a bundle without the object, so the first hit is taken and an unknown
    /// name throws. The copy leaves the bundle's template unchanged.
    /// </summary>
    protected SceneObject Show(string name) => EngineObject.Copy(_bundles.Select(bundle => bundle.Load<SceneObject>("Test/" + name)).First(template => template != null)!);

    public void Dispose()
    {
        // The engine works in folders below _root, so it is stopped before they are deleted; what
        // it logs while stopping is still noted.
        App.Stop();
        EngineLog.Received -= Note;
        Directory.Delete(_root, recursive: true);
        GC.SuppressFinalize(this);
    }
}
