using System.Globalization;
using VTPublic.Purchasing.Public;

namespace VTPublic.Purchasing.Apple;

/// <summary>
/// The App Store. Failures come as a boxed <see cref="ResultCode"/> or <see cref="OrderError"/>, and a message. A query or purchase
/// that is asked for while one runs is dropped.
/// </summary>
public class Store
{
    static Store? s_instance;

    public LogUtil Logger = new("Apple Purchase");

    internal NativeWarpper NativeObj { get; } = NativeWarpper.SharedInstance();
    internal ConsumeHandler ConsumeHandler { get; }
    readonly PurchaseHandler PurchaseHandler;

    /// <summary>No purchase has been begun here, so one that the plugin reports is from before the game was killed.</summary>
    internal bool IsKill { get; set; } = true;

    Store()
    {
        Logger.Log("Init Apple Store");
        (PurchaseHandler, ConsumeHandler) = (new PurchaseHandler(this), new ConsumeHandler(this));
        NativeObj.SetLogCallFunc(OnLogPrint);
        NativeObj.SetPurchaseCallFuncs(OnDidPurchaseSucceedCallFunc, OnDidPurchaseFailedCallFunc);
        RegisterErrorPrompt.Init();
        ComsumeLocal();
    }

    public static Store ShareInstance() => s_instance ??= new Store();

    public static void ReleaseInstance() => s_instance = null;

    void OnLogPrint(string text) => Logger.Log(text);

    bool InitializeInProgress;
    InitProduct[] InitProducts = [];
    readonly List<Product> AllProducts = [];
    Action<Product[]>? InitializeSucceedCallFunc;
    Action<object, string>? InitializeFailedCallFunc;

    /// <summary>Asks the store which of these products it sells, and at what price. Only those can be bought.</summary>
    public void Initialize(InitProduct[] products, Action<Product[]>? succeedCallFunc, Action<object, string>? failedCallFunc)
    {
        Logger.Log("Initialize Products");
        if (InitializeInProgress)
        {
            Logger.Log("GetProductInfo in Progress, Please Wait!!");
            return;
        }
        (InitializeInProgress, InitProducts, InitializeSucceedCallFunc, InitializeFailedCallFunc) = (true, products, succeedCallFunc, failedCallFunc);
        AllProducts.Clear();
        for (int i = 0; i < products.Length; i++) Logger.Log($"product index={i}, sku={products[i].ProductID}");
        NativeObj.QueryProductInfo(Array.ConvertAll(products, product => product.ProductID), OnDidQuerySucceedCallFunc, OnDidQueryFailedCallFunc);
    }

    void OnDidQuerySucceedCallFunc(DetailItem[] items)
    {
        Logger.Log($"OnDidQuerySucceedCallFunc count={items.Length}");
        AllProducts.Clear();
        foreach (DetailItem item in items)
        {
            Logger.Log(item.ToString());
            AllProducts.AddRange(InitProducts.Where(wanted => wanted.ProductID == item.productID).Select(wanted => ProductOf(wanted.VTProductID, item)));
        }
        InitializeInProgress = false;
        InitializeSucceedCallFunc?.Invoke([.. AllProducts]);
    }

    static Product ProductOf(int vtProductID, DetailItem item) => new(vtProductID)
    {
        ProductID = item.productID,
        Title = item.title,
        Description = item.description,
        Price = item.price,
        PriceString = string.Create(CultureInfo.InvariantCulture, $"{item.currencySymbol}{item.price}"),
        ISOCurrencyCode = item.currencyCode,
        CurrencySymbol = item.currencySymbol,
        CountryCode = item.countryCode,
        LocalizedCurrencyCode = item.localizedCurrencyCode,
    };

    void OnDidQueryFailedCallFunc(int code, string? msg)
    {
        ResultCode result = code is >= 0 and <= 4 ? ResultCode.CODE_IAPERROR_INVALID_PRODUCTID + code : ResultCode.CODE_QUREY_ERROR;
        string text = $"OnGetDetailInfoFailed:  nativeCode={code}, engineCode={result}, errorMsg={msg} ";
        Logger.Log(text);
        InitializeInProgress = false;
        InitializeFailedCallFunc?.Invoke(result, text);
    }

    Action? PurchaseSucceedCallFunc;
    internal Action<object, string>? PurchaseFailedCallFunc { get; private set; }

    /// <param name="succeedCallFunc">The store has the money. The server gives the goods when it has the receipt.</param>
    public void InitiatePurchase(int vtProductID, Action? succeedCallFunc, Action<object, string>? failedCallFunc) =>
        InitiatePurchase(new Purchase(), vtProductID, succeedCallFunc, failedCallFunc);

    /// <inheritdoc cref="InitiatePurchase(int, Action, Action{object, string})"/>
    public void InitiatePurchase(Purchase purchase, int vtProductID, Action? succeedCallFunc, Action<object, string>? failedCallFunc)
    {
        Logger.Log($"InitiatePurchase vtProductID={vtProductID}");
        if (InitializeInProgress || PurchaseHandler.IsRunning)
        {
            Logger.Log(InitializeInProgress ? "InitiatePurchase Error: Initialize now,please wait" : "InitiatePurchase Error: Purchasing now,please wait");
            purchase.MoveTo(PurchaseState.GivenUp);
            return;
        }
        (PurchaseSucceedCallFunc, PurchaseFailedCallFunc) = (succeedCallFunc, failedCallFunc);
        if (AllProducts.Find(product => product.VTProductID == vtProductID) is { } found)
        {
            PurchaseHandler.PurchaseProduct(purchase, found);
            return;
        }
        purchase.MoveTo(PurchaseState.GivenUp);
        failedCallFunc?.Invoke(ResultCode.CODE_PRODUCT_NOTFOUND, "not found the vtproductID=" + vtProductID);
    }

    internal void OnDidPurchaseSucceedCallFunc(string? productID, string? receipt)
    {
        if (string.IsNullOrEmpty(receipt))
        {
            OnDidPurchaseFailedCallFunc(productID, "The store has sent no receipt");
            return;
        }
        Logger.Log($"OnDidPurchaseSucceedCallFunc productID={productID}, receipt of {receipt.Length} characters");
        ConsumeHandler.ToConsume(productID ?? "", receipt);
        PurchaseHandler.End(PurchaseState.Paid);
        PurchaseSucceedCallFunc?.Invoke();
    }

    internal void OnDidPurchaseFailedCallFunc(string? productID, string? error)
    {
        Logger.Log($"OnDidPurchaseFailedCallFunc productID={productID}, error={error}");
        PurchaseHandler.End(PurchaseState.GivenUp);
        PurchaseFailedCallFunc?.Invoke(ResultCode.CODE_PRODUCT_ERROR, error ?? "");
    }

    /// <param name="succeedCallFunc">Gets the receipts by the store's names of their products.</param>
    public void InitiateRestore(Action<Dictionary<string, string>>? succeedCallFunc, Action<object, string>? failedCallFunc)
    {
        Logger.Log("InitiateRestore");
        NativeObj.RestoreCompletedProducts(restored =>
        {
            foreach ((string product, string receipt) in restored) Logger.Log($"restored {product}, receipt of {receipt?.Length} characters");
            succeedCallFunc?.Invoke(restored);
        }, error => failedCallFunc?.Invoke(ResultCode.CODE_QUREY_ERROR, error));
    }

    public void SetBirthInfo(Product product, string sArea) => SetBirthInfo(product.CurrencySymbol, sArea);

    public void SetBirthInfo(string? currencySymbol, string sArea) => NetHelper.SetBirthInfo(sArea, currencySymbol);

    /// <summary>Receipts are kept apart by channel, so <see cref="ComsumeLocal"/> should follow.</summary>
    public void SetChannel(string channelStr) => LocalData.SetChannel(channelStr);

    /// <summary>Hands in again what the server has not confirmed.</summary>
    public void ComsumeLocal() => ConsumeHandler.ToConsumeLocal();

    /// <summary>Waits no longer for a query, and tells nobody. A purchase goes on: freed, it would lose its order to the next one, and with it what was paid.</summary>
    public void Clear() => InitializeInProgress = false;
}
