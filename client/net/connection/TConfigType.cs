/*
 * Numbers the settings that SetConfig casts to int and hands to the native library, without a
 * client handle. Each value comes from its position, so inserting, removing or moving a member
 * renumbers those after it.
 */
namespace VTPublic.VTNet;

public partial class VNetObject
{
    /// <summary>Settings for all connections. Times are in milliseconds, buffers in bytes.</summary>
    public enum TConfigType
    {
        LIMIT_SENDBUFF_TCPACCEPTSOCKET,
        LIMIT_RECVBUFF_TCPACCEPTSOCKET,
        LIMIT_SENDBUFF_UDPACCEPTSOCKET,
        LIMIT_RECVBUFF_UDPACCEPTSOCKET,
        LIMIT_SENDBUFF_CONNECTSOCKET,
        LIMIT_RECVBUFF_CONNECTSOCKET,
        LIMIT_DISCONNECTDATA,
        LIMIT_RTO,
        LIMIT_DEALDCPPACKET,
        INTERVAL_NET_STAT,
        TIMEOUT_NET_FRAME,
        INTERVAL_FRAMERATIO,
        TIMEOUT_SES_HELLO,
        TIMEOUT_SES_DISCONNECT,
        INTERVAL_SES_RTT,
        INTERVAL_SES_STAT,
        INTERVAL_SES_PING,
        TIMEOUT_SES_PING,
        LIMIT_SES_MAPHASH,
        LIMIT_SES_MAPBUFF,
        LIMIT_SES_SENDCNT,
        LIMIT_SES_TCPSENDCNT,
        LIMIT_SES_RECVCNT,
        LIMIT_SES_RESENDCNT,
        FLAG_COMPRESS_TYPE,
        FLAG_CRYPTO_RAW,
        FLAG_CRYPTO_TYPE1,
        FLAG_CRYPTO_TYPE2,
        FLAG_TCP_NODELAY,
        FLAG_SESSION_STAT,
        /// <summary>
        /// Comes to 30, the number of settings above it, as long as it stays last and none has an
        /// explicit value.
        /// </summary>
        CONFIG_ALL_CNT,
    }
}
