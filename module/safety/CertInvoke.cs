/*
 * Forwards static calls to the one CertSystem. Init creates the instance that the forwarding calls
 * reach through Certs, so it goes first, and SetGameServerAPI follows with an XQGameServer from
 * the factory below. That object only wraps the library's own GameServerAPI, which is taken out
 * again before it is handed on.
 */
using VTHFPublic.XQ.Cert.GameServer;
using VTPublic.Cert;
using VTPublic.Cert.GameServer;

namespace VTHFPublic
{
    /// <summary>Device certificates, as the client calls them by name.</summary>
    public static class CertInvoke
    {
        static XQGameServer? _server;

        static CertSystem Certs => CertSystem.Instance;

        public static void Init() => CertSystem.CreateInstance();

        public static void SetGameServerAPI(object gameServer)
        {
            // An object of another type throws here and leaves the old server in place; null
            // passes the cast and fails on the next line.
            _server = (XQGameServer)gameServer;
            Certs.SetGameServerAPI(_server.Requests);
        }

        public static object? GetGameServerAPI() => _server;
        public static void SetInformProjectAction(Action installed, Action needsInstall) => Certs.SetInformProjectAction(installed, needsInstall);
        public static void OpenStart() => Certs.OpenStart();
        public static void CheckIsCert(int enabled, Dictionary<string, object> list) => Certs.CheckIsCert(enabled, list);
        public static Dictionary<string, string> GetLoginCertKeys() => Certs.GetLoginCertKeys();
        public static bool IsCert() => Certs.IsCert();
        public static void CloseAllDialog() => Certs.CloseAllDialog();
    }
}

namespace VTHFPublic.XQ.Cert.GameServer
{
    /// <summary>The library's wire module, as an object that the client can make by name.</summary>
    public class XQGameServer
    {
        /// <summary>
        /// The initializer runs once for each wrapper, so repeated reads give the same object.
        /// </summary>
        public GameServerAPI Requests { get; } = new VTPublic.XQ.Cert.GameServer.XQGameServerFactory().CreateGameServer();
    }

    public class XQGameServerFactory
    {
        public XQGameServer CreateGameServer() => new();
    }
}
