/*
 * Fills the IResLoader role without bundles: bundle requests answer null, and the cache and
 * reference calls do nothing. Callers of LoadAB therefore have to handle null.
 */
using System.Collections;
using Engine;

namespace Q7B3.Res;

/// <summary>Stands where a development setup reads its assets in other ways; it knows no bundles.</summary>
public class EditorResLoader : IResLoader
{
    public EngineObject? Load(string localPath, Type type, bool isStatic) => throw new NotImplementedException();

    public IEnumerator AsyncLoad(string localPath, Type type, bool isStatic) => throw new NotImplementedException();

    /// <summary>
    /// The flag has no effect, as there are no bundle nodes here to apply it to.
    /// </summary>
    public void Release(bool unloadAllLoadedObjects) => Bundle.UnloadUnused();

    /// <summary>
    /// MobileAtlasLoader takes this null as a failed load, logs an error and leaves its atlas null.
    /// </summary>
    public ABNode? LoadAB(string abName, bool isStatic) => null;

    public Bundle? LoadAB_ManualManagement(string abName) => null;

    public void Init(ResManager resManager) { }

    public void AddRefCount(string assetPath) { }

    public void RemoveRefCount(string assetPath) { }

    public void Update() { }

    public void UnloadAB_ManualManagement(string abName, bool unloadAllLoadedObjects) { }

    public void ClearCache() { }

    public void ClearStaticCache() { }

    public void ShowAllAB() { }
}
