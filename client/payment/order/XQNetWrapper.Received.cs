/*
 * Reads the server's payment packets: S2CGamePublic takes the sub id and picks a handler, which
 * reads the remaining fields through Number, Text and Rest. All three read on from where the last
 * one stopped on the link's connection, so the order of the calls is the packet's layout. Grants,
 * refusals and receipt notices go on to NetHelper, which finds the callbacks that wait for them;
 * the other answers end in the log.
 */
namespace VTPublic.Purchasing.Public;

// What comes from the server.
public partial class XQNetWrapper
{
    /// <summary>One packet, behind its sub id.</summary>
    /// <param name="net">Not used: the packet is read through the link's own connection.</param>
    public void S2CGamePublic(object? net)
    {
        if (NetObj == null) return;

        int subIndex = Number(1);
        Logger.Log($"S2CGamePublic subIndex={subIndex}");
        switch (subIndex)
        {
            case 2: S2CPurchaseFailed(); break;
            case 3: S2CGetPayResult(); break;
            case 4: S2CGetOrderResult(); break;
            case 5: S2CNoticeOrderReceived(); break;
            case 6: S2CNoticeUnfinishedOrderReceived(); break;
            case 9: S2CBirthInfo(); break;
            case 10: S2CGetOrderInfoNew(); break;
            case 11: S2CRemoveRecepit(); break;
            case 12: S2CPurchaseFailedNew(); break;
            default:
                m_Logger.Error("SubIndex = {0} is unknow", subIndex);
                S2CPurchaseFailed();        // it ends a wait that nothing else would end
                break;
        }
    }

    int Number(int size) => NetObj!.UnpackInt(size);

    /// <summary>
    /// An empty text must not reach UnpackString: a length of 0 is how Rest asks for all that is
    /// left, so it would swallow the fields behind.
    /// </summary>
    string Text(int lengthSize) => Number(lengthSize) is > 0 and int length ? NetObj!.UnpackString(length) : "";

    string Rest() => NetObj!.UnpackString(0);

    void S2CPurchaseFailed() => Refuse(store: Number(1), code: Number(1));

    /// <summary>
    /// Differs from sub id 2 in the width of the code, four bytes for one. Arguments are evaluated
    /// as written, so the store has to stay in front.
    /// </summary>
    void S2CPurchaseFailedNew() => Refuse(store: Number(1), code: Number(4));

    void Refuse(int store, int code)
    {
        Logger.Log($"S2CPurchaseFailed store={store}, code={code}");
        NetHelper.OnS2CGetOrderFailed(store, code);
    }

    /// <summary>
    /// In the order of the packet, each with the size of its length prefix.
    /// </summary>
    static readonly (string Name, int LengthSize)[] OrderInfo =
        [("Msg", 2), ("AliPay", 2), ("Stamp", 1), ("PrepayID", 1), ("Sign", 1), ("Nonce", 1), ("WXPartner", 1), ("WXAppID", 1), ("MyCardAuthCode", 1)];

    void S2CGetOrderInfoNew()
    {
        int store = Number(1);
        string orderID = Text(1);
        // ToDictionary walks the array from the front, and each step reads one field. A field of
        // length 0 still gets its key, with an empty string.
        var table = OrderInfo.ToDictionary(field => field.Name, field => Text(field.LengthSize));
        Logger.Log($"S2CGetOrderInfoNew store={store}, orderID={orderID}, lengths {string.Join(' ', table.Values.Select(text => text.Length))}");
        NetHelper.OnS2CGetOrderSucceed(store, orderID, table);
    }

    void S2CNoticeOrderReceived()
    {
        // The order id has no length of its own, so it has to be read last.
        int store = Number(1);
        string orderID = Rest();
        Logger.Log($"S2CNoticeOrderReceived store={store}, orderID={orderID}");
        NetHelper.OnS2CGetReply(store, orderID);
    }

    // These are only logged.

    void S2CGetPayResult() => Logger.Log($"S2CGetPayResult code={Number(2)}");

    void S2CGetOrderResult() => Logger.Log($"S2CGetOrderResult store={Number(1)}, result={Number(1)}, orderID={Rest()}");

    void S2CNoticeUnfinishedOrderReceived() => Logger.Log($"S2CNoticeUnfinishedOrderReceived store={Number(1)}, result={Number(1)}");

    void S2CBirthInfo() => Logger.Log($"S2CBirthInfo result={Number(1)}");

    void S2CRemoveRecepit() => Logger.Log($"S2CRemoveRecepit receipt of {Text(1).Length} characters");
}
