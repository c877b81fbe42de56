namespace VTPublic.Purchasing.Public;

/// <summary>A product as the App Store describes it.</summary>
public class Product(int vtProductID)
{
    /// <summary>The game's own number of it.</summary>
    public int VTProductID = vtProductID;
    public string? ProductID;
    /// <summary>With the currency's symbol in front.</summary>
    public string? PriceString;
    public string? Title;
    public string? Description;
    public string? ISOCurrencyCode;
    public decimal Price;
    public string? LocalizedCurrencyCode;
    public string? CurrencySymbol;
    public string? CountryCode;
    public ProductType Type;
}

/// <summary>A product as the other stores order it.</summary>
public class VTProduct(int productID)
{
    /// <summary>The game's own number of it.</summary>
    public int ProductID = productID;
    public string? SpecificID;
    public string? PriceString;
    public string? Title;
    public string? Description;
    public string? ISOCurrencyCode;
    public decimal Price;
    public bool AvailableToPurchase;
}
