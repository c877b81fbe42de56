namespace Q7B3.Res;

/// <summary>How the files below one folder are shared out to bundles.</summary>
public struct ABPackConfig
{
    public string dirName;
    public ABPackingType packingType;
    public BuildFlag buildFlag;
    public bool uncompressed;
}

public enum ABPackingType
{
    /// <summary>All files below the folder share one bundle.</summary>
    AllFileToAB,
    /// <summary>Each file has its own.</summary>
    File2SingleAB,
    /// <summary>Each folder of the second level has one.</summary>
    ChildDirToAB,
    /// <summary>Each folder that holds files has one.</summary>
    ChildrenDirToAB,
    Scene,
    EditorOnly,
}

public enum BuildFlag
{
    FilterDependent = 1,
    IncludeDependent = 2,
}
