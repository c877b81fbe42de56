namespace VTPublic.Purchasing.Public;

/// <summary>A product as the store describes it.</summary>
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
}
