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
        if (Screenshot != "") File.WriteAllBytes(Screenshot, App.TakePicture().EncodePng());
    }
}
