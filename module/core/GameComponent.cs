using Engine;

namespace Q7B3;

/// <summary>Base of the module's components: the client asks each of them for all ten hooks.</summary>
public abstract class GameComponent : Component
{
    protected override void OnCreated() { }
    protected override void OnEnabled() { }
    protected override void OnStarted() { }
    protected override void OnFrame() { }
    protected override void OnFixedStep() { }
    protected override void OnAfterFrame() { }
    protected override void OnDisabled() { }
    protected override void OnFocus(bool focused) { }
    protected override void OnPause(bool paused) { }
    protected override void OnQuit() { }

    /// <summary>The one that the client never asks for. <see cref="OnDisabled"/> runs before a component goes.</summary>
    protected sealed override void OnDestroyed() { }
}
