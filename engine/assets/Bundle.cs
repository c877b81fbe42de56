using System.IO.Compression;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>An asset of an open bundle, loaded or not.</summary>
sealed class BundledAsset(string path, AssetKind kind, Func<byte[]> read) : AssetEntry(path, kind)
{
    internal Func<byte[]> Read { get; } = read;
    internal EngineObject? Loaded { get; set; }
    internal bool IsLoading { get; set; }
}

/// <summary>A zip file of assets, which are found by name and type.</summary>
public sealed class Bundle : EngineObject, IAssetSource
{
    static readonly Dictionary<string, Bundle> Bundles = new(StringComparer.OrdinalIgnoreCase);

    readonly ZipArchive? _file;
    readonly AssetIndex<BundledAsset> _index = new();
    readonly Dictionary<(string Name, Type Type), BundledAsset> _found = [];
    readonly Dictionary<(string Name, string Type), OutsideAsset> _outside = [];

    /// <summary>Other bundles call it by the name in the file's comment.</summary>
    Bundle(string name, ZipArchive? file)
    {
        Name = name;
        _file = file;
        foreach (ZipArchiveEntry entry in file?.Entries ?? [])
        {
            if (entry.FullName == OutsideAsset.ListName) _outside = OutsideAsset.ReadList(Read(entry));
            else AddEntry(entry);
        }

        Bundles[name] = this;
    }

    public static Bundle BuiltIn { get; private set; } = null!;

    /// <summary>
    /// The bundle may begin at any byte of the file, and the file may lie in the application package. None if there is
    /// no such file, or a damaged one.
    /// </summary>
    [return: Living]
    public static Bundle? Open(string path, long offset = 0)
    {
        Stream? file = null;
        try
        {
            file = OpenFile(path);
            if (file == null) return null;

            var zip = new ZipArchive(offset == 0 ? file : new PartStream(file, offset, ZipLength.Of(file, offset)));
            return new Bundle(zip.Comment == "" ? Path.GetFileName(path) : zip.Comment, zip);
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            EngineLog.LogErrorFormat("The bundle {0} can't be read: {1}", path, error.Message);
            return null;
        }
    }

    static Stream? OpenFile(string path)
    {
        // An update may replace the file while it is open
        if (File.Exists(path)) return new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);

        string packaged = PackagedFiles.Split(path)?.File ?? Path.GetRelativePath(App.Options.PackagedFolder, path).Replace('\\', '/');
        return PackagedFiles.HasFile(packaged) ? PackagedFiles.OpenRead(packaged) : null;
    }

    /// <summary>The built-in bundle is always there; without a file it is empty.</summary>
    internal static void OpenBuiltIn(string path)
    {
        BuiltIn = Open(path) ?? new Bundle("", null);
    }

    internal static void CloseAll()
    {
        foreach (Bundle bundle in Bundles.Values.ToArray()) bundle.Unload(true);
    }

    void AddEntry(ZipArchiveEntry entry)
    {
        string path = Path.ChangeExtension(entry.FullName, null);
        foreach (AssetKind kind in AssetKinds.Of(Path.GetExtension(entry.FullName))) _index.Add(new BundledAsset(path, kind, () => Read(entry)));
    }

    static byte[] Read(ZipArchiveEntry entry)
    {
        byte[] bytes = new byte[entry.Length];
        using Stream stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>Their paths, without endings.</summary>
    public IReadOnlyList<string> AssetNames => [.. _index.Entries.Select(e => e.Path).Distinct()];

    public T? Load<T>(string name) where T : EngineObject => (T?)Load(name, typeof(T));

    /// <summary>The name is the end of the asset's path, from a "/" on and without the ending. The shortest path that fits wins.</summary>
    public EngineObject? Load(string name, Type type)
    {
        if (_found.TryGetValue((name, type), out BundledAsset? known)) return Load(known);

        foreach (BundledAsset entry in _index.Find(name, type))
        {
            EngineObject? asset = Load(entry);
            if (!IsAlive(asset) || !type.IsInstanceOfType(asset)) continue;

            _found[(name, type)] = entry;
            return asset;
        }

        return null;
    }

    EngineObject? Load(BundledAsset entry)
    {
        if (IsAlive(entry.Loaded)) return entry.Loaded;

        if (entry.IsLoading)
        {
            EngineLog.LogErrorFormat("{0}: the asset can't be loaded, because it needs itself", entry.Path);
            return null;
        }

        entry.IsLoading = true;
        var faults = new Faults();
        EngineObject? asset = null;
        try
        {
            asset = entry.Kind.Read(new AssetFile(entry.Path, entry.Read, this, faults));
        }
        catch (Exception error)     // each kind has its own for damaged files
        {
            EngineLog.LogErrorFormat("{0} can't be read: {1}: {2}", entry.Path, error.GetType().Name, error.Message);
        }
        entry.IsLoading = false;
        faults.Log();

        if (IsAlive(asset) && asset.Name == "") asset.Name = entry.Path[(entry.Path.LastIndexOf('/') + 1)..];
        return entry.Loaded = asset;
    }

    EngineObject? IAssetSource.Find(string name, Type type, TextPlace place)
    {
        bool isOutside = _outside.TryGetValue((name, type.Name), out OutsideAsset? outside);
        EngineObject? found = isOutside ? outside!.Load(type) : Load(name, type);
        if (found == null)
        {
            EngineLog.LogWarningFormat("{0}({1}): the {2} {3} can't be loaded from the bundle {4}", place.File, place.Line, type.Name, name, isOutside ? outside!.Bundle : Name);
        }

        return found;
    }

    internal static Bundle? Find(string name) => Bundles.GetValueOrDefault(name);

    /// <summary>The top objects of the scene, below a template that holds them. The built-in bundle is asked last.</summary>
    internal static SceneObject? FindScene(string name)
    {
        foreach (Bundle bundle in Bundles.Values.OrderBy(b => b == BuiltIn))
        {
            BundledAsset? scene = bundle._index.Find(name, typeof(SceneObject)).FirstOrDefault(e => e.Kind.Ending == AssetKinds.SceneEnding);
            if (scene != null) return (SceneObject?)bundle.Load(scene);
        }

        return null;
    }

    /// <summary>What texts may call the asset; its bare name if no open bundle has loaded it.</summary>
    internal static string PathOf(EngineObject asset)
    {
        foreach (BundledAsset entry in Bundles.Values.SelectMany(b => b._index.Entries))
        {
            if (ReferenceEquals(entry.Loaded, asset)) return entry.Path;
            if (entry.Loaded is SpriteAtlas atlas && asset is Sprite && ReferenceEquals(atlas.Get(asset.Name), asset)) return $"{entry.Path}/{asset.Name}";
        }

        return asset.Name;
    }

    /// <summary>Closes the file. What was loaded lives on, or is destroyed too and then counts as null.</summary>
    public void Unload(bool withAssets)
    {
        if (withAssets)
        {
            foreach (BundledAsset entry in _index.Entries) DestroyNow(entry.Loaded);
        }

        DestroyNow(this);
    }

    internal override void Release()
    {
        _file?.Dispose();
        if (Find(Name) == this) Bundles.Remove(Name);
    }

    /// <summary>Forgets the loaded assets of all open bundles that nothing refers to any more.</summary>
    public static void UnloadUnused()
    {
        List<(BundledAsset Entry, WeakReference<EngineObject> Asset)> loaded = LetGo();
        GC.Collect();
        foreach ((BundledAsset entry, WeakReference<EngineObject> asset) in loaded)
        {
            if (asset.TryGetTarget(out EngineObject? inUse)) entry.Loaded = inUse;
        }
    }

    // Inlined, its variables would still hold the last asset
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(BundledAsset Entry, WeakReference<EngineObject> Asset)> LetGo()
    {
        List<(BundledAsset, WeakReference<EngineObject>)> loaded = [];
        foreach (BundledAsset entry in Bundles.Values.SelectMany(b => b._index.Entries))
        {
            if (entry.Loaded == null) continue;

            loaded.Add((entry, new WeakReference<EngineObject>(entry.Loaded)));
            entry.Loaded = null;
        }

        return loaded;
    }
}
