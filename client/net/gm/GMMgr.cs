using VTPublic.GM;

namespace VTPublic.XQ.GM;

/// <summary>The console whose "$" commands go to the game server.</summary>
public class GMMgr : BaseGMMgr<GMMgr>
{
    public override void InitNet() => XQGMNet.CreateInstance();

    public override void OnServerCmd(string cmd) => XQGMNet.Instance.C2SGM(cmd);
}
