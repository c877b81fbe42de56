using Engine;

namespace Q7B3.UI;

/// <summary>A badge that the game logic shows and hides. Its numbers mean what the logic makes of them.</summary>
public class RedPointDependCom : Component
{
    public static Action<RedPointDependCom>? dicAddCall;
    public static Action<RedPointDependCom>? dicRemoveCall;

    public int redEmIndex, operation;
    public B3Text? numberShow;
    public List<Transform> transforms = [];

    protected override void OnCreated() => dicAddCall?.Invoke(this);

    protected override void OnDestroyed() => dicRemoveCall?.Invoke(this);

    public void Reset(int emIndex, int operat)
    {
        dicRemoveCall?.Invoke(this);
        (redEmIndex, operation) = (emIndex, operat);
        dicAddCall?.Invoke(this);
    }
}
