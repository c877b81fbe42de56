namespace VTPublic.Purchasing.Public;

/// <summary>The link to the game server, as the order flow needs it.</summary>
public interface PubInterface
{
    void C2SGetOrder(int storeType, int productID, Dictionary<string, object?> table);
    void C2SSendPayResult(int storeType, string receipt, string orderID, ExtraInfo? extInfo = null);
    void C2SSendFailedLog(int storeType, string orderID, int errorCode, string errorMsg);
    void C2SSetBirthInfo(string sArea, string sCurrency);
    void Release();
}
