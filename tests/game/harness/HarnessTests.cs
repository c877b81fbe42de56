/*
 * Checks the harness on itself: a nested run logs an expected error, an unexpected one and a
 * secret in a warning, and disposing it must report only the last two.
 */
using Xunit.Sdk;

namespace GameTests;

/// <summary>What fails a run without the run asking for it.</summary>
public sealed class HarnessTests
{
    sealed class Run : GameTest
    {
        internal Player Begin() => Start();
    }

    [Fact]
    public void Error_line_and_logged_secret_fail_a_run_which_leaves_its_picture()
    {
        var run = new Run();
        run.Secret("feather42");
        run.Begin().Expect("net is slack").Do(() =>
        {
            EngineLog.LogError("The net is slack");
            EngineLog.LogError("The net is torn");
            EngineLog.LogWarning("password=feather42");
        });

        string faults = Assert.ThrowsAny<XunitException>(run.Dispose).Message;
        Assert.Contains("net is torn", faults);
        Assert.Contains("password=feather42", faults);
        Assert.DoesNotContain("net is slack", faults);
        Assert.True(File.Exists(Path.Combine(run.Folder, "player1", "last.png")));
        // Dispose throws before it reaches its own clean-up, so the folder is still there to be
        // removed.
        Directory.Delete(run.Folder, recursive: true);
    }
}
