namespace Q7B3;

/// <summary>Something that the shop sells.</summary>
public class GemPack
{
    public int Id, Gems;

    /// <summary>Yuan.</summary>
    public int Price;

    /// <summary>Its number and its name where the App Store sells it.</summary>
    public int StoreId;
    public string StoreName = "";
}
