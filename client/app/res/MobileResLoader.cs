/*
 * Finds the bundle and asset name for a path, opens the bundle file, named by an MD5 hash, and
 * reads the asset from its ABNode. Init must run first, since it sets the resource manager and
 * loads the manifest that lists dependencies. Load and LoadAB both end in LoadABNode, which reuses
 * a node or creates one, dependencies first. Nodes sit in a static or a non-static dictionary;
 * ClearCache empties only the second, Release both.
 */
using Engine;
using VTPublic;

namespace Q7B3.Res;

/// <summary>
/// Loads assets by path, each from its bundle, after everything that the bundle needs. Static bundles stay until the end;
/// the others go when the resource manager clears its caches.
/// </summary>
public class MobileResLoader : IResLoader
{
    /// <summary>
    /// Here abName is the MD5 of the bundle's name, still without the suffix.
    /// </summary>
    readonly record struct ResKey(string abName, string resName);

    readonly float m_ABCacheTime = 120;
    /// <summary>
    /// Keyed by file name, that is MD5 plus suffix. A bundle is in this dictionary or in the static
    /// one, never in both.
    /// </summary>
    readonly Dictionary<string, ABNode> m_LoadABNodes = [];
    readonly Dictionary<string, ABNode> m_StaticABNodes = [];
    readonly Dictionary<string, string> m_ABMD5 = new(50);
    readonly Dictionary<string, ResKey> m_ResKeyCache = [];
    ResManager m_ResManager = null!;
    Bundle? m_MainifestAB;
    BundleManifest? manifest;

    public void Init(ResManager resManager)
    {
        m_ResManager = resManager;
        // Without a manifest only an error is logged; LoadABNode then finds no dependencies and
        // opens each bundle alone.
        m_MainifestAB = resManager.fileLoader.LoadFromFile(ResUtility.GetABPath(ResDefine.abDirName), ReadMode.CheckALL, 0);
        if (m_MainifestAB == null) EngineLog.LogError("ResMgr::没有找到ManifestAssetBundle!!!!!");
        else manifest = m_MainifestAB.Load<BundleManifest>("AssetBundleManifest");
    }

    /// <summary>
    /// Throws on an empty path or one that cannot be split, but returns null for a missing bundle
    /// or asset.
    /// </summary>
    public EngineObject? Load(string localPath, Type type, bool isStatic)
    {
        if (string.IsNullOrEmpty(localPath)) throw new ArgumentException("MobileResLoader::  localPath Is Null Or Empty!");

        ResKey key = GetResKey(localPath);
        ABNode node = LoadABNode(key.resName, key.abName + ResDefine.abSuffix, isStatic);
        // Does not end the call: GetAsset returns null without a bundle, so a missing bundle logs
        // the second error as well.
        if (node.ab == null) EngineLog.LogError($"Not Find AssetBundle! Path:{localPath} MD5:{key.abName} Type:{type.FullName}");

        node.ResetLife(m_ABCacheTime);
        EngineObject? asset = node.GetAsset(key.resName, type);
        if (asset == null) EngineLog.LogError($"ABName:{key.abName},AssetName:{key.resName}资源为空!!\n");
        m_ResManager.ResetClearCacheTimer();
        return asset;
    }

    ResKey GetResKey(string localPath)
    {
        if (m_ResKeyCache.TryGetValue(localPath, out ResKey key)) return key;

        if (!ResUtility.AnalyzeLocalPath(localPath, out string abName, out string assetName))
            throw new ArgumentException("资源路径拆分失败!! LocalResPath:" + localPath);
        return m_ResKeyCache[localPath] = new ResKey(GetMD5(abName), assetName);
    }

    string GetMD5(string abName)
    {
        if (!m_ABMD5.TryGetValue(abName, out string? md5)) m_ABMD5[abName] = md5 = ResUtility.String2MD5(abName);
        return md5;
    }

    public ABNode LoadAB(string abName, bool isStatic) => LoadABNode(abName, GetMD5(abName) + ResDefine.abSuffix, isStatic);

    /// <summary>The node of a bundle that is not static, if it is loaded.</summary>
    public ABNode? GetABNode(string md5Name, bool addSuffix) => m_LoadABNodes.GetValueOrDefault(addSuffix ? md5Name + ResDefine.abSuffix : md5Name);

    ABNode LoadABNode(string sourceName, string fileName, bool isStatic)
    {
        // Static wins: a non-static request gets the static node and does not turn it back.
        if (m_StaticABNodes.TryGetValue(fileName, out ABNode? node)) return node;

        if (m_LoadABNodes.TryGetValue(fileName, out node))
        {
            if (isStatic) MakeStatic(node);
            return node;
        }

        node = new ABNode(sourceName, fileName, m_ABCacheTime);
        (isStatic ? m_StaticABNodes : m_LoadABNodes).Add(fileName, node);       // first, since bundles may need each other
        string[] dependencies = manifest.Living()?.DependenciesOf(fileName) ?? [];
        node.dependencies = new ABNode[dependencies.Length];
        // If A and B need each other, loading B finds A's node in the dictionary with its bundle
        // still null, and the recursion ends there. A's own file is opened last.
        for (int i = 0; i < dependencies.Length; i++)
        {
            // The manifest's names serve as dictionary keys unchanged. They also become the source
            // name, so the log shows a file name for a bundle that was first loaded as a
            // dependency.
            ABNode dependency = LoadABNode(dependencies[i], dependencies[i], isStatic);
            dependency.ResetLife(m_ABCacheTime);
            node.dependencies[i] = dependency;
        }

        string path = ResUtility.GetABPath(fileName);
        // If the file is missing, the empty node stays in the dictionary, and later requests get
        // it without trying the file again until the node is released.
        node.ab = m_ResManager.fileLoader.LoadFromFile(path, ReadMode.CheckALL, 0);
        if (node.ab == null) EngineLog.LogWarning($"MobileResLoader LoadAB！ ab is Null! Name:{sourceName} Path:{path}");
        return node;
    }

    /// <summary>
    /// Dependencies must move along, or ClearCache would unload them while the static bundle still
    /// needs them. The node moves first, so a cycle finds it among the static ones and stops.
    /// </summary>
    void MakeStatic(ABNode node)
    {
        m_LoadABNodes.Remove(node.abName);
        m_StaticABNodes.Add(node.abName, node);
        foreach (ABNode dependency in node.dependencies) LoadABNode(dependency.abSourceName, dependency.abName, isStatic: true);
    }

    public Bundle? LoadAB_ManualManagement(string abName)
    {
        ABNode node = LoadAB(abName, isStatic: false);
        if (node.ab == null) EngineLog.LogError($"Not Find AssetBundle! name:{abName} MD5:{GetMD5(abName)}");
        return node.ab;
    }

    /// <summary>
    /// Finds only non-static bundles; a static one, or one that ClearCache has already taken, logs
    /// an error. Dependencies stay loaded, since other bundles may use them.
    /// </summary>
    public void UnloadAB_ManualManagement(string abName, bool unloadAllLoadedObjects)
    {
        if (!m_ResManager.unloadAB) return;

        if (m_LoadABNodes.Remove(GetMD5(abName) + ResDefine.abSuffix, out ABNode? node)) node.Release(unloadAllLoadedObjects);
        else EngineLog.LogError("MobileResLoader::UnloadAB_ManualManagement NotFind AB! AbName:" + abName);
    }

    public void ClearCache()
    {
        // Assets go with their bundles, so whoever holds one must test it before use, as
        // MobileAtlasLoader does with its atlases.
        if (m_ResManager.unloadAB) Release(m_LoadABNodes, unloadAllLoadedObjects: true);
    }

    public void ClearStaticCache()
    {
        if (!m_ResManager.unloadAB) return;

        EngineLog.Log("Clear Static AB!!!");
        Release(m_StaticABNodes, unloadAllLoadedObjects: true);
    }

    /// <summary>
    /// Pays no heed to unloadAB, unlike the two clearing methods. The manifest goes too, so Init
    /// has to run before bundles are loaded again.
    /// </summary>
    public void Release(bool unloadAllLoadedObjects)
    {
        Release(m_LoadABNodes, unloadAllLoadedObjects);
        Release(m_StaticABNodes, unloadAllLoadedObjects);
        if (m_MainifestAB != null) m_MainifestAB.Unload(true);
    }

    static void Release(Dictionary<string, ABNode> nodes, bool unloadAllLoadedObjects)
    {
        foreach (ABNode node in nodes.Values) node.Release(unloadAllLoadedObjects);
        nodes.Clear();
    }

    public void ShowAllAB()
    {
        EngineLog.Log("DynamicAB: " + Names(m_LoadABNodes) + "\nStaticAB: " + Names(m_StaticABNodes));

        static string Names(Dictionary<string, ABNode> nodes) => string.Concat(nodes.Values.Select(node => node.abSourceName + " |"));
    }

    /// <summary>
    /// Use is not counted here: bundles go together when a cache is cleared, or singly through
    /// UnloadAB_ManualManagement.
    /// </summary>
    public void AddRefCount(string assetPath) { }

    public void RemoveRefCount(string assetPath) { }

    public void Update() { }
}
