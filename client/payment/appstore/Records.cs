using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.Apple;

public enum ResultCode
{
    CODE_QUREY_ERROR = 1001,
    CODE_PRODUCT_ERROR = 2001,
    CODE_PRODUCT_NOTFOUND = 2002,
    CODE_RESTORE_ERROR = 3001,
    CODE_ERROR_GETORDER_FAILED = 4001,
    CODE_ERROR_GET_UNKNOWN = 5999,

    // The plugin's own codes from 0 on
    CODE_IAPERROR_INVALID_PRODUCTID = 10000, CODE_IAPERROR_PAYMENT_CANCELLED, CODE_IAPERROR_PAYMENT_NOTALLOWED, CODE_IAPERROR_NETWORK_UNREACHABLE, CODE_IAPERROR_OTHER,
}

public static class RegisterErrorPrompt
{
    /// <summary>This store has no texts of its own; its refused orders have those of all.</summary>
    public static void Init() => ErrorPrompt.GetInstance();
}

/// <summary>A product that the game wants to sell, under its own number and the store's name for it.</summary>
public struct InitProduct
{
    public int VTProductID;
    public string ProductID;
    public ProductType ProductType;
}

/// <summary>A product as the plugin describes it.</summary>
public record struct DetailItem
{
    public string? productID, title;
    public decimal price;
    public string? currencyCode, description, localizedCurrencyCode, countryCode, currencySymbol, language, identifier;
}
