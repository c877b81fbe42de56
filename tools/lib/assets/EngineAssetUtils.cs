namespace GameTool;

/// <summary>What the tools ask about the project's files and about scene objects.</summary>
public static class EngineAssetUtils
{
    const int FirstTransparentQueue = 2450;

    static string m_strEngineDataPathWithoutAssets = "";

    /// <summary>The folder that holds the data folder, with a slash at its end. It is worked out once.</summary>
    public static string GetEngineDataPathWithOutAssets()
    {
        if (m_strEngineDataPathWithoutAssets == "") m_strEngineDataPathWithoutAssets = StringUtils.ParserDirRootByPath(App.Options.DataFolder);
        return m_strEngineDataPathWithoutAssets;
    }

    /// <returns>The project path, from "Assets/" on, of a file whose folder ends so; empty if there is none.</returns>
    public static string GetAssetRealPathByRelativePathAndName(string name, string relativePath) =>
        Directory.EnumerateFiles(App.Options.DataFolder, name, SearchOption.AllDirectories).Select(ProjectPath)
            .FirstOrDefault(path => FileUtils.IsEndof(path, relativePath.Replace('\\', '/') + name), "");

    /// <returns>The path in the file system of a folder whose project path ends so; empty if there is none.</returns>
    public static string GetDirectoryRealPathByRelativePathAndName(string name, string relativePath) =>
        Directory.EnumerateDirectories(App.Options.DataFolder, name, SearchOption.AllDirectories)
            .FirstOrDefault(folder => FileUtils.IsEndof(ProjectPath(folder), relativePath.Replace('\\', '/')), "");

    static string ProjectPath(string path) => StringUtils.ConvertFileSystemPathToEnginePath(path, isStartWithAssets: true);

    /// <summary>Asks the object alone, not those below it.</summary>
    public static bool IsObjectIncludeTransparentMaterial(SceneObject target)
    {
        Renderer? renderer = target.GetComponent<Renderer>();
        return renderer != null && Array.Exists(renderer.SharedMaterials, material => material != null && material.Queue >= FirstTransparentQueue);
    }

    public static int CheckMaterialLength(Material?[] materials) => materials.Count(material => material != null);

    public static string GetGameObjectPath(SceneObject gameObject) =>
        gameObject.Transform.Parent == null ? gameObject.Name : $"{GetGameObjectPath(gameObject.Transform.Parent.Owner)}/{gameObject.Name}";

    public static bool FindChildGameObjectIsExist(SceneObject? targetGameObject, SceneObject? parentGameObject) =>
        targetGameObject != null && parentGameObject != null && targetGameObject != parentGameObject && targetGameObject.Transform.IsBelow(parentGameObject.Transform);

    /// <summary>What moves with time at and below an object. A kind of which there is none has no list.</summary>
    public class ObjectDynamicComponents
    {
        public List<ParticleSystem>? ParticleSystems;
        public List<ClipPlayer>? Animations;
        public List<Animator>? Animators;
    }

    public static ObjectDynamicComponents GetObjectDynamicComponents(SceneObject obj)
    {
        return new() { ParticleSystems = All<ParticleSystem>(), Animations = All<ClipPlayer>(), Animators = All<Animator>() };

        List<T>? All<T>() where T : Component => obj.FindAllBelow<T>(inactive: true) is { Count: > 0 } found ? found : null;
    }

    /// <summary>Particles and clips go to the time; animators, which have none of their own, move on by the step.</summary>
    public static void SetObjectEditorTime(float currentTime, float deltaTime, ObjectDynamicComponents comps)
    {
        foreach (ParticleSystem particles in Living(comps.ParticleSystems)) particles.Simulate(currentTime);
        foreach (ClipPlayer player in Living(comps.Animations)) player.Hold(currentTime);
        foreach (Animator animator in Living(comps.Animators)) animator.Advance(deltaTime);
    }

    public static void ResetObjectEditorTime(ObjectDynamicComponents comps)
    {
        foreach (Animator animator in Living(comps.Animators)) animator.Replay();
    }

    static IEnumerable<T> Living<T>(List<T>? components) where T : Component => (components ?? []).Where(component => EngineObject.IsAlive(component));

    // Only an editor could list the project's assets. A running program finds none.

    public static List<EngineAssetsInfo<T>> GetAllAssetsAtPath<T>(string path, bool ignoreEmptyPath, bool isSearchSubFolders) => [];
    public static List<EngineAssetsInfo<T>> GetAllAssetsAtPathWithFilter<T>(string path, FilterConfig filter, bool ignoreEmptyPath) => [];
    public static List<EngineAssetsInfo<T>> GetAllAssetsAtPathWithFilter<T>(string path, string extensionFilter, bool ignoreEmptyPath) => [];
    public static List<EngineAssetsInfo<T>> GetAllAssetsAtPathFromSingleFile<T>(string path, List<string> extensionFilter) => [];
    public static List<EngineAssetsInfo<Texture>> GetAllTextureFromMat(Material mat) => [];
    public static List<EngineObject> SelectObjectsFromPath(string path) => GetAllAssetsAtPath<EngineObject>(path, true, true).ConvertAll(info => info.AssetsObject);
    public static List<string> CheckReferenceMissing(SceneObject gameObject) => [];

    /// <summary>Set by whoever runs the tool scene, to end it. The other requests have nobody to go to.</summary>
    public static Action? StopHook { get; set; }

    public static void Stop() => StopHook?.Invoke();

    public static void Play() { }
    public static void Pause() { }
    public static void Resume() { }
    public static void Step() { }
}
