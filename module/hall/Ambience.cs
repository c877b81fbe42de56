using VTPublic.Audio;

namespace Q7B3;

/// <summary>The morning in the park, for as long as a role is in the game.</summary>
class Ambience : Feature
{
    public override void OnEntered()
    {
        SoundBankManager.Instance.LoadBank("Park", false);
        SoundBankManager.Instance.PostUIEvent("Morning");
    }

    public override void OnLeft() => SoundBankManager.Instance.UnloadAllBank();
}
