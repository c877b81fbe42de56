namespace Engine;

/// <summary>Settings of a class of its own, whose stored fields a file fills.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>The first line names the class; its fields follow as below a component.</summary>
    internal static DataAsset? Read(AssetFile file)
    {
        if (file.Tree.Children is not [var node])
        {
            file.Faults.Add(file.Tree.Place, "one line without indentation names the class");
            return null;
        }

        if (TypeNames.Find(node.Name, typeof(DataAsset), node.Place, file.Faults) is not { } type) return null;

        var asset = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        new FieldReader(file.Assets, file.Faults).Fill(asset, node);
        return asset;
    }
}
