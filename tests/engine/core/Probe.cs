/*
 * Records engine hooks in the order in which they arrive, for tests that compare that order. Each
 * hook goes through Note, which adds a line to Calls and then runs the action stored in Acts under
 * the same text. Both are static and outlive a test, so a test that reads them has to clear them
 * first.
 */
using Engine;

namespace EngineTests;

/// <summary>Writes down each hook as "name.hook", then does what the test asks for at that point.</summary>
public sealed class Probe : Component
{
    internal static readonly List<string> Calls = [];
    internal static readonly Dictionary<string, Action<Probe>> Acts = [];

    void Note(string hook)
    {
        Calls.Add($"{Name}.{hook}");
        // Remove takes the action out before it runs, so it runs once even if it sets off the same
        // hook again.
        if (Acts.Remove($"{Name}.{hook}", out Action<Probe>? act)) act(this);
    }

    protected internal override void OnCreated() => Note("created");
    protected internal override void OnEnabled() => Note("enabled");
    protected internal override void OnStarted() => Note("started");
    protected internal override void OnFixedStep() => Note("fixed");
    protected internal override void OnFrame() => Note("frame");
    protected internal override void OnAfterFrame() => Note("after");
    protected internal override void OnDisabled() => Note("disabled");
    protected internal override void OnDestroyed() => Note("destroyed");
    protected internal override void OnFocus(bool focused) => Note($"focus {focused}");
    protected internal override void OnPause(bool paused) => Note($"pause {paused}");
    protected internal override void OnQuit() => Note("quit");
}
