using Engine;

namespace Q7B3.Res;

public interface IResLoader
{
    void Init(ResManager resManager);
    void Release(bool unloadAllLoadedObjects);
    EngineObject? Load(string localPath, Type type, bool isStatic);
    void AddRefCount(string assetPath);
    void RemoveRefCount(string assetPath);
    /// <summary>Null from a loader that knows no bundles. Otherwise the node of a missing bundle is an empty one.</summary>
    ABNode? LoadAB(string abName, bool isStatic);
    void Update();
    /// <summary>For callers that end the bundle themselves.</summary>
    Bundle? LoadAB_ManualManagement(string abName);
    void UnloadAB_ManualManagement(string abName, bool unloadAllLoadedObjects);
    void ClearCache();
    void ClearStaticCache();
    void ShowAllAB();
}
