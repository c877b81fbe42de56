using Engine;

namespace VTPublic;

/// <summary>Objects to use again. Main thread only.</summary>
public class ObjectPool<T> where T : class
{
    public delegate T DelegateOnCreateElement();

    readonly Stack<T> m_Stack = new();
    readonly Action<T>? OnGetHandle;
    readonly Action<T>? OnReleaseHandle;
    public DelegateOnCreateElement? OnCreateElementHandle;

    public int countAll { get; private set; }
    public int countActive => countAll - countInactive;
    public int countInactive => m_Stack.Count;

    public ObjectPool(Action<T>? actionOnGet, Action<T>? actionOnRelease)
    {
        OnGetHandle = actionOnGet;
        OnReleaseHandle = actionOnRelease;
    }

    public T Get()
    {
        if (!m_Stack.TryPop(out T? element))
        {
            element = OnCreateElementHandle == null ? Activator.CreateInstance<T>() : OnCreateElementHandle();
            countAll++;
        }
        OnGetHandle?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        if (m_Stack.TryPeek(out T? top) && ReferenceEquals(top, element))
        {
            EngineLog.LogError("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        OnReleaseHandle?.Invoke(element);
        m_Stack.Push(element);
    }

    /// <summary>Takes out up to <paramref name="num"/> idle elements for good. They go on counting as active.</summary>
    public void Clean(int num, Action<T>? onCleanHandle)
    {
        while (num-- > 0 && m_Stack.TryPop(out T? element)) onCleanHandle?.Invoke(element);
    }
}
