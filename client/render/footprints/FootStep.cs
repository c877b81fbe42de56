/*
 * Gives each foot a trigger box and a PhysicsEventLink, whose events go through Report to a single
 * callback. InitFootCollider sets this up and ClearFoots takes the handlers off again. Apart from
 * that, the component ages the prints in footprintMgr each frame and frees them when it is
 * destroyed; game logic creates them through that field.
 */
using Engine;

/// <summary>Tells the game logic when a foot touches the ground, and keeps the prints that it places.</summary>
public class FootStep : Component
{
    public enum FootType { Left, Right }
    public enum TimeType { Enter, Exit }

    [Stored]
    public class Foot
    {
        public FootType type;
        public SceneObject gameObject = null!;
    }

    /// <summary>Of each foot's box.</summary>
    public Vector3 size = new(0.2f, 0.1f, 0.1f);
    public List<Foot> foots = [];

    [NotStored] public readonly FootPrintManager footprintMgr = new();

    Action<FootType, SceneObject, TimeType>? m_Callback;

    /// <param name="size">Zero keeps the component's own.</param>
    public void InitFootCollider(Vector3 offset, Vector3 size, Action<FootType, SceneObject, TimeType>? callback)
    {
        foreach (Foot foot in foots)
        {
            BoxCollider box = foot.gameObject.GetOrAdd<BoxCollider>();
            (box.IsTrigger, box.Center, box.Size) = (true, offset, size != Vector3.zero ? size : this.size);

            PhysicsEventLink link = foot.gameObject.GetOrAdd<PhysicsEventLink>();
            // Handlers add up, so ClearFoots has to come before a second setup, or each touch
            // would be reported twice.
            link.onTriggerEnter += other => Report(foot, other, TimeType.Enter);
            link.onTriggerExit += other => Report(foot, other, TimeType.Exit);
        }
        m_Callback = callback;
    }

    void Report(Foot foot, Collider other, TimeType time)
    {
        if (!other.IsTrigger) m_Callback?.Invoke(foot.type, foot.gameObject, time);    // another foot is no ground
    }

    /// <summary>
    /// Drops all handlers of each link, also those added elsewhere; the boxes stay as they are.
    /// </summary>
    public void ClearFoots()
    {
        foreach (Foot foot in foots)
        {
            PhysicsEventLink link = foot.gameObject.GetOrAdd<PhysicsEventLink>();
            link.onTriggerEnter = link.onTriggerExit = null;
        }
    }

    protected override void OnFrame() => footprintMgr.Update();

    protected override void OnDestroyed() => footprintMgr.Release();
}
