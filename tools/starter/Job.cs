using System.Xml;
using System.Xml.Serialization;
using GameTool;

namespace Starter;

/// <summary>Something that the starter does, with the engine running on the packed content.</summary>
abstract class Job
{
    const float FrameTime = 1 / 30f;

    protected Options Given { get; private set; } = null!;

    /// <returns>The program's exit code.</returns>
    internal int Run(Options given)
    {
        Given = given;
        if (!Directory.Exists(given.Package)) throw new CheckException($"There is no folder {given.Package}");

        App.Start(new AppOptions
        {
            Video = Draws ? Video.Offscreen : Video.None,
            Width = 960,
            Height = 540,
            BatchMode = true,
            PackagedFolder = given.Package,
            PersistentFolder = Directory.CreateDirectory(given.Out).FullName,
            DataFolder = Path.Combine(given.Project, "Assets"),
        });
        EngineAssetUtils.StopHook = App.Quit;
        try
        {
            return Work();
        }
        finally
        {
            App.Stop();
        }
    }

    protected virtual bool Draws => true;

    protected abstract int Work();

    List<Bundle>? _content;

    List<Bundle> OpenContent()
    {
        _ = typeof(Q7B3.AppMain).Assembly;      // templates find only the components of assemblies that are loaded
        string folder = Path.Combine(Given.Package, "AssetBundles");
        return Directory.Exists(folder) ? [.. Directory.GetFiles(folder, "*.assetbundle").Order().Select(file => Bundle.Open(file)!).Where(bundle => bundle != null)] : [];
    }

    protected SceneObject? Load(string path) => (_content ??= OpenContent()).Select(bundle => bundle.Load<SceneObject>(path)).FirstOrDefault(template => template != null);

    protected SceneObject Need(string path) => Load(path) is var template && template != null ? template : throw new CheckException($"The content has no {path}");

    /// <summary>The game's stages are templates, so a scene is opened like one.</summary>
    protected void OpenScene(string path)
    {
        EngineObject.Copy(Need(path));
        Step();
    }

    protected static void Step() => App.Step(FrameTime);

    /// <summary>With a plain background, so that only the asset is counted.</summary>
    protected static Camera AddCamera()
    {
        Camera camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Clear = ClearFlags.Color;
        return camera;
    }

    /// <summary>The checkers take a broken configuration for an empty one and say little. A person wants to know where the fault is.</summary>
    protected static T ReadConfig<T>(string path) where T : XmlConfigBase
    {
        string file = ToolFolders.InData(path);
        if (!File.Exists(file)) throw new CheckException($"{file} is missing");

        using var reader = XmlReader.Create(file);
        var place = (IXmlLineInfo)reader;
        string? unknown = null;
        try
        {
            var events = new XmlDeserializationEvents { OnUnknownElement = (_, found) => unknown ??= $"{file}({found.LineNumber}): {found.Element.Name} is unknown here" };
            var config = (T)new XmlSerializer(typeof(T)).Deserialize(reader, events)!;
            return unknown == null ? config : throw new CheckException(unknown);
        }
        catch (InvalidOperationException error)
        {
            throw new CheckException($"{file}({(error.InnerException as XmlException)?.LineNumber ?? place.LineNumber}): {error.GetBaseException().Message}");
        }
    }
}
