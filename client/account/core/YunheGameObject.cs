using Engine;

namespace VTPublic.YhSdk;

public interface IYunheCallbackHandler
{
    void OnInitComplete(string message);
}

/// <summary>Holds the implementation on the SDK's object, where plugins and the game transport find it.</summary>
public class YunheGameObject : Component, IYunheCallbackHandler
{
    public IYunheImplementation? Yunhe { get; set; }

    protected override void OnCreated()
    {
        Owner.KeepOverLoads = true;
        OnAwake();
    }

    protected virtual void OnAwake() { }

    public virtual void OnInitComplete(string message) => (Yunhe as IYunheResultHandler)?.OnInitComplete(new ResultContainer(message));
}
