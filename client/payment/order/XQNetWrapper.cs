/*
 * Writes the payment packets for the server. A short packet goes straight to the connection: Begin
 * checks it and writes the header, Add writes the texts, and PacketSend ends it. A receipt is
 * first gathered in byteBuff, from SplitPacketBegin to SplitPacketSend, and then leaves in parts.
 * On both ways the texts become WireText and are checked before anything is written, so one that
 * doesn't fit stops the whole packet and leaves no half of it behind. Without a connection nothing
 * is sent, and the caller isn't told.
 */
using System.Globalization;
using System.Text;
using VTPublic.XQ;

namespace VTPublic.Purchasing.Public;

/// <summary>
/// The payment library's packets. The log gets stores, order ids and lengths, never a receipt or what a provider is paid with. This
/// file has what goes to the server.
/// </summary>
public partial class XQNetWrapper(XQNetInterface? netObj) : PubInterface
{
    public int C2GS_GAME_PUBLIC = 209, GS2C_GAME_PUBLIC = 209;
    public int C2GS_SUB_PURCHASING = 13;

    /// <summary>The dispatcher does not know it: the game's logic leads these packets to <see cref="S2CGamePublic"/>.</summary>
    public int GS2C_SUB_PURCHASING = 13;

    readonly LogUtil Logger = new("Xequon NetWrapper");
    readonly VTPublic.PubLog m_Logger = new("iap.base");
    XQNetInterface? NetObj = netObj;

    public XQNetInterface? getNetClient() => NetObj;

    public void SetNetClient(XQNetInterface? netObj) => NetObj = netObj;

    /// <summary>
    /// From here on Connected is null and S2CGamePublic returns at once, until SetNetClient brings
    /// another link.
    /// </summary>
    public void Release()
    {
        byteBuff.Clear();
        NetObj = null;
    }

    /// <summary>Null, too, while the game has no connection: a purchase may end at any moment.</summary>
    XQNetInterface? Connected => NetObj is Q7B3.XQNetPurchaseObj { netObj: null } ? null : NetObj;

    /// <returns>Null if the packet is not to be sent.</returns>
    XQNetInterface? Begin(int subIndex, string logged, params ReadOnlySpan<WireText> texts)
    {
        Logger.Log($"{logged}, subIndex={subIndex}");
        // Has to come before PacketPrepare: a packet that was begun could not be taken back.
        if (Connected is not { } net || !WireText.Fit(texts)) return null;

        net.PacketPrepare(C2GS_GAME_PUBLIC);
        // Each packet opens with the purchasing id and then its own sub id, one byte each.
        net.PacketAddI(C2GS_SUB_PURCHASING, 1);
        net.PacketAddI(subIndex, 1);
        return net;
    }

    /// <summary>
    /// The prefix counts bytes, not characters. With a LengthSize of 1, a text of five bytes goes
    /// out as the number 5 and those bytes; an empty one is the prefix 0 alone.
    /// </summary>
    static void Add(XQNetInterface net, WireText text)
    {
        net.PacketAddI(text.Bytes.Length, text.LengthSize);
        if (text.Bytes.Length > 0) net.PacketAddBinaryS(text.Bytes, text.Bytes.Length);
    }

    public void C2SFinishTransaction() => Begin(2, nameof(C2SFinishTransaction))?.PacketSend();

    public void C2SSendFailedLog(int storeType, string orderID, int errorCode, string errorMsg)
    {
        // Both texts are made ahead of Begin so that it can check them, though the store and the
        // error code are written in between.
        WireText order = new("the order id", orderID, 1), message = new("the message", errorMsg, 1);
        if (Begin(4, $"C2SSendFailedLog store={storeType}, orderID={orderID}, errorCode={errorCode}", order, message) is not { } net) return;

        net.PacketAddI(storeType, 1);
        Add(net, order);
        net.PacketAddI(errorCode, 2);
        Add(net, message);
        net.PacketSend();
    }

    public void C2SSendOrderError(int storeType, string orderID)
    {
        var order = new WireText("the order id", orderID, 1);
        if (Begin(5, $"C2SSendOrderError store={storeType}, orderID={orderID}", order) is not { } net) return;

        net.PacketAddI(storeType, 1);
        Add(net, order);
        net.PacketSend();
    }

    /// <summary>
    /// The keys of NetHelper's table in the order of the packet. The layout is the same for every
    /// store: a key that a store doesn't use gives a null text, whose place is written all the
    /// same.
    /// </summary>
    static readonly string[] OrderTexts = ["price", "currency", "wxtype", "currencyCode"];

    public void C2SGetOrder(int storeType, int productID, Dictionary<string, object?> table)
    {
        WireText[] texts = Array.ConvertAll(OrderTexts, name => new WireText(name, (string?)table.GetValueOrDefault(name), 1));
        if (Begin(6, $"C2SGetOrder store={storeType}, productID={productID}", texts) is not { } net) return;

        net.PacketAddI(storeType, 1);
        net.PacketAddI(productID, 2);
        // The one entry that must be there, since the indexer throws without it. NetHelper puts in
        // a boxed DeviceType, which is converted to its number.
        net.PacketAddI(Convert.ToInt32(table["platform"], CultureInfo.InvariantCulture), 1);
        foreach (WireText text in texts) Add(net, text);
        net.PacketSend();
    }

    public void C2SSetBirthInfo(string sArea, string sCurrency)
    {
        WireText area = new("the area", sArea, 1), currency = new("the currency", sCurrency, 1);
        if (Begin(9, $"C2SSetBirthInfo area={sArea}, currency={sCurrency}", area, currency) is not { } net) return;

        Add(net, area);
        Add(net, currency);
        net.PacketSend();
    }

    /// <summary>Receipts are long, so this goes in parts.</summary>
    public void C2SSendPayResult(int storeType, string receipt, string orderID, ExtraInfo? extInfo = null)
    {
        Logger.Log($"C2SSendPayResult store={storeType}, orderID={orderID}, receipt of {receipt.Length} characters, subIndex=3");
        // The order of this list is the order in the packet. A receipt can pass 255 bytes, so its
        // length takes two.
        List<WireText> texts = [Ascii("the receipt", receipt, 2), Ascii("the order id", orderID, 1)];
        // Without these facts the packet ends behind the order id; no length of 0 stands in for
        // them.
        if (extInfo is { } facts) texts.Add(Ascii("the device's facts", facts.ToJson(), 2));
        if (Connected == null || !WireText.Fit([.. texts])) return;

        SplitPacketBegin();
        SplitPacketAddI(C2GS_SUB_PURCHASING, 1);
        SplitPacketAddI(3, 1);
        SplitPacketAddI(storeType, 1);
        foreach (WireText text in texts)
        {
            SplitPacketAddI(text.Bytes.Length, text.LengthSize);
            SplitPacketAddBinaryS(text.Bytes, text.Bytes.Length);
        }
        SplitPacketSend(C2GS_GAME_PUBLIC);
    }

    /// <summary>
    /// The round trip turns every character outside ASCII into a question mark: "é" is sent as "?".
    /// </summary>
    static WireText Ascii(string name, string text, int lengthSize) => new(name, Encoding.ASCII.GetString(Encoding.ASCII.GetBytes(text)), lengthSize);

    /// <summary>
    /// Holds one split packet at a time. SplitPacketBegin empties it, which also drops a payload
    /// that could not be sent.
    /// </summary>
    readonly List<byte> byteBuff = [];

    public void SplitPacketBegin() => byteBuff.Clear();

    /// <param name="len">1, 2 or 4 bytes; nothing is added for any other.</param>
    public void SplitPacketAddI(int data, int len)
    {
        if (len is not (1 or 2 or 4)) return;

        // The lowest byte goes first: 300 in two bytes becomes 44, 1. Higher bytes that don't fit
        // are cut off.
        for (int i = 0; i < len; i++) byteBuff.Add((byte)(data >> (8 * i)));
    }

    /// <param name="len">Without effect, here and below: all bytes are added.</param>
    public void SplitPacketAddS(string data, int len) => byteBuff.AddRange(Encoding.UTF8.GetBytes(data));

    public void SplitPacketAddBinaryS(byte[] s, int len) => byteBuff.AddRange(s);

    /// <summary>
    /// The buffer itself, not a copy: the next SplitPacketBegin or a successful send empties it for
    /// the caller, too.
    /// </summary>
    public List<byte> GetPacketData() => byteBuff;

    /// <summary>Without a connection the payload stays.</summary>
    public void SplitPacketSend(int cmd)
    {
        if (Connected is not { } net) return;

        // The callbacks share the local net, so a change of NetObj on the way can't spread the
        // parts over two connections. The buffer is cleared only after SendParts has read it.
        SplitPacket.SendParts(byteBuff, cmd, () => net.PacketPrepare(C2GS_GAME_PUBLIC), net.PacketAddI, net.PacketAddBinaryS, net.PacketSend);
        byteBuff.Clear();
    }
}
