using GameTool;

namespace ResourceTool.Dynamic;

/// <summary>The assets of a run. The starter writes it.</summary>
public class DynamicCheckResourceList : XmlConfigBase
{
    public List<ResourceInfo> ResourceList = [];
}

public class ResourceInfo
{
    public string? Tag, Name, AssetPath;
}

/// <summary>Paths count from the persistent folder.</summary>
public static class ResourceListTool
{
    /// <returns>An empty list for a missing file, null for a damaged one.</returns>
    public static DynamicCheckResourceList? LoadResourceList(string path) => Documents.LoadXml<DynamicCheckResourceList>(ToolFolders.InPersistent(path));

    public static void SaveResourceList(DynamicCheckResourceList list, string path) => Documents.SaveXml(list, ToolFolders.InPersistent(path), Documents.SavesList);
}
