namespace VTPublic;

/// <summary>Holds what the game tells the library. None until the main object has started.</summary>
public class PubInterfaceMgr : Singleton<PubInterfaceMgr>
{
    public IPubInterface? pubInstance;

    public void SetPubInterface(IPubInterface? pubInstance) => this.pubInstance = pubInstance;

    public IPubInterface? GetPubInterface() => pubInstance;
}
