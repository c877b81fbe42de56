using System.Collections;

namespace Engine;

public abstract class Component : EngineObject
{
    public SceneObject Owner { get; } = default!;
    public Transform Transform { get; } = default!;
    public bool Enabled { get; set; } = default!;
    public bool ActiveAndEnabled { get; } = default!;
    public SceneTask StartTask(IEnumerator steps) => throw new NotImplementedException();
    public void StopTask(SceneTask? task) => throw new NotImplementedException();
    public void StopTasks() => throw new NotImplementedException();
    protected internal virtual void OnCreated() => throw new NotImplementedException();
    protected internal virtual void OnEnabled() => throw new NotImplementedException();
    protected internal virtual void OnStarted() => throw new NotImplementedException();
    protected internal virtual void OnFrame() => throw new NotImplementedException();
    protected internal virtual void OnAfterFrame() => throw new NotImplementedException();
    protected internal virtual void OnFixedStep() => throw new NotImplementedException();
    protected internal virtual void OnDisabled() => throw new NotImplementedException();
    protected internal virtual void OnDestroyed() => throw new NotImplementedException();
    protected internal virtual void OnFocus(bool focused) => throw new NotImplementedException();
    protected internal virtual void OnPause(bool paused) => throw new NotImplementedException();
    protected internal virtual void OnQuit() => throw new NotImplementedException();
}

public class StoredAttribute : Attribute { }

public class NotStoredAttribute : Attribute { }
