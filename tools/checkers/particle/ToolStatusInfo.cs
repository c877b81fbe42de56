/*
 * Ties the particle checker's status values to their file; the base classes hold and change the
 * status.
 */
namespace ResourceTool.Particle;

public enum ToolStatus { Idle, CheckDynamicStuff, EndCheckDynamicStuff }

public class ToolStatusContent : StatusContent<ToolStatus>
{
    /// <summary>The starter's own.</summary>
    public bool IsCmdMod;

    internal override string File => ParticleCheckGlobalSetting.StatusConfigPath;
}

public abstract class ToolStatusInfo : StatusStore<ToolStatusContent, ToolStatus>
{
    public static void ChangeSatus(ToolStatus status, bool cmdMode)
    {
        // The flag is set first, then the inherited overload changes the status.
        GetStatus().IsCmdMod = cmdMode;
        ChangeSatus(status);
    }
}
