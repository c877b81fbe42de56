/*
 * Calls the plugin's unmanaged functions by name and receives their answers through
 * NativeListener. Each request puts its callbacks into the listener before it calls the plugin, so
 * even an answer during the call finds them. The callbacks aren't tied to a request: a second one
 * of the same kind takes over the answers still due to the first.
 */
using System.Text;
using Engine;
using Newtonsoft.Json;

namespace VTPublic.Purchasing.Apple;

/// <summary>The entry points of the App Store's plugin. An answer goes to the callbacks of the latest request of its kind.</summary>
public class NativeWarpper
{
    public static readonly string Dll = "hehe";

    static NativeWarpper? NativeWarpperObj;

    internal NativeListener NativeListener { get; private set; } = null!;

    /// <summary>
    /// Runs once for each wrapper, so the first SharedInstance after a ReleaseInstance calls
    /// initManager again.
    /// </summary>
    NativeWarpper() => Call("initManager");

    public static NativeWarpper SharedInstance()
    {
        var listener = NativeListener.ShareInstance();       // first, since the plugin may have something to tell at once
        NativeWarpperObj ??= new NativeWarpper();
        // Set on every call, not just for a new wrapper, since the listener can be destroyed and
        // made anew while the wrapper lives on.
        NativeWarpperObj.NativeListener = listener;
        return NativeWarpperObj;
    }

    /// <summary>The receiver stays: a purchase may still be on its way to it.</summary>
    public static void ReleaseInstance() => NativeWarpperObj = null;

    public void QueryProductInfo(string[] productIDs, Action<DetailItem[]>? sucfunc, Action<int, string?>? failedFunc)
    {
        (NativeListener.QuerySucceedCallFunc, NativeListener.QueryFailedCallFunc) = (sucfunc, failedFunc);
        // The plugin gets the names as one JSON array, such as ["a","b"].
        Call("queryProductInfo", JsonConvert.SerializeObject(productIDs));
    }

    public void QuerySingleProductInfo(string productID, Action<DetailItem>? succeedFunc, Action<int, string?>? failedFunc)
    {
        (NativeListener.QuerySingleSucceedCallFunc, NativeListener.QuerySingleFailedCallFunc) = (succeedFunc, failedFunc);
        Call("querySingleProductInfo", productID);
    }

    public void PurchaseProductID(string productID, Action<string?, string?>? succeedFunc, Action<string?, string?>? failedFunc)
    {
        SetPurchaseCallFuncs(succeedFunc, failedFunc);
        Call("purchaseProductID", productID);
    }

    /// <summary>
    /// Apart from PurchaseProductID, Store's constructor uses this to listen without buying
    /// anything.
    /// </summary>
    internal void SetPurchaseCallFuncs(Action<string?, string?>? succeedFunc, Action<string?, string?>? failedFunc) =>
        (NativeListener.PurchaseSucceedCallFunc, NativeListener.PurchaseFailedCallFunc) = (succeedFunc, failedFunc);

    public void RestoreCompletedProducts(Action<Dictionary<string, string>>? succeedFunc, Action<string>? failedFunc)
    {
        (NativeListener.RestoreSucceedCallFunc, NativeListener.RestoreFailedCallFunc) = (succeedFunc, failedFunc);
        Call("restoreCompletedProducts");
    }

    public void SetLogCallFunc(Action<string>? callFunc) => NativeListener.GetLogCallFunc = callFunc;

    /// <summary>
    /// The cast fixes the native signature unchecked: an entry that takes other arguments must not
    /// be called through it.
    /// </summary>
    static unsafe void Call(string entry) => ((delegate* unmanaged<void>)Find(entry))();

    static unsafe void Call(string entry, string text)
    {
        // GetBytes adds no terminator, hence the '\0': "ab" becomes the bytes 97, 98, 0. The array
        // is pinned only during the call, so the pointer is invalid once the plugin has returned.
        fixed (byte* first = Encoding.UTF8.GetBytes(text + '\0')) ((delegate* unmanaged<byte*, void>)Find(entry))(first);
    }

    static nint Find(string entry)
    {
        try
        {
            return NativeTable.Find(Dll, entry);
        }
        catch (EntryPointNotFoundException error)
        {
            // Callers see a missing entry as NotSupportedException, with the first error kept
            // inside.
            throw new NotSupportedException(error.Message, error);
        }
    }
}
