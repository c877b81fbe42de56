/*
 * Plays events through the sound bank manager and judges them largely by the mixed output samples.
 * Listen sums up what is heard on either side while frames pass. Other checks compare object
 * identity, to see whether an emitter is reused and whether a bank is still the one loaded before.
 */
using Engine;
using EngineTests;
using Q7B3.Res;
using VTPublic.Audio;

namespace ClientTests;

public sealed class SoundBankTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    static SoundBankManager Sound => SoundBankManager.Instance;

    static (float Left, float Right) Listen(int frames = 10)
    {
        float[] sums = [0, 0];
        // Samples alternate between left and right, so an even index belongs to the left. Absolute
        // values keep the two halves of a wave from cancelling out.
        void Add(float[] block) { for (int i = 0; i < block.Length; i++) sums[i % 2] += Math.Abs(block[i]); }
        AudioOutput.Mixed += Add;
        Step(frames);
        AudioOutput.Mixed -= Add;
        return (sums[0], sums[1]);
    }

    [Fact]
    public void Click_needs_no_resource_manager()
    {
        Sound.PostUIEvent("Click");

        Assert.True(Listen().Left > 0);
        Assert.False(ResManager.HasInstance());
        Assert.Equal(["Log: InitSoundBankManager", "Log: Create soundBankInitGo done", "Log: Create Listener done", "Log: Create soundBankInitGo done"], Logged.TakeLast(4));
    }

    [Fact]
    public void Sounds_come_from_their_side_and_share_emitters()
    {
        static SceneObject At(float x) => Scene.FindComponents<SoundEmitter>().Single(emitter => emitter.Transform.Position.x == x).Owner;
        Sound.LoadBank("Match", false);
        Sound.Post3DEventInPos("Smash", Vector3.left * 5);
        Sound.Post3DEventInPos("Net", Vector3.left * 6);
        (float left, float right) = Listen();
        Assert.True(left > 4 * right);

        Sound.Stop();
        Sound.LoadBank("Match", false);
        Sound.Post3DEventInPos("Smash", Vector3.left);
        Sound.Post3DEventInPos("Net", Vector3.right);
        SceneObject endsFirst = At(1);
        // Action 1 ends "Net", which frees its emitter at x = 1; the next sound must take that
        // emitter and move it to x = 3.
        Sound.ExecuteActionOnEvent("Net", 1);
        Step(100);
        Sound.Post3DEventInPos("Smash", Vector3.right * 3);
        Assert.Same(endsFirst, At(3));

        Sound.ClearPool();
        Step(2);
        Sound.Post3DEventInPos("Smash", Vector3.right);
        Assert.True(Listen().Right > 0);
    }

    [Fact]
    public void Unloaded_bank_goes_with_the_next_clearing_of_the_caches()
    {
        // A bank that is loaded anew has another Id, so equal Ids mean that it was kept.
        static int Match() => ResManager.Instance.LoadAB("Sound/Android/Match", isStatic: true).ab!.Load<SoundBank>("Match")!.Id;
        Sound.LoadBank("Match");
        int loaded = Match();
        ResManager.Instance.UnloadUnusedAssets();
        Assert.Equal(loaded, Match());

        Sound.UnLoadBank("Match");
        ResManager.Instance.UnloadUnusedAssets();
        Assert.NotEqual(loaded, Match());
    }

    /// <summary>
    /// Action 2 pauses the loop, while 1 and 5 end it for good. Action 3 resumes, which only the
    /// paused loop answers.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(5, false)]
    public void Loop_falls_silent_and_only_a_paused_one_comes_back(int action, bool comesBack)
    {
        Sound.LoadBank("Park", true);
        Step();
        Sound.PostUIEvent("Morning");
        Sound.ExecuteActionOnEvent("Morning", action);
        Step(20);
        Assert.Equal(0, Listen().Left);

        Sound.ExecuteActionOnEvent("Morning", 3);
        Assert.Equal(comesBack, Listen().Left > 0);
    }
}
