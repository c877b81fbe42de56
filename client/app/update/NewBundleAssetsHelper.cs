using System.Collections;

namespace Utility;

public class NewBundleAssetErrorData
{
    public string msg = "";
}

public class UpdateFileData
{
    public int updatedCount;
    public int totalCount;
}

/// <summary>After a new client package was installed, lays its files over the patched ones of the old package.</summary>
public class NewBundleAssetsHelper
{
    public Action<NewBundleAssetErrorData>? onUpdateAssetError;
    public Action<UpdateFileData>? onUpdateAsset;

    public IEnumerator StartReplace()
    {
        yield break;
    }
}
