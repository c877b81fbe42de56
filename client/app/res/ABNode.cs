using Engine;

namespace Q7B3.Res;

/// <summary>A bundle with the assets that were loaded from it.</summary>
public class ABNode(string abSourceName, string abName, float life)
{
    readonly Dictionary<string, Dictionary<Type, EngineObject?>> assetCache = [];

    /// <summary>Seconds; nothing counts them down.</summary>
    public float life = life;
    public readonly string abName = abName;
    /// <summary>What the log calls this bundle.</summary>
    public readonly string abSourceName = abSourceName;
    /// <summary>None if the file is missing, and after unloading.</summary>
    public Bundle? ab;
    public ABNode[] dependencies = [];

    public void ResetLife(float seconds) => life = seconds;

    public T? GetAsset<T>(string assetName) where T : EngineObject => GetAsset(assetName, typeof(T)) as T;

    /// <summary>An asset that is missing is remembered, too.</summary>
    public EngineObject? GetAsset(string assetName, Type type)
    {
        if (ab == null) return null;

        if (!assetCache.TryGetValue(assetName, out Dictionary<Type, EngineObject?>? byType)) assetCache[assetName] = byType = [];
        if (!byType.TryGetValue(type, out EngineObject? asset)) byType[type] = asset = ab.Load(assetName, type);
        return asset;
    }

    public void Release(bool unloadAllLoadedObjects)
    {
        if (ab != null)
        {
            EngineLog.Log($"Release ABNode: {abSourceName}, force unload = {unloadAllLoadedObjects}");
            ab.Unload(unloadAllLoadedObjects);
            ab = null;
        }
        assetCache.Clear();
    }
}
