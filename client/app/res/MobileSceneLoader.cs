using Engine;

namespace Q7B3.Res;

/// <summary>Each scene has its own bundle, which goes with everything in it before the next one comes.</summary>
public class MobileSceneLoader : ISceneLoader
{
    IResLoader m_ResLoader = null!;
    Bundle? m_CurSceneAB;
    string m_CurSceneABName = "";
    SceneLoad? m_LoadOperation;

    public void Init(IResLoader resLoader) => m_ResLoader = resLoader;

    public void LoadScene(string sceneName)
    {
        ChangeBundle(sceneName);
        Scene.Load(sceneName);
    }

    public SceneLoad LoadSceneAsync(string sceneName)
    {
        ChangeBundle(sceneName);
        return m_LoadOperation = Scene.Load(sceneName);
    }

    void ChangeBundle(string sceneName)
    {
        if (m_CurSceneAB != null) m_ResLoader.UnloadAB_ManualManagement(m_CurSceneABName, true);
        m_CurSceneABName = "Scene/" + sceneName;
        m_CurSceneAB = m_ResLoader.LoadAB_ManualManagement(m_CurSceneABName);
        ResManager.Instance.ResetClearCacheTimer();
    }

    public void Release() { }
}
