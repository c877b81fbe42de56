/*
 * Turns a sprite path into an atlas name and a sprite name, loads the atlas through the resource
 * loader on first use, and caches both atlases and sprites. Init must come first, as it supplies
 * that loader. GetSprite goes through TrySplit and GetAtlasNode and falls back to defaultSprite.
 * Update drops atlases that nobody has asked for in a while, except kept ones. Only nodes are
 * dropped here; the bundles belong to the resource loader.
 */
using Engine;
using Q7B3.UI;
using VTPublic;
using VTPublic.XLog;

namespace Q7B3.Res;

/// <summary>Finds sprites by path. Each folder of sprites is an atlas with a bundle of its own.</summary>
public class MobileAtlasLoader : IAtlasLoader
{
    const string DefaultSpritePath = "Common/NoImage";

    readonly record struct PathNode(string fileName, string atlasABName);

    sealed class AtlasNode
    {
        /// <summary>
        /// A null entry records that the atlas lacks the sprite, which saves another search until
        /// the atlas is loaded anew.
        /// </summary>
        internal readonly Dictionary<string, Sprite?> spriteCache = [];
        internal SpriteAtlas? spriteAtlas;
        /// <summary>
        /// Seconds left. GetAtlasNode sets it back to 360 on each request, and Update counts it
        /// down.
        /// </summary>
        internal float life;
        internal bool keep;
    }

    readonly float m_AltasLifeTime = 360;
    readonly Dictionary<string, PathNode> m_PathNodeCaches = [];
    readonly Dictionary<string, AtlasNode> m_AtlasNodes = [];
    /// <summary>
    /// Also holds names of atlases that are not loaded yet; GetAtlasNode looks here when it loads
    /// one.
    /// </summary>
    readonly List<string> m_KeepAtals = [];
    readonly List<string> m_LifeDoneAtlas = [];
    IResLoader resLoader = null!;
    Sprite? m_DefaultSprite;
    /// <summary>
    /// If the default sprite is missing too, GetSprite asks for it again; the flag makes that inner
    /// call return at once instead of recursing without end.
    /// </summary>
    bool _findingDefault;

    public void Init(IResLoader resLoader) => this.resLoader = resLoader;

    /// <summary>Looked up again when the bundle that it came from was unloaded.</summary>
    public Sprite? defaultSprite
    {
        get
        {
            if (m_DefaultSprite != null || _findingDefault) return m_DefaultSprite;

            _findingDefault = true;     // a missing sprite asks for the default one
            m_DefaultSprite = GetSprite(DefaultSpritePath);
            _findingDefault = false;
            return m_DefaultSprite;
        }
    }

    /// <summary>
    /// A blank path or one that cannot be split gives null; a sprite that is merely not found gives
    /// the default one.
    /// </summary>
    public Sprite? GetSprite(string spritePath)
    {
        if (string.IsNullOrWhiteSpace(spritePath)) return null;

        if (PubCore.Instance.GetInt("OpenSpritePath", 0) == 1) EngineLog.LogWarning("SpritePath: " + spritePath);
        if (!m_PathNodeCaches.TryGetValue(spritePath, out PathNode path))
        {
            if (!TrySplit(spritePath, out path)) return null;
            if (!IsInLanguage(spritePath)) m_PathNodeCaches.Add(spritePath, path);
        }
        return GetSprite(path.atlasABName, path.fileName);
    }

    /// <summary>Leads to another atlas when the player changes the language.</summary>
    static bool IsInLanguage(string spritePath) => spritePath.Contains(LanguageManager.spriteKeyword, StringComparison.Ordinal);

    static bool TrySplit(string spritePath, out PathNode path)
    {
        path = default;
        // Without a slash, LastIndexOf gives -1 and the name is the whole path, which the length
        // check refuses. A path that ends in a slash gives an empty name, refused after that.
        string name = spritePath[(spritePath.LastIndexOf('/') + 1)..];
        if (name.Length >= spritePath.Length)
        {
            EngineLog.LogWarning("获取图片失败！fileName.Length >= localPath.Length Path:" + spritePath);
            return false;
        }
        if (name == "")
        {
            EngineLog.LogWarning("获取图片失败！Path:" + spritePath);
            return false;
        }

        // For Texture/BG/Sky the name is Sky and the folder Texture/BG, and the atlas is the
        // folder's converted name plus _Sky. A language path keeps its folder unconverted, behind
        // the language and an underscore.
        string folder = spritePath[..^(name.Length + 1)], atlas = ResUtility.AtlasPath2ABName(folder);
        if (IsInLanguage(spritePath)) atlas = LanguageManager.Instance.GetLanguage() + "_" + folder;
        else if (spritePath.Contains("Texture/BG", StringComparison.Ordinal)) atlas += "_" + name;      // backgrounds are large: one atlas each
        path = new PathNode(name, atlas);
        return true;
    }

    Sprite? GetSprite(string atlasName, string spriteName)
    {
        AtlasNode node = GetAtlasNode(atlasName);
        ResManager.Instance.ResetClearCacheTimer();
        if (!node.spriteCache.TryGetValue(spriteName, out Sprite? sprite))
            node.spriteCache[spriteName] = sprite = node.spriteAtlas.Living()?.Get(spriteName);
        return sprite.Living() ?? defaultSprite;
    }

    public SpriteAtlas? GetAtlas(string atlasName) => GetAtlasNode(atlasName).spriteAtlas;

    public SpriteAtlas? GetSpriteAtlas(string atlasName) => GetAtlas(atlasName);

    public void PreLoadAtlas(string atlasName) => GetAtlasNode(atlasName);

    AtlasNode GetAtlasNode(string atlasName)
    {
        if (!m_AtlasNodes.TryGetValue(atlasName, out AtlasNode? node)) m_AtlasNodes[atlasName] = node = new AtlasNode();
        node.life = m_AltasLifeTime;
        if (node.spriteAtlas != null) return node;

        // The bundle of a kept atlas must stay when the caches are cleared.
        node.keep = m_KeepAtals.Contains(atlasName);
        // A node can outlive its atlas when the bundle is unloaded. It is then filled again, and
        // sprites of the old atlas must not remain.
        node.spriteCache.Clear();
        string bundleName = ResDefine.atlasDirLocalPath + atlasName;
        // MobileResLoader answers a missing bundle with an empty node, so that case passes this
        // test and ends in the error about the atlas below.
        if (resLoader.LoadAB(bundleName, node.keep) is not { } bundle)
        {
            EngineLog.LogError($"加载不到AB??? Path:{bundleName}  AtlasName:{atlasName} ");
            return node;
        }
        node.spriteAtlas = bundle.GetAsset<SpriteAtlas>(bundleName);
        // The atlas may be stored in the bundle under the full bundle name or under its bare name.
        if (node.spriteAtlas == null) node.spriteAtlas = bundle.GetAsset<SpriteAtlas>(atlasName);
        if (node.spriteAtlas == null) EngineLog.LogError($"加载不到图集：{atlasName}  Count:{bundle.ab.Living()?.AssetNames.Count ?? 0}");
        return node;
    }

    public void KeepAtlas(string atlasName)
    {
        m_KeepAtals.Add(atlasName);
        // For an atlas that is not loaded yet the entry in the list is enough: GetAtlasNode will
        // request its bundle as static.
        if (!m_AtlasNodes.TryGetValue(atlasName, out AtlasNode? node)) return;

        node.keep = true;
        // The bundle may be loaded as a non-static one; asking for it again as static makes
        // MobileResLoader move it out of reach of ClearCache.
        resLoader.LoadAB(ResDefine.atlasDirLocalPath + atlasName, isStatic: true);
    }

    public void Release()
    {
        m_PathNodeCaches.Clear();
        // A .NET Dictionary allows Remove during its own enumeration, so no second list is needed.
        foreach ((string name, AtlasNode node) in m_AtlasNodes)
            if (!node.keep) m_AtlasNodes.Remove(name);
    }

    public void Update()
    {
        if (!ResManager.Instance.unloadAB || !ResManager.Instance.autoClearCache) return;

        foreach ((string name, AtlasNode node) in m_AtlasNodes)
        {
            if (node.keep) continue;

            node.life -= Clock.Delta;
            if (node.life <= 0) m_LifeDoneAtlas.Add(name);
        }
        foreach (string name in m_LifeDoneAtlas)
        {
            // Lets go of the node only. The bundle stays with the resource loader, and a later
            // request builds a new node from it.
            if (m_AtlasNodes.Remove(name, out AtlasNode? node) && node.spriteAtlas != null) Logger.LogI("Unload Atlas:" + node.spriteAtlas.Name);
        }
        m_LifeDoneAtlas.Clear();
    }
}
