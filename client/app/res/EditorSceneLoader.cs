using Engine;

namespace Q7B3.Res;

/// <summary>Stands where a development setup opens its scenes itself.</summary>
public class EditorSceneLoader : ISceneLoader
{
    public SceneLoad LoadSceneAsync(string sceneName) => throw new NotImplementedException();

    public void Init(IResLoader resLoader) { }

    public void Release() { }

    public void LoadScene(string sceneName) { }
}
