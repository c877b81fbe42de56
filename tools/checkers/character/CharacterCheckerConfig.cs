/*
 * Holds the settings for checking characters: where the configuration and the report lie, and the
 * limits that the configuration carries. The configuration is a list of entries, each with its own
 * asset paths, switches, limits and shader names, so different sets of characters can have
 * different limits. CharacterAssetInfo stands apart from it and ties a scene object to its asset
 * path.
 */
using GameTool;

namespace ResourceTool.Character;

public static class CharacterCheckerGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/CharacterChecker/Config.xml";

    /// <summary>In the persistent folder.</summary>
    public const string CheckReportFilePath = "tmp/character/report.xml";
}

/// <summary>The limits of the automatic check's character stage, which brings its own checking code.</summary>
public class CharacterCheckerConfig : XmlConfigBase
{
    public List<CharacterCheckElementConfig> ConfigElementList = [];
}

public class CharacterCheckElementConfig
{
    public string? Name;
    public List<string> FilePathList = [];
    public bool IsEnableNameCheck;
    public bool IsCheckReferenceMissing;
    public SettingData<int> SingleRenderMaxMaterialCount = new();
    public SettingData<int> SingleRenderMaxTextureCount = new();
    public SettingData<int> SingleRenderMaxTextureTotalResolutionCount = new();
    public SettingData<int> SingleMeshMaxVertexCount = new();
    /// <summary>
    /// Switched on without a number, like four of the limits below, so the configuration has to
    /// supply one: at 0, a check such as Reason.Judge reports any value above 0.
    /// </summary>
    public SettingData<int> SingleMeshMaxTrisCount = new(isEnable: true);
    public SettingData<int> MaxMaterialCount = new();
    public SettingData<int> MaxMaterialTypeCount = new();
    public SettingData<int> MaxTextureCount = new(isEnable: true);
    public SettingData<int> MaxTextureTotalResolutionCount = new();
    public SettingData<int> MaxTextureResolutionCount = new(isEnable: true);
    public SettingData<int> MaxVertexCount = new();
    public SettingData<int> MaxTrisCount = new(isEnable: true);
    public SettingData<int> MaxBoneCount = new(isEnable: true);
    public List<string> ShaderBlackList = [];
}

public class CharacterAssetInfo(SceneObject assetObject, string path)
{
    public SceneObject AssetObject = assetObject;
    public string AssetPath = path;
}
