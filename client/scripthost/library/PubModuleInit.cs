namespace VTPublic.VTPackageTool;

/// <summary>The module calls these when it starts; this build has no packages that need it.</summary>
public static class PubModuleInit
{
    public static void Init() { }
    public static void InitModulue() { }
    public static void InitInterface() { }
}
