using Engine;

namespace Q7B3.Res;

public interface IAtlasLoader
{
    /// <summary>Shown in place of a missing one.</summary>
    Sprite? defaultSprite { get; }
    void Init(IResLoader resLoader);
    void Release();
    void Update();
    Sprite? GetSprite(string spritePath);
    SpriteAtlas? GetAtlas(string atlasName);
    void PreLoadAtlas(string atlasName);
    /// <summary>Keeps an atlas loaded until the end.</summary>
    void KeepAtlas(string atlasName);
}
