/*
 * Checks the two kinds of singleton and the object pools. Singleton instances are held per type
 * and outlive a test method, so each singleton test uses a nested type of its own and destroys the
 * instance at the end. The component test also needs the running client, whose Step carries out
 * the removal of a surplus component.
 */
using System.Text;
using Engine;
using VTPublic;

namespace ClientTests;

public class BaseTests : RunningClient
{
    class Plain : Singleton<Plain>
    {
        public int Inits;
        public Plain? Seen;
        public bool Ended;

        public override void Init()
        {
            Inits++;
            // Reading Instance inside Init shows that the instance is already registered by then,
            // since Seen must equal the object returned.
            Seen = Instance;
        }

        public override void UnInit() => Ended = true;
    }

    [Fact]
    public void Singleton_is_made_on_first_use_and_again_after_its_end()
    {
        Assert.False(Plain.HasInstance());
        var first = Plain.GetInstance();
        Assert.Equal((1, first, first), (first.Inits, first.Seen, Plain.Instance));

        Plain.DestroyInstance();
        Assert.True(first.Ended);
        Assert.False(Plain.HasInstance());
        Assert.NotSame(first, Plain.Instance);
        // The line before made a second instance by asking for it, so that one has to be ended
        // too.
        Plain.DestroyInstance();
    }

    class OnObject : MonoSingleton<OnObject>
    {
        public int Inits;
        public override void Init() => Inits++;
    }

    [Fact]
    public void Component_singleton_lives_on_an_object_of_its_own()
    {
        OnObject first = OnObject.Instance;
        Assert.Equal(("OnObject", true, 1), (first.Owner.Name, first.Owner.KeepOverLoads, first.Inits));
        Assert.Same(first, OnObject.GetInstance());

        OnObject second = new SceneObject("placed in a scene").AddComponent<OnObject>();
        Step();
        // A destroyed component compares equal to null though the C# object remains, so its Inits
        // can still be read.
        Assert.True(second == null);
        Assert.Equal(1, second!.Inits);
        Assert.Same(first, OnObject.Instance);

        // Takes effect at once, without a Step, and the next use of Instance builds a new
        // component.
        EngineObject.DestroyNow(first.Owner);
        Assert.False(OnObject.HasInstance());
        Assert.Equal(1, OnObject.Instance.Inits);
        OnObject.DestroyInstance();
        Assert.False(OnObject.HasInstance());
    }

    [Fact]
    public void Pool_hands_out_what_came_back_but_never_twice()
    {
        var pool = new ObjectPool<object>(null, null);
        object first = pool.Get(), second = pool.Get();
        pool.Release(first);
        // The second release is logged and otherwise ignored. If it were accepted, the two Gets
        // below would both return first.
        pool.Release(first);
        Assert.Equal("Error: Internal error. Trying to destroy object that is already released to pool.", Assert.Single(Logged));
        Assert.Same(first, pool.Get());
        Assert.NotSame(first, pool.Get());
        Assert.Equal((3, 3, 0), (pool.countAll, pool.countActive, pool.countInactive));

        pool.Release(first);
        pool.Release(second);
        var cleaned = new List<object>();
        // Zero removes nothing. One removes second, the last released, and ten stops when the pool
        // is empty.
        pool.Clean(0, cleaned.Add);
        pool.Clean(1, cleaned.Add);
        Assert.Equal([second], cleaned);
        pool.Clean(10, cleaned.Add);
        Assert.Equal([second, first], cleaned);
        Assert.Equal((3, 3), (pool.countAll, pool.countActive));    // what was cleaned still counts
    }

    [Fact]
    public void Shared_pools_empty_what_comes_back()
    {
        List<int> list = ListPool<int>.Get();
        list.Add(1);
        // The list goes back still holding 1, so emptying it is the pool's work and not the
        // caller's.
        ListPool<int>.Release(list);
        Assert.Empty(ListPool<int>.Get());

        StringBuilder text = GlobalPool.StringBuilderPool.Get().Append("text");
        GlobalPool.StringBuilderPool.Release(text);
        Assert.Equal(0, GlobalPool.StringBuilderPool.Get().Length);
    }
}
