using System.Diagnostics;
using System.Globalization;
using GameTool;
using ResourceTool;

namespace Starter;

/// <summary>One line of the table at the end.</summary>
sealed record Finding(string? Name, string Figures, string[] Faults)
{
    /// <summary>An asset may stand in several groups, each with limits of its own.</summary>
    internal static string In(string? group, string? asset) => string.IsNullOrEmpty(group) ? asset ?? "" : $"{asset} ({group})";

    internal static Finding Missing(string name) => new(name, "", ["The content does not have it"]);

    internal static string[] Of(IEnumerable<Reason> reasons) => [.. reasons.Select(reason => $"{reason.ErrorTitle}  {reason.ErrorContent}")];
}

/// <summary>Runs a checker. Each tool scene gets a process of its own, since a checker's state is static.</summary>
abstract class CheckerJob : Job
{
    const string Progress = "> ";

    protected override bool Draws => Given.IsInScene;

    string LogFile => Path.Combine(Given.Out, "log.txt");

    protected sealed override int Work()
    {
        if (Given.IsInScene) return PlayScene();

        EngineLog.Filter = LogKind.Error;
        if (Given.Limits.Keys.FirstOrDefault(figure => !Figures.Contains(figure)) is { } unknown) throw new CheckException($"This checker takes no --limit for {unknown}");

        foreach (string former in (string[])[LogFile, .. Reports]) FileUtils.DeleteFile(former);
        Finding[] findings = [.. Check()];
        int width = findings.Select(finding => finding.Name?.Length ?? 0).Append(0).Max(), failed = findings.Count(finding => finding.Faults.Length > 0);
        foreach ((string? name, string figures, string[] faults) in findings)
            Console.WriteLine($"{(faults.Length == 0 ? "ok    " : "FAILED")}  {name?.PadRight(width)}  {figures}{string.Concat(faults.Select(fault => "\n          " + fault))}");
        Console.WriteLine($"{findings.Length - failed} within their limits, {failed} not. Reports:\n  {string.Join("\n  ", Reports.Select(Path.GetFullPath))}");
        return failed == 0 ? 0 : 1;
    }

    /// <summary>In the starter's process: readies the files, calls <see cref="RunScene"/>, reads the report.</summary>
    protected abstract IEnumerable<Finding> Check();

    protected abstract string[] Reports { get; }

    /// <summary>What --limit may name.</summary>
    protected virtual IReadOnlyList<string> Figures => [];

    protected string[] Exceeded(Func<string, double> largest) =>
        [.. Given.Limits.Where(limit => largest(limit.Key) > limit.Value).Select(limit => string.Create(CultureInfo.InvariantCulture, $"{limit.Key}: {largest(limit.Key):0.#} is above {limit.Value}"))];

    /// <summary>Writes the running status, starts the process, and asks the status file for the result once that has ended.</summary>
    protected void RunScene<TContent, TStatus>(TContent running, TStatus end) where TContent : StatusContent<TStatus>, new() where TStatus : struct, Enum
    {
        StatusStore<TContent, TStatus>.SaveStatus(running);
        using Process scene = Process.Start(new ProcessStartInfo("dotnet", [typeof(Job).Assembly.Location, .. Given.All, Options.InScene]) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        using (StreamWriter log = File.AppendText(LogFile))
        {
            while (scene.StandardOutput.ReadLine() is { } line)
            {
                log.WriteLine(line);
                if (line.StartsWith(Progress, StringComparison.Ordinal) || line.StartsWith("Error", StringComparison.Ordinal)) Console.WriteLine(line);
            }
        }
        scene.WaitForExit();
        if (scene.ExitCode != 0 || !StatusStore<TContent, TStatus>.LoadStatus().Status.Equals(end)) throw new CheckException($"The checker has ended without a result, see {LogFile}");
    }

    /// <summary>In the scene's process.</summary>
    /// <returns>Tells what the checker is at.</returns>
    protected abstract Func<string?> BuildScene();

    /// <summary>Else it would go on alone, and write its report over a later one.</summary>
    static void EndWithStarter()
    {
        Console.OpenStandardInput().ReadByte();     // nothing is sent, so it returns when the starter has ended
        Process.GetCurrentProcess().Kill();
    }

    int PlayScene()
    {
        Task.Run(EndWithStarter);

        // A state that throws would do so in every frame, for ever. The particle checker reports however its scene ends, so the exit code tells.
        int exitCode = 0;
        EngineLog.Received += (_, _, kind) =>
        {
            if (kind != LogKind.Exception) return;

            exitCode = 2;
            App.Quit();
        };
        Func<string?> progress = BuildScene();
        for (string? told = null; App.Running; Step())
            if (progress() is { } now && now != told) Console.WriteLine(Progress + (told = now));
        return exitCode;
    }
}
