using Engine;

namespace EngineTests;

public sealed class HookOrderTests : RunningEngine
{
    public HookOrderTests()
    {
        Probe.Calls.Clear();
        Probe.Acts.Clear();
    }

    /// <summary>An inactive tree A with the children B and C, each with a probe.</summary>
    static SceneObject Tree()
    {
        var top = new SceneObject("A") { Active = false };
        top.AddComponent<Probe>();
        new SceneObject("B", top.Transform).AddComponent<Probe>();
        new SceneObject("C", top.Transform).AddComponent<Probe>();
        return top;
    }

    static SceneObject Named(string name) => Scene.Find(name)!;

    static string Taken()
    {
        string calls = string.Join(" ", Probe.Calls);
        Probe.Calls.Clear();
        return calls;
    }

    public static TheoryData<string, Action<Probe>, string> Nested => new()
    {
        { "", _ => { }, "A.created B.created C.created A.enabled B.enabled C.enabled" },
        { "A.created", a => new SceneObject("N", a.Transform).AddComponent<Probe>(),
            "A.created N.created N.enabled B.created C.created A.enabled B.enabled C.enabled" },
        { "A.created", a => a.Transform[1].Owner.Active = false,
            "A.created B.created A.enabled B.enabled" },
        { "B.created", b => b.Enabled = false,
            "A.created B.created C.created A.enabled C.enabled" },
        { "B.created", b => EngineObject.DestroyNow(b.Owner),
            "A.created B.created B.destroyed C.created A.enabled C.enabled" },
        { "B.enabled", b => EngineObject.DestroyNow(b.Owner),
            "A.created B.created C.created A.enabled B.enabled B.disabled B.destroyed C.enabled" },
        { "B.enabled", b => EngineObject.DestroyNow(b.Transform.Root.Owner),
            "A.created B.created C.created A.enabled B.enabled A.disabled B.disabled A.destroyed B.destroyed C.destroyed" },
        { "B.created", b => b.Transform.Root[1].Index = 0,
            "A.created B.created C.created A.enabled C.enabled B.enabled" },
        { "A.created", _ => throw new InvalidOperationException("on purpose"),
            "A.created B.created C.created A.enabled B.enabled C.enabled" },
    };

    [Theory]
    [MemberData(nameof(Nested), DisableDiscoveryEnumeration = true)]
    public void Tree_comes_alive_in_order_whatever_its_hooks_do(string when, Action<Probe> act, string expected)
    {
        Probe.Acts[when] = act;
        Tree().Active = true;
        Assert.Equal(expected, Taken());
    }
}
