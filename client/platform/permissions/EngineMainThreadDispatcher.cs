/*
 * Hands permission answers from the plugin's thread over to the frame loop. RequestCallBack puts
 * each answer into the queue of its kind, which is a ConcurrentQueue because writer and reader may
 * be on different threads. OnFrame takes the answers out and calls the delegate that travels with
 * the permission name.
 */
using System.Collections.Concurrent;
using Client;
using Engine;

namespace VTPublic.Permission.Android;

public record GrantedCallbackEntity(AndroidPermission.Granted? callback, string permission);

public record DeniedCallbackEntity(AndroidPermission.Denied? callback, string permission);

public record DeniedAndNeverAskCallbackEntity(AndroidPermission.DeniedAndNotAsk? callback, string permission);

/// <summary>Brings the plugin's answers to the main thread, one of each kind in a frame.</summary>
public class EngineMainThreadDispatcher : Component
{
    readonly ConcurrentQueue<GrantedCallbackEntity> grantedQueue = [];
    readonly ConcurrentQueue<DeniedCallbackEntity> deniedQueue = [];
    readonly ConcurrentQueue<DeniedAndNeverAskCallbackEntity> deniedAndNotAskQuene = [];

    public static EngineMainThreadDispatcher Instance => Receiver<EngineMainThreadDispatcher>.On("PermissionAndroidEngineMainThreadDispatcher");

    public void Enque(GrantedCallbackEntity entity) => grantedQueue.Enqueue(entity);

    public void Enque(DeniedCallbackEntity entity) => deniedQueue.Enqueue(entity);

    public void Enque(DeniedAndNeverAskCallbackEntity entity) => deniedAndNotAskQuene.Enqueue(entity);

    protected override void OnFrame()
    {
        // Three grants that wait together take three frames. Order holds within a kind only: a
        // grant runs before a refusal that came earlier but waits in the same frame.
        if (grantedQueue.TryDequeue(out var granted)) granted.callback?.Invoke(granted.permission);
        if (deniedQueue.TryDequeue(out var denied)) denied.callback?.Invoke(denied.permission);
        if (deniedAndNotAskQuene.TryDequeue(out var never)) never.callback?.Invoke(never.permission);
    }
}
