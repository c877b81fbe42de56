using System.Runtime.InteropServices;
using Desktop;
using Engine;

if (Launch.Start(args) is { } exitCode) return exitCode;

using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
App.Run();
return Environment.ExitCode;

// As if the window were closed, so that settings are stored.
static void Quit(PosixSignalContext signal)
{
    signal.Cancel = true;
    App.Quit();
}
