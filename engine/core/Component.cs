using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour of a scene object. Templates hold real components, so constructors and field initialisers must not call the engine.
/// </summary>
public abstract class Component : EngineObject
{
    bool _enabled = true;

    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    public sealed override string Name
    {
        get => Owner.Name;
        set => Owner.Name = value;
    }

    /// <summary>Switched off, a component gets no frame hooks; focus, pause and quit still reach it.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;

            _enabled = value;
            ComponentLife.Switch(this);
        }
    }

    public bool ActiveAndEnabled => _enabled && Owner.ActiveInScene && !Has(Stage.Leaving);

    /// <summary>
    /// A component of code that was loaded later, for which this one takes the place in the scene. Searches find it, and
    /// copies have one like it.
    /// </summary>
    protected internal Component? Guest { get; protected set; }

    /// <summary>Adds itself to an object. For one that needs its <see cref="Guest"/> before the first hook runs.</summary>
    protected void Join(SceneObject owner) => owner.Take(this);

    /// <summary>Gives a copy a new <see cref="Guest"/> of the same class, before the stored fields are filled.</summary>
    protected internal virtual void MakeGuestLike(Component guest) { }

    /// <summary>How far <see cref="ComponentLife"/> has brought it.</summary>
    internal Stage Stage;

    internal bool Has(Stage stage) => (Stage & stage) != 0;

    /// <summary>Says that the component works on rectangles; its object becomes one.</summary>
    internal virtual bool IsOnCanvas => false;

    /// <summary>
    /// Runs before the first hook of a tree that comes alive, each time that it does. The engine's own components get
    /// ready here what hooks may ask them for.
    /// </summary>
    internal virtual void Prepare() { }

    /// <summary>Runs the first step at once, up to its first wait. The task ends with the object's activity.</summary>
    public SceneTask StartTask(IEnumerator steps) => TaskList.Start(this, steps);

    public void StopTask(SceneTask? task) => task?.Stop();

    public void StopTasks() => TaskList.StopAll(this);

    /// <summary>Once, when the component first lives in an active object; inside the call that brings this about.</summary>
    protected internal virtual void OnCreated() { }

    protected internal virtual void OnEnabled() { }

    /// <summary>Once, at the start of the next frame, before the first frame hook.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnFrame() { }

    /// <summary>After the tasks and all that moves by itself.</summary>
    protected internal virtual void OnAfterFrame() { }

    protected internal virtual void OnFixedStep() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>Only where <see cref="OnCreated"/> has run.</summary>
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnPause(bool paused) { }

    /// <summary>Before anything is destroyed; the last to join comes first.</summary>
    protected internal virtual void OnQuit() { }

    private protected override void CheckRemoval()
    {
        if (this is Transform) throw new InvalidOperationException($"{this} can only go together with its object");
    }

    private protected override void Remove()
    {
        ComponentLife.Leave(this);
        if (!IsAlive(this)) return;    // a hook was faster

        Owner.Drop(this);
        MarkGone();
    }

    private protected override EngineObject MakeCopy(Transform? parent)
    {
        var copier = new Copier();
        copier.CopyTree(Owner, parent);
        return copier.CopyOf(this);
    }
}
