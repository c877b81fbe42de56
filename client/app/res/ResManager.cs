using Engine;
using VTPublic;

namespace Q7B3.Res;

/// <summary>
/// The way to all of the game's resources: files, assets by path, sprites and scenes. Dropped before the game's files
/// are patched and made anew afterwards.
/// </summary>
public class ResManager : Singleton<ResManager>
{
    public IFileSystem fileLoader { get; private set; } = null!;
    public IResLoader resLoader { get; private set; } = null!;
    public IAtlasLoader atlasLoader { get; private set; } = null!;
    public ISceneLoader sceneLoader { get; private set; } = null!;

    /// <summary>Clears the caches after a while without a load.</summary>
    public bool autoClearCache;
    public float clearCacheInterval = 360;
    /// <summary>Off: nothing that is loaded goes away but by <see cref="Release"/>.</summary>
    public bool unloadAB = true;
    float m_ClearCacheTimer;

    public override void Init() => ReInit();

    public void ReInit()
    {
        ReleaseLoaders(unloadAllLoadedObjects: true);
        MakeLoaders(ignorePatches: false);
        EvenIfPatchedBadly(ResDefine.CreatepackConfig);
    }

    /// <summary>
    /// Whatever a patch has brought, the game has to start, since only its updater can bring a better one. So what fails with the
    /// patched files is done again with the packaged ones, which then serve until the next <see cref="ReInit"/>.
    /// </summary>
    /// <param name="undo">Takes back what the first try has left.</param>
    internal void EvenIfPatchedBadly(Action step, Action? undo = null)
    {
        try
        {
            step();
        }
        catch (Exception error) when (!IgnoresPatches)
        {
            EngineLog.LogErrorFormat("The patched files can't be used. The packaged ones are. {0}", error);
            undo?.Invoke();
            ReleaseLoaders(unloadAllLoadedObjects: false);    // what is on the screen stays
            MakeLoaders(ignorePatches: true);
            ResDefine.CreatepackConfig();
            step();
        }
    }

    internal bool IgnoresPatches => fileLoader is AndroidFileSystem { IgnoresPatches: true };

    void MakeLoaders(bool ignorePatches)
    {
        fileLoader = new AndroidFileSystem { IgnoresPatches = ignorePatches };
        EngineLog.Log("当前FileLoader：" + fileLoader.GetType().FullName);
        fileLoader.InitEnv();
        resLoader = new MobileResLoader();
        sceneLoader = new MobileSceneLoader();
        atlasLoader = new MobileAtlasLoader();

        resLoader.Init(this);
        atlasLoader.Init(resLoader);
        sceneLoader.Init(resLoader);
    }

    public T? Load<T>(string localPath, bool isStatic = false) where T : EngineObject
    {
        if (string.IsNullOrWhiteSpace(localPath))
        {
            EngineLog.LogError("ResManager::Load 路径为空!");
            throw new ArgumentException("ResManager::Load 路径为空!");
        }
        return Load(localPath, typeof(T), isStatic) as T;
    }

    public EngineObject? Load(string localPath, Type type, bool isStatic = false)
    {
        ResetClearCacheTimer();
        return resLoader.Load(localPath, type, isStatic);
    }

    public ABNode LoadAB(string abName, bool isStatic) => resLoader.LoadAB(abName, isStatic)!;

    /// <summary>Runs each frame after everything else.</summary>
    public void Update()
    {
        resLoader.Update();
        atlasLoader.Update();
        if (!autoClearCache) return;

        m_ClearCacheTimer += Clock.RealDelta;
        if (m_ClearCacheTimer >= clearCacheInterval) UnloadUnusedAssets();
    }

    public void ResetClearCacheTimer() => m_ClearCacheTimer = 0;

    /// <summary>Drops every bundle that is not static, with all that came from it.</summary>
    public void UnloadUnusedAssets()
    {
        EngineLog.Log("ResManager:UnloadUnusedAssets!");
        ResetClearCacheTimer();
        atlasLoader.Release();
        atlasLoader.Init(resLoader);
        resLoader.ClearCache();
        Bundle.UnloadUnused();
        GC.Collect();
    }

    public void Release(bool unloadAllLoadedObjects)
    {
        ReleaseLoaders(unloadAllLoadedObjects);
        DestroyInstance();
    }

    void ReleaseLoaders(bool unloadAllLoadedObjects)
    {
        if (resLoader == null) return;

        atlasLoader.Release();
        fileLoader.Release();
        sceneLoader.Release();
        resLoader.Release(unloadAllLoadedObjects);
    }
}
