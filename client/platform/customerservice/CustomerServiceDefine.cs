using Client;

namespace VTPublic;

/// <summary>The support site's pages, by zone and environment.</summary>
public static class CustomerServiceDefine
{
    const string OldPath = "/views/kf.aspx", NewPath = "/api/client/login";

    public static string OVERSEAS_OUT_TEST_URL => Site("overseasTest") + OldPath;
    public static string OVERSEAS_OFFICIAL_URL => Site("overseas") + OldPath;
    public static string OVERSEAS_NEW_OUT_TEST_URL => Site("overseasNewTest") + NewPath;
    public static string OVERSEAS_NEW_OFFICIAL_URL => Site("overseasNew") + NewPath;
    public static string CONTINENT_INNER_TEST_URL => Site("inner") + NewPath;
    public static string CONTINENT_OUT_TEST_URL => Site("test") + NewPath;
    public static string CONTINENT_OFFICIAL_URL => Site("public") + NewPath;

    static string Site(string name) => BuildSettings.Text("addresses.support." + name);

    static bool bUseNewPath;

    /// <summary>Only overseas is there an older one.</summary>
    public static bool IsUseNewPath() => bUseNewPath;

    public static void SetIsUseNewPath(bool bUse) => bUseNewPath = bUse;
}
