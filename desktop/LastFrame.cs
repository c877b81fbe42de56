using Engine;

namespace Desktop;

/// <summary>Ends the program after some frames, if a number is set, and stores its last picture.</summary>
sealed class LastFrame : Component
{
    [NotStored] public int Frames;
    [NotStored] public string Screenshot = "";

    protected override void OnFrame()
    {
        if (Frames > 0 && Clock.Frame >= Frames) App.Quit();
    }

    protected override void OnQuit()
    {
        try
        {
            if (Screenshot != "") File.WriteAllBytes(Screenshot, App.TakePicture().EncodePng());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Launch.Fail($"The screenshot can't be stored: {error.Message}");
        }
    }
}
