namespace ResourceTool.Particle;

public static class ParticleCheckGlobalSetting
{
    /// <summary>In the data folder.</summary>
    public const string ToolConfigPath = "GameToolConfig/ParticleChecker/Config.xml";

    // In the persistent folder
    public const string DynamicCheckReportFilePath = "tmp/particle/DynamicCheckReport/report.xml";
    public const string StaticCheckReportFilePath = "tmp/particle/StaticCheckReport/report.xml";
    public const string StatusConfigPath = "tmp/particle/Status.xml";

    // The top objects of the tool scene
    public const string DynamicCheckProfilerRootName = "manager";
    public const string DynamicCheckParticleRootName = "particles";

    /// <summary>Stands in an effect object's name, between what people call it and its asset path.</summary>
    public const string DynamicAssetPathKeyInName = "_assetObjectPath_";

    public static string ParserObjectName(string name) => Split(name)[0];

    public static string ParserObjectPath(string name) => Split(name)[^1];

    static string[] Split(string name)
    {
        string[] parts = name.Split(DynamicAssetPathKeyInName, 2);
        if (parts.Length == 1) EngineLog.Log("can not parser obj name " + name);
        return parts;
    }
}
