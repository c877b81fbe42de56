/*
 * Builds up a screen piece by piece in an offscreen OpenGL window and prints what a frame costs
 * after each addition. The pieces stay, so each printed line includes all those before it, and the
 * cost of one piece is the difference from the line above. Start, Step, AddAll and Packaged also
 * serve the other render benchmarks, which need the same app, content or full screen. The app must
 * be started before anything is added, and stopped before it is started again.
 */
using System.Runtime.CompilerServices;
using Engine;
using Packer;

namespace Benchmarks.Render;

/// <summary>A full screen of everything that games draw, without a window.</summary>
static class DrawingBench
{
    const int Width = 1334, Height = 750;

    public static void Run()
    {
        Console.WriteLine($"{"Start with OpenGL offscreen, and stop",-60}{Timing.Milliseconds(StartAndStop),8:F1} ms");

        Start();
        Step(3);
        Measure("An empty screen", () => { });
        AddMesh();
        Measure("and a lit mesh of 37,000 triangles in a texture", () => { });
        AddBlur();
        Measure("and 4 passes down, 3 up", () => { });
        Canvas canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        AddPlates(canvas);
        Measure("and 500 nine-slice plates", () => { });
        AddList(canvas);
        Measure("and a clipped list of 40 rows", () => { });
        AddCharacters(canvas);
        Measure("and 2,000 different Chinese characters", () => { });
        // The object is found by the name that AddList gives it, so the two names must stay the
        // same.
        Transform list = Scene.Find("Content")!.Transform;
        // Moves the list by one unit before each frame, so that no frame can simply repeat the
        // last one.
        Measure("The same while the list scrolls", () => list.AnchoredPosition += Vector2.up);
        MeasureCounting();
        App.Stop();
    }

    /// <summary>The full screen, for others to compare themselves with.</summary>
    internal static void AddAll()
    {
        // The same pieces in the same order as in Run, without measuring between them. The app
        // must be running already.
        AddMesh();
        AddBlur();
        Canvas canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        AddPlates(canvas);
        AddList(canvas);
        AddCharacters(canvas);
    }

    internal static void Start() => App.Start(new AppOptions { Video = Video.Offscreen, Width = Width, Height = Height, PackagedFolder = Packaged.Value });

    /// <summary>
    /// The content is packed at the first read of Value, for whichever benchmark asks first. Later
    /// reads get the same folder, or the same exception if packing failed.
    /// </summary>
    internal static readonly Lazy<string> Packaged = new(() => Pack());

    /// <summary>
    /// The compiler fills in the path of this source file, and three steps up from it lead past the
    /// file name, render and benchmarks to the root. Moving the file to another depth changes the
    /// result, and the source tree must exist where it was compiled.
    /// </summary>
    static string Pack([CallerFilePath] string here = "")
    {
        string root = Path.GetFullPath(Path.Combine(here, "../../..")), into = Path.Combine(root, "build/packaged");
        IReadOnlyList<string> faults = Packing.Build(Path.Combine(root, "content"), into, out _);
        // One fault is enough to give up, and only the first is reported.
        return faults.Count == 0 ? into : throw new InvalidDataException(faults[0]);
    }

    static void StartAndStop()
    {
        Start();
        App.Stop();
    }

    internal static void Step(int frames)
    {
        for (int i = 0; i < frames; i++) App.Step(1 / 60f);
    }

    /// <summary>The time of a frame and the memory that it takes, the graphics card's work included.</summary>
    static void Measure(string what, Action change)
    {
        const int Frames = 50;
        // A few frames outside the timing take the one-time work for what was just added.
        Step(5);
        long bytes = 0;
        double time = Timing.Milliseconds(() =>
        {
            // The count starts inside the timed action, so nothing that the timing allocates
            // beforehand gets in. It covers this thread only.
            bytes = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < Frames; i++)
            {
                change();
                Step(1);
            }
            // OpenGL may return before the drawing is done. Waiting once after the 50 frames
            // brings all their work into the time without making each frame wait.
            Gpu.Gl.Finish();
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }) / Frames;
        Console.WriteLine($"{what,-60}{time,8:F2} ms {bytes / Frames,6} bytes");
    }

    /// <summary>What the render counters would take of this frame if it had as many draws as several matches.</summary>
    static void MeasureCounting()
    {
        const int Draws = 1000;
        // Two sets of values that take turns, so that no draw has the same material as the one
        // before it.
        ShaderValues[] materials = [new(), new()];
        (double frame, double counting) = Timing.BestOfBoth(() =>
        {
            Step(1);
            Gpu.Gl.Finish();
        }, () =>
        {
            Counting.Begin();
            for (int i = 0; i < Draws; i++)
            {
                Counting.Use(null!, materials[i % 2], null);
                Counting.Read(null);
                Counting.Draw(4, 2);
            }
            Counting.End();
        });
        // The counting alone is set against a whole frame: 0.1 ms beside a frame of 5 ms prints
        // 0.0200.
        Console.WriteLine($"{"Counting 1,000 draws, against that frame",-60}{counting / frame,8:F4} times");
    }

    static void AddMesh()
    {
        var texture = new RenderTexture(new TargetFormat { Width = 512, Height = 512, DepthBits = 24, Format = PixelFormat.Srgb8 });
        var eye = new SceneObject("Eye").AddComponent<Camera>();
        eye.Target = texture;
        eye.Clear = ClearFlags.Color;
        // The ball below is put on this same layer. The camera that AddBlur makes has an empty
        // mask, so it does not draw the ball a second time.
        eye.Layers = Layers.Mask("Player");
        eye.Flat = true;
        eye.FlatSize = 1.1f;
        eye.Transform.Position = new Vector3(0, 0, -5);
        var ball = new SceneObject("Ball") { Layer = Layers.Number("Player") }.AddComponent<MeshRenderer>();
        (ball.Mesh, ball.SharedMaterials) = (Ball(136), [new Material(Bundle.BuiltIn.Load<Shader>("Shader/Lit")!)]);
        new SceneObject("Sun").AddComponent<Light>().IsSun = true;
    }

    /// <summary>
    /// A sphere of radius 1 made of rings times rings squares with two triangles each: 136 rings
    /// give 2 * 136 * 136 = 36,992 triangles.
    /// </summary>
    static Mesh Ball(int rings)
    {
        List<Vector3> places = [];
        List<int> corners = [];
        for (int y = 0; y <= rings; y++)
            for (int x = 0; x <= rings; x++)
            {
                // The first angle goes from the lower pole to the upper one, the second once
                // around. The last column lies on the first, so that each square finds its
                // right-hand corners in its own row.
                float up = MathF.PI * y / rings, round = 2 * MathF.PI * x / rings;
                places.Add(new Vector3(MathF.Sin(up) * MathF.Cos(round), -MathF.Cos(up), MathF.Sin(up) * MathF.Sin(round)));
                // A row has rings + 1 points. With 2 rings, the square at point 0 has the corners
                // 0, 3, 4 and 1 and becomes the triangles 0, 3, 4 and 0, 4, 1. Points in the last
                // row or column begin no square.
                int at = y * (rings + 1) + x;
                if (y < rings && x < rings) corners.AddRange([at, at + rings + 1, at + rings + 2, at, at + rings + 2, at + 1]);
            }
        // With the centre at zero and a radius of 1, each position is also its own normal.
        return new Mesh { Vertices = [.. places], Normals = [.. places], Triangles = [[.. corners]] };
    }

    static void AddBlur()
    {
        var eye = new SceneObject("Main").AddComponent<Camera>();
        (eye.Clear, eye.Background, eye.Layers) = (ClearFlags.Color, new Color(0.1f, 0.5f, 0.4f), 0);
        eye.Owner.AddComponent<Blur>();
    }

    sealed class Blur : Component, ICameraHook
    {
        /// <summary>
        /// One pass object serves all frames, so Pass has to set its format and colour target anew
        /// each time it is asked.
        /// </summary>
        readonly BlurPass _pass = new();

        public HookPlace Place => HookPlace.AfterTransparent;

        public RenderPass Pass(TargetFormat format, Target color, Target depth, ClearFlags clear)
        {
            (_pass.Format, _pass.Color) = (format, color);
            return _pass;
        }
    }

    sealed class BlurPass : RenderPass
    {
        static readonly Target[] Steps = [new("_Blur0"), new("_Blur1"), new("_Blur2"), new("_Blur3")];

        internal TargetFormat Format;
        internal Target Color;

        /// <summary>
        /// Halves the picture four times, each step reading the one before, then goes back up
        /// through the same targets and ends in the camera's colour target.
        /// </summary>
        public override void Execute(PassQueue renderer, CameraFrame frame)
        {
            using var cmd = CommandList.Take("Blur");
            Target from = Color;
            for (int i = 0; i < Steps.Length; i++)
            {
                // Shifting halves the size and rounds down: 1334 x 750 becomes 667 x 375, 333 x
                // 187, 166 x 93 and 83 x 46. No depth is needed for copying.
                cmd.Allocate(Steps[i], Format with { Width = Format.Width >> (i + 1), Height = Format.Height >> (i + 1), DepthBits = 0 });
                cmd.Blit(from, Steps[i]);
                from = Steps[i];
            }
            // Begins at the second smallest target and overwrites what the way down left there, as
            // that has been read by then.
            for (int i = Steps.Length - 2; i >= 0; i--) cmd.Blit(Steps[i + 1], Steps[i]);
            cmd.Blit(Steps[0], Color);
        }
    }

    /// <summary>
    /// Anchors and pivot are all at zero, so x and y are the distance from the parent's lower left
    /// corner to the item's own.
    /// </summary>
    static T Add<T>(Transform parent, float x, float y, float width, float height) where T : Component
    {
        var made = new SceneObject("Item", parent).AddComponent<T>();
        Transform t = made.Transform;
        t.AnchorMin = Vector2.zero;
        t.AnchorMax = Vector2.zero;
        t.Pivot = Vector2.zero;
        t.AnchoredPosition = new Vector2(x, y);
        t.SizeDelta = new Vector2(width, height);
        return made;
    }

    static Sprite Plate()
    {
        var picture = new Picture(64, 64);
        // A grey frame four pixels wide, 0 to 3 and 60 to 63, around a white middle. It lies
        // within the slice border of 16, so the plate can be stretched without widening the frame.
        for (int x = 0; x < 64; x++)
            for (int y = 0; y < 64; y++) picture.SetPixel(x, y, (x is < 4 or > 59) || (y is < 4 or > 59) ? Color.grey : Color.white);
        return new Sprite(picture, new Rect(0, 0, 64, 64), new Vector2(0.5f, 0.5f), 200, new Vector4(16, 16, 16, 16));
    }

    static void AddPlates(Canvas canvas)
    {
        Sprite plate = Plate();
        for (int i = 0; i < 500; i++)
        {
            // Twenty rows of 25: plate 26 stands at 53, 37. The plates are 50 by 34, which leaves
            // gaps of three, and together they fill nearly the whole 1334 x 750.
            var image = Add<Image>(canvas.Transform, 53 * (i % 25), 37 * (i / 25), 50, 34);
            (image.Sprite, image.Mode, image.Color) = (plate, ImageMode.Sliced, new Color(0.8f, 0.9f, 0.9f));
        }
    }

    static void AddList(Canvas canvas)
    {
        var window = Add<RectMask>(canvas.Transform, 900, 50, 400, 600);
        // Anchored to all sides of the window with no extra size, so it is as large as the window
        // and the rows are placed from the window's lower left corner.
        Transform content = new SceneObject("Content", window.Transform).AddComponent<LayoutElement>().Transform;
        (content.AnchorMin, content.AnchorMax, content.SizeDelta) = (Vector2.zero, Vector2.one, Vector2.zero);
        Sprite plate = Plate();
        for (int i = 0; i < 40; i++)
        {
            // The rows run from -1100 to 1630 while the window is 600 high, so only rows 15 to 24
            // show at first and the mask has to cut off the rest.
            var row = Add<Image>(content, 0, 70 * i - 1100, 400, 66);
            (row.Sprite, row.Mode) = (plate, ImageMode.Sliced);
            var text = Add<Label>(row.Transform, 20, 0, 300, 66);
            (text.Text, text.Size, text.Color, text.Align) = ($"Row {i}", 24, Color.black, Anchor.Left);
        }
    }

    static void AddCharacters(Canvas canvas)
    {
        Font font = Font.Standard;
        // Takes the first 2,000 characters from U+4E00 on that the font has. With fewer, the
        // strings below would run past the end of the array and throw.
        char[] characters = [.. Enumerable.Range(0x4E00, 0x5000).Where(font.Has).Take(2000).Select(c => (char)c)];
        for (int i = 0; i < 40; i++)
        {
            // Forty lines of 50 use up the 2,000, so no character appears twice and each needs its
            // own glyph.
            var line = Add<Label>(canvas.Transform, 10, 18 * i + 10, 1000, 18);
            (line.Text, line.Size, line.Color) = (new string(characters, i * 50, 50), 17, Color.black);
        }
    }
}
