/*
 * Tracks the stage of a dynamic check in its own status file, through the shared StatusStore.
 */
namespace ResourceTool.Dynamic;

public enum ToolStatus { Idle, CheckDynamicStuff, EndCheckDynamicStuff }

public class ToolStatusContent : StatusContent<ToolStatus>
{
    internal override string File => DynamicCheckGlobalSetting.StatusConfigPath;
}

public abstract class ToolStatusInfo : StatusStore<ToolStatusContent, ToolStatus>;
