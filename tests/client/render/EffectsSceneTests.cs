/*
 * Runs the "Effects" scene and compares pictures or counts allocations to prove that its switches
 * work, undo themselves and cost no garbage. The first test stops what moves by itself, since two
 * pictures can be compared only if nothing but the pressed switch differs between them. The second
 * sets the toggles directly and measures whole frames. Dispose resets the device level after
 * either.
 */
using Engine;
using Utility;

namespace ClientTests;

public sealed class EffectsSceneTests() : SceneTest("Effects")
{
    static Picture Still()
    {
        Step(1, 0);
        return App.TakePicture();
    }

    [Fact]
    public void Each_switch_changes_the_picture_and_changes_it_back()
    {
        // The type pattern binds before &&, so the Canvas condition holds for all three types:
        // what moves under a Canvas keeps running.
        foreach (Component moving in Scene.FindComponents<Component>().FindAll(each => each is Animator or AutoRatation or SpringBoneJobSystem && each.Owner.FindAbove<Canvas>() == null))
            moving.Enabled = false;
        Scene.Find("Flock")!.Active = false;
        Get<OutlineBreathController>("Prize").m_IsCycle = false;
        Get<OutlineBreathController>("Prize").Open();
        Picture Settled(Transform pressed)
        {
            Vector3 at = Get<Camera>("InterfaceCamera").WorldToScreen(pressed.Position);
            Press(at);
            Release();
            Step(2, 0.5f);
            return Still();
        }

        Step(2, 0.5f);
        Picture first = Still();
        Transform switches = Scene.Find("Switches")!.Transform;
        for (int i = 0; i < switches.Count; i++)
        {
            Assert.True(Changed(first, Settled(switches[i])) > 20, switches[i].Name + " changes nothing");
            // The second press must restore the picture exactly, because `first` is also the
            // yardstick for the next switch.
            Assert.True(Changed(first, Settled(switches[i])) == 0, switches[i].Name + " leaves something behind");
        }
        Assert.DoesNotContain(Logged, line => !line.StartsWith("Log", StringComparison.Ordinal));
    }

    /// <summary>Pixels left of the switches.</summary>
    static int Changed(Picture one, Picture other) => Enumerable.Range(0, 500 * one.Height).Count(i => one.GetPixel(i % 500, i / 500) != other.GetPixel(i % 500, i / 500));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Frame_with_every_effect_allocates_nothing(bool lobby)
    {
        foreach (string name in new[] { "Grading", "DepthOfField", "RadialBlur", "Tint" }) Get<Toggle>("Switches/" + name).On = true;
        Get<Toggle>("Switches/Lobby").On = lobby;
        if (lobby) Scene.Find("Camera")!.AddComponent<DepthOfFieldHook>();
        // Warm-up frames, so that what is allocated once at first use falls before the count.
        Step(20);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    public override void Dispose()
    {
        DeviceLevelTool.SetDeviceLevel(DeviceLevel.None);
        base.Dispose();
    }
}
