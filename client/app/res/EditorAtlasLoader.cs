/*
 * Answers sprite requests by loading single sprites through ResManager, trying one or two folders
 * and then a fixed placeholder. It keeps no atlases, lifetimes or reference counts, so GetAtlas
 * returns null and the calls that manage them do nothing.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3.Res;

/// <summary>Reads sprites from their folders instead of atlases, for development setups.</summary>
public class EditorAtlasLoader : IAtlasLoader
{
    public Sprite? defaultSprite => GetSprite("Common/NoImage");

    public Sprite? GetSprite(string spritePath)
    {
        if (string.IsNullOrEmpty(spritePath))
        {
            EngineLog.LogError("相对路径IsNullOrEmpty！！！");
            return null;
        }

        // A language path has one place, below the current language's folder. Others are tried in
        // the new folder first, so a sprite there hides one with the same path in the old folder.
        string[] places = spritePath.Contains(LanguageManager.spriteKeyword, StringComparison.Ordinal)
            ? [ResDefine.languageSpriteDirLocalPath + LanguageManager.Instance.GetLanguage() + "/" + spritePath]
            : [ResDefine.newSpriteDirLocalPath + spritePath, ResDefine.spriteDirLocalPath + spritePath];
        foreach (string place in places)
        {
            Sprite? sprite = ResManager.Instance.Load<Sprite>(place);
            if (sprite != null) return sprite;
        }
        // Loaded directly, since defaultSprite calls GetSprite and would recurse without end if
        // the placeholder were missing.
        return ResManager.Instance.Load<Sprite>(ResDefine.spriteDirLocalPath + "Common/NoImage");
    }

    public SpriteAtlas GetSpriteAtlas(string atlasName) => throw new NotImplementedException();

    public SpriteAtlas? GetAtlas(string atlasName) => null;

    public void Init(IResLoader resLoader) { }

    public void Release() { }

    public void Update() { }

    public void PreLoadAtlas(string atlasName) { }

    public void KeepAtlas(string atlasName) { }

    public void AddRefCount(string spritePath) { }

    public void RemoveRefCount(string spritePath) { }
}
