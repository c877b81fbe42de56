using Engine;

namespace Q7B3;

/// <summary>The main object, from the end of the update on.</summary>
public class AppMain : Component
{
    public static CoroutineUtility coroutineUtility { get; private set; } = null!;

    protected override void OnCreated()
    {
        coroutineUtility = new CoroutineUtility(this);
        Owner.KeepOverLoads = true;
    }
}
