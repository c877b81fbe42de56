namespace ResourceTool.AutoChecker;

/// <summary>Sets the automatic check back to its beginning.</summary>
public class PrepareMgr : Component
{
    protected override void OnStarted() => CheckStatusInfo.LoadStatus().ChangeStatus(AutoCheckStatus.Idle);
}
