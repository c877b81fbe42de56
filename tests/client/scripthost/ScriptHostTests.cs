/*
 * Runs code of the test module inside the client, mostly in two ways: natively through reflection,
 * and in the interpreter through Call. For most of Probes, both runs must leave the same notes,
 * which Seen hands over after some frames. Where the interpreter is meant to differ, methods of
 * ScriptOnly are called and checked against fixed results. The constructor loads the module for
 * each test, so the domain is there before any Call.
 */
using Engine;
using ScriptHost;

namespace ClientTests;

/// <summary>What the module's code meets in the client.</summary>
public sealed class ScriptHostTests : ScriptTest
{
    const string Probes = "TestModule.Probes", ScriptOnly = "TestModule.ScriptOnly";

    public ScriptHostTests() => ScriptHostManager.Init();

    [Theory]
    [InlineData("Vectors")]
    [InlineData("Turns")]
    [InlineData("Components")]
    [InlineData("ComponentOnSleepingObject")]
    [InlineData("SwitchedOffAtOnce")]
    [InlineData("Searches")]
    [InlineData("Copies")]
    [InlineData("TypeArguments")]
    [InlineData("Pointers")]
    [InlineData("Tasks")]
    [InlineData("HandWrittenTask")]
    [InlineData("Messages")]
    [InlineData("Timers")]
    [InlineData("Sorting")]
    [InlineData("Callbacks")]
    [InlineData("Json")]
    [InlineData("Documents")]
    [InlineData("Equality")]
    [InlineData("Awaiting")]
    [InlineData("Secrets")]
    [InlineData("OwnConnection")]
    public void Module_gets_what_it_gets_natively(string probe)
    {
        // Starts on a frame number divisible by four, since the Runner component destroys itself
        // on such frames and the two runs would otherwise differ. Nine frames are enough for the
        // longest sequence, the eight steps of Hand.
        string Run(Func<string, string, object?> call)
        {
            while (Clock.Frame % 4 != 0) Step();
            call(Probes, probe);
            Step(9);
            return (string)call(Probes, "Seen")!;
        }

        string native = Run(CallNatively);
        // Two empty results would be equal as well and prove nothing.
        Assert.NotEqual("", native);
        Assert.Equal(native, Run((type, method) => Call(type, method)));
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Component_is_found_by_its_very_class_only() => Assert.Equal(false, Call(ScriptOnly, "FindsBaseClass"));

    [Fact]
    public void Fault_in_a_frame_is_logged_and_the_next_frame_runs()
    {
        Call(ScriptOnly, "AddFailing");
        Step(3);
        // Three frames give three faults, so a component that throws is not switched off.
        Assert.Equal(3, Logged.Count(line => line.Contains("each frame")));
    }

    [Fact]
    public void Faults_in_hooks_and_after_waits_are_logged_as_natively()
    {
        // Clears the log first, so that each run returns only its own lines, with the notes in
        // front.
        string[] Run(Func<string, string, object?> call)
        {
            Logged.Clear();
            call(Probes, "Failures");
            Step(5);
            return [(string)call(Probes, "Seen")!, .. Logged];
        }

        string[] native = Run(CallNatively);
        // One from OnCreated, one from OnEnabled and one from OnStarted after its wait.
        Assert.Equal(3, native.Count(line => line.Contains("InvalidOperationException")));
        Assert.Equal(native, Run((type, method) => Call(type, method)));
    }

    [Theory]
    [InlineData("Endless")]
    [InlineData("EndlessText")]     // its library wraps errors
    public void Endless_recursion_is_an_error(string method)
    {
        // The innermost exception is compared, whatever has been wrapped around it on the way.
        Assert.IsType<InsufficientExecutionStackException>(Assert.ThrowsAny<Exception>(() => Call(ScriptOnly, method)).GetBaseException());
        // The domain must still be usable after the recursion was broken off.
        Assert.Equal(false, Call(ScriptOnly, "FindsBaseClass"));
    }

    [Fact]
    public void Errors_of_the_module_carry_its_own_stack()
    {
        string[] Log()
        {
            Logged.Clear();
            Call(ScriptOnly, "Log");
            return [.. Logged];
        }

        string[] lines = Log();
        Assert.Equal("Log: NULL", lines[0]);
        // A plain error brings the script's stack with method, file and line; the formatted one
        // below comes without it.
        Assert.Matches("^Error: plain\n(.|\n|\r)*ScriptOnly::Log.* in Probes.cs:[0-9]+", lines[1]);
        // The braces belong to an argument. They would cause trouble if the finished text were
        // formatted a second time.
        Assert.Equal("Error: 1 of 2 {braces}", lines[2]);

        DebugRedirect.forceAddStackInfo = true;
        try
        {
            Assert.All(Log(), line => Assert.Contains("ScriptOnly::Log", line));
            Assert.StartsWith("Error: 1 of 2 {braces}\n", Logged.Last());
        }
        finally
        {
            // The switch is static and would change the log of later tests if it stayed on.
            DebugRedirect.forceAddStackInfo = false;
        }
        Assert.Contains("ScriptOnly::Stack", (string)Call(ScriptOnly, "Stack")!);
        // Outside of script code there is no script stack, and the answer is null.
        Assert.Null(ScriptHostManager.GetStack());
    }
}
