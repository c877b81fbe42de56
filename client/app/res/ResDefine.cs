using Newtonsoft.Json;
using VTPublic;

namespace Q7B3.Res;

/// <summary>How the game's resources are laid out, and the rules by which they were packed.</summary>
public static class ResDefine
{
    public const string filePath = "packABConfig.json";
    public const string abDirName = "AssetBundles";
    public const string resDirName = "Res";
    public const string newSpriteDirLocalPath = "UI/Texture/";
    public const string spriteDirLocalPath = "UI/Textures/";
    public const string atlasDirLocalPath = "UI/Atlas/";
    public const string languageSpriteDirLocalPath = "UI/LanguageTexture/";
    public const string uiPrefabDirLocalPath = "UI/Prefabs";
    public const string shaderVariantCollectionName = "allSVC";
    public const string shaderVariantCollectionDirName = "ShaderVariantCollections";
    public const string shaderDataName = "allshaderdatas";
    public const string abSuffix = ".assetbundle";

    /// <summary>The first rule whose folder begins a path holds, so the narrower ones come first.</summary>
    static List<ABPackConfig> packABConfig = [];

    public static void CreatepackConfig() => SetPackABConfig(ResManager.Instance.fileLoader.ReadAllText(filePath, ReadMode.CheckALL)
        ?? throw new FileNotFoundException("The packing rules are missing", filePath));

    /// <summary>Takes the rules from their JSON text, as the packer does before there is a package.</summary>
    public static void SetPackABConfig(string json) => packABConfig = JsonConvert.DeserializeObject<List<ABPackConfig>>(json)
        ?? throw new JsonSerializationException("The packing rules are empty");

    public static List<ABPackConfig> GetPackABConfig() => packABConfig;
}
