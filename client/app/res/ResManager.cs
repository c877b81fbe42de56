using VTPublic;

namespace Q7B3.Res;

/// <summary>Fetches bundles by their logical name and keeps them.</summary>
public class ResManager : Singleton<ResManager>
{
    readonly Dictionary<string, ABNode> _nodes = [];

    public IFileSystem fileLoader { get; private set; } = null!;

    public override void Init()
    {
        fileLoader = new AndroidFileSystem();
        fileLoader.InitEnv();
    }

    public ABNode LoadAB(string abName, bool isStatic)
    {
        string file = ResUtility.String2MD5(abName) + ".assetbundle";
        if (!_nodes.TryGetValue(file, out ABNode? node))
            _nodes[file] = node = new ABNode { ab = fileLoader.LoadFromFile("AssetBundles/" + file, ReadMode.CheckALL, 0) };
        return node;
    }
}
