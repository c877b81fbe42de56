/*
 * Lets host code use a connection written in script through NetInterface. Every interface member
 * has one slot, and forwards its arguments in order to the script method of the same name, through
 * Call when it has none and CallWith when it has one or two. The wrapper keeps no connection or
 * packet state: only the methods found are held here, so what one call leaves for the next lives
 * in the script object.
 */
using Interpreter;
using VTPublic.XQ;

namespace ScriptHost;

/// <summary>Lets a script class be the game connection.</summary>
public class INetInterfaceAdaptor : HostAdaptor
{
    public override Type HostType => typeof(NetInterface);
    public override Type InstanceType => typeof(ILINetInterfaceAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILINetInterfaceAdaptor(domain, instance);

    public class ILINetInterfaceAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), NetInterface
    {
        /// <summary>
        /// The number is the script method's parameter count and must match the member below: with
        /// 2, a SetProxy that takes one parameter isn't found. No second name is given, so the
        /// script class must have the method under its plain name, not only as an explicit
        /// implementation.
        /// </summary>
        ILAdaptorMethod _setProxy = new(nameof(SetProxy), 2);
        ILAdaptorMethod _setServerCommandHandler = new(nameof(SetServerCommandHandler), 1);
        ILAdaptorMethod _setConnectFailHandler = new(nameof(SetConnectFailHandler), 1);
        ILAdaptorMethod _setErrorHandler = new(nameof(SetErrorHandler), 1);
        ILAdaptorMethod _setSeed = new(nameof(SetSeed), 1);
        /// <summary>
        /// The name comes from the interface member, so the script must spell it the same way.
        /// </summary>
        ILAdaptorMethod _nakeSendSeed = new(nameof(NakeSendSeed), 1);
        ILAdaptorMethod _packetPrepare = new(nameof(PacketPrepare), 1);
        ILAdaptorMethod _packetAddI = new(nameof(PacketAddI), 2);
        ILAdaptorMethod _packetAddS = new(nameof(PacketAddS), 2);
        ILAdaptorMethod _packetAddBinaryS = new(nameof(PacketAddBinaryS), 2);
        ILAdaptorMethod _packetAddSL = new(nameof(PacketAddSL), 2);
        ILAdaptorMethod _packetSend = new(nameof(PacketSend), 0);
        ILAdaptorMethod _nakedSendBinaryS = new(nameof(NakedSendBinaryS), 2);
        ILAdaptorMethod _unpackInt = new(nameof(UnpackInt), 1);
        ILAdaptorMethod _unpackString = new(nameof(UnpackString), 1);
        ILAdaptorMethod _unpackBinaryString = new(nameof(UnpackBinaryString), 1);
        ILAdaptorMethod _unpackSL = new(nameof(UnpackSL), 1);
        ILAdaptorMethod _connect = new(nameof(Connect), 2);
        ILAdaptorMethod _disconnect = new(nameof(Disconnect), 0);
        ILAdaptorMethod _isConnected = new(nameof(IsConnected), 0);
        ILAdaptorMethod _processServerCommand = new(nameof(ProcessServerCommand), 0);
        ILAdaptorMethod _setClientMaxPackSize = new(nameof(SetClientMaxPackSize), 1);
        ILAdaptorMethod _getPacketData = new(nameof(GetPacketData), 0);

        /// <summary>
        /// The port is boxed as a ushort, not widened to int.
        /// </summary>
        public void SetProxy(string addr, ushort port) => CallWith(ref _setProxy, addr, port);
        /// <summary>
        /// The host's delegate itself is handed to the script; nothing here calls it or keeps it.
        /// </summary>
        public void SetServerCommandHandler(Action<int> callback) => CallWith(ref _setServerCommandHandler, callback);
        public void SetConnectFailHandler(Action callback) => CallWith(ref _setConnectFailHandler, callback);
        public void SetErrorHandler(Action callback) => CallWith(ref _setErrorHandler, callback);
        public void SetSeed(int seed) => CallWith(ref _setSeed, seed);
        public void NakeSendSeed(int seed) => CallWith(ref _nakeSendSeed, seed);
        public void PacketPrepare(int cmd) => CallWith(ref _packetPrepare, cmd);
        public void PacketAddI(int value, int len) => CallWith(ref _packetAddI, value, len);
        public void PacketAddS(string s, int len) => CallWith(ref _packetAddS, s, len);
        public void PacketAddBinaryS(byte[] s, int len) => CallWith(ref _packetAddBinaryS, s, len);
        public void PacketAddSL(string str, int lenSize) => CallWith(ref _packetAddSL, str, lenSize);
        public void PacketSend() => Call(ref _packetSend);
        /// <summary>
        /// Unboxing is strict: null throws NullReferenceException, and a boxed value of another
        /// type, such as a long, throws InvalidCastException.
        /// </summary>
        public int NakedSendBinaryS(byte[] s, int len) => (int)CallWith(ref _nakedSendBinaryS, s, len)!;
        public int UnpackInt(int len) => (int)CallWith(ref _unpackInt, len)!;
        /// <summary>
        /// The cast checks the type but not for null: the exclamation mark only quiets the
        /// compiler, so a null from the script reaches the caller.
        /// </summary>
        public string UnpackString(int len) => (string)CallWith(ref _unpackString, len)!;
        /// <summary>
        /// Null is a permitted answer here, and the caller must be ready for it.
        /// </summary>
        public byte[]? UnpackBinaryString(int len) => (byte[]?)CallWith(ref _unpackBinaryString, len);
        public string UnpackSL(int lenSize) => (string)CallWith(ref _unpackSL, lenSize)!;
        public void Connect(string ip, int port) => CallWith(ref _connect, ip, port);
        public void Disconnect() => Call(ref _disconnect);
        public bool IsConnected() => (bool)Call(ref _isConnected)!;
        public void ProcessServerCommand() => Call(ref _processServerCommand);
        public int SetClientMaxPackSize(int size) => (int)CallWith(ref _setClientMaxPackSize, size)!;
        public byte[]? GetPacketData() => (byte[]?)Call(ref _getPacketData);
    }
}
