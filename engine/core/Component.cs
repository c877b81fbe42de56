using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour of a scene object. Templates hold real components, so constructors and field initialisers must not call the engine.
/// </summary>
public abstract class Component : EngineObject
{
    bool _enabled = true;
    Component? _host;

    protected Component() { }

    /// <summary>For a component that takes the place of another in the scene, see <see cref="Guest"/>.</summary>
    protected Component(Component guest)
    {
        Guest = guest;
        guest._host = this;
    }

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

    public bool ActiveAndEnabled => _host == null ? _enabled && Owner.ActiveInScene && !Has(Stage.Leaving) : _host.ActiveAndEnabled;

    /// <summary>
    /// A component of code that was loaded later, for which this one takes the place in the scene. Searches find it; who has
    /// it from them may ask where it is and whether it is on, and destroy it.
    /// </summary>
    internal Component? Guest { get; }

    /// <summary>The component or its guest, whichever is a <typeparamref name="T"/>.</summary>
    public T? As<T>() where T : class => this as T ?? Guest as T;

    /// <summary>What stands in the scene: for a guest the one that takes its place.</summary>
    internal Component Standing => _host != null ? _host : this;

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
        if (_host != null)
        {
            DestroyNow(_host);
            return;
        }

        ComponentLife.Leave(this);
        if (!IsAlive(this)) return;    // a hook was faster

        Owner.Drop(this);
        MarkGone();
    }

    internal override void Release()
    {
        if (Guest != null) Guest.MarkGone();
    }

    private protected override EngineObject MakeCopy(Transform? parent)
    {
        var copier = new Copier();
        copier.CopyTree(Owner, parent);
        return copier.CopyOf(this);
    }
}
