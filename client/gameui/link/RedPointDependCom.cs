using Engine;

namespace Q7B3.UI;

/// <summary>A badge that the game logic shows and hides.</summary>
public class RedPointDependCom : Component
{
    public static Action<RedPointDependCom>? dicAddCall;
    public static Action<RedPointDependCom>? dicRemoveCall;
}
