using System.Diagnostics;

namespace Assets.VTPublic;

/// <summary>Runs other programs, for developers on a desktop. What they write and nobody asks for is read and dropped, or they would wait for ever.</summary>
public static class Cmd
{
    /// <summary>What the command line writes to its standard output, in the shell of the system that really runs the game.</summary>
    public static string RunCmd(string cmd)
    {
        using Process shell = Start(OperatingSystem.IsWindows() ? new("cmd.exe", "/C" + cmd) : new("/bin/sh", ["-c", cmd]));
        shell.StandardInput.Close();
        _ = Drop(shell.StandardError);
        using StreamReader output = shell.StandardOutput;
        return output.ReadToEnd();
    }

    public static void RunProgram(string programName) => RunProgram(programName, "");

    /// <summary>Does not wait for it.</summary>
    /// <param name="cmd">A line for its standard input.</param>
    public static void RunProgram(string programName, string cmd) => _ = Attend(Start(new(programName)), cmd);

    static async Task Attend(Process program, string line)
    {
        using (program)
        {
            var dropped = Task.WhenAll(Drop(program.StandardOutput), Drop(program.StandardError));
            try
            {
                await using StreamWriter input = program.StandardInput;
                if (line != "") await input.WriteLineAsync(line).ConfigureAwait(false);
            }
            catch (IOException)
            {
                // it has ended without reading
            }
            await dropped.ConfigureAwait(false);
        }
    }

    static Process Start(ProcessStartInfo start)
    {
        start.CreateNoWindow = start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = true;
        return Process.Start(start)!;
    }

    static async Task Drop(StreamReader stream)
    {
        using (stream) await stream.BaseStream.CopyToAsync(Stream.Null).ConfigureAwait(false);
    }
}
