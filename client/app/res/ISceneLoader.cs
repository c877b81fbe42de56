/*
 * Lets callers load scenes by name without knowing which loader does it.
 */
using Engine;

namespace Q7B3.Res;

public interface ISceneLoader
{
    void Init(IResLoader resLoader);
    void Release();
    SceneLoad LoadSceneAsync(string sceneName);
    void LoadScene(string sceneName);
}
