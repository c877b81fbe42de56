/*
 * Plays timelines written as text in a content folder and checks what they do to the scene. Folder
 * stores the text as Cut.timeline, Director puts the loaded timeline on a new scene object, and
 * time then passes only through Step. The last test opens no bundle but packs the folder and reads
 * the faults.
 */
using Engine;
using EngineTests;

namespace ClientTests;

public sealed class TimelineTests : Studio
{
    static ContentFolder Folder(string timeline) => new ContentFolder().With("packages/cut/Cut.timeline", timeline);

    /// <summary>
    /// The name is used twice, for the scene object and for the timeline in the bundle, so a
    /// ControlTrack with target=Inner can mean the object made here.
    /// </summary>
    static TimelineDirector Director(Bundle bundle, string name, Transform? parent = null)
    {
        var director = new SceneObject(name, parent).AddComponent<TimelineDirector>();
        director.Timeline = bundle.Load<Timeline>(name);
        return director;
    }

    /// <summary>
    /// The clips stand out of order in the text, the later one first. The clip at 2 has no
    /// renderSetup, and passing it turns both blurs off.
    /// </summary>
    [Fact]
    public void Clip_turns_the_blurs_on_and_they_stay_until_another_says_otherwise()
    {
        using ContentFolder folder = Folder("""
            B3BattleRenderTrack  target=Camera
              B3BattleRenderControlAsset  start=2  duration=0.01
              B3BattleRenderControlAsset  start=0.5  duration=0.5
                renderSetup  enableRadialBlur=true  screenSampleDist=0.7  enableDOF=true  guassianEnd=12
            """);
        TimelineDirector director = Director(folder.Open("cut"), "Cut");
        Eye.Transform.SetParent(director.Transform);
        var setup = Eye.Owner.AddComponent<B3BattleRendererSetup>();
        // Counts passes, not commands, so the answer lies between 0 and 2. Trace renders a frame,
        // so asking also moves the timeline on.
        static int Blurs() => Trace().Select(line => line.Split(':')[0]).Distinct().Count(pass => pass is "Render Radial Blur" or "Custom DepthOfField Pass");
        int stops = 0;
        director.Stopped += _ => stops++;

        director.Play();
        // 0.47 stops just short of the clip at 0.5. The first Blurs call still falls before it,
        // the second after it.
        Step(1, 0.47f);
        Assert.Equal([0, 2], [Blurs(), Blurs()]);
        Assert.Equal((0.7f, 12), (setup.m_screenSampleDist, setup.m_depthOfField.gaussianEnd));
        // Now about 1.5, past the clip's end at 1, and the blurs are still drawn.
        Step(1, 1);
        Assert.Equal(2, Blurs());
        Step(1, 1);     // right over the short clip
        Assert.Equal((0, 1, false), (Blurs(), stops, director.Playing));
    }

    /// <summary>
    /// The timeline lasts 4 seconds. At 0.5 nothing is on, at 1.5 the sign is, and at 2.5 the inner
    /// timeline has run 0.5 seconds at 4 units a second, so x is 2. Three seconds more make 5.5,
    /// which loops to 1.5: the sign is on again and x rests at 8, where the slide ended.
    /// </summary>
    [Fact]
    public void Tracks_switch_and_move_objects_and_play_inner_timelines()
    {
        using ContentFolder folder = Folder("""
            ActivationTrack  target=Sign
              B3UIActiveControl  start=1  duration=1
            ControlTrack  target=Inner
              ControlClip  start=2  duration=2
            """).With("packages/cut/Inner.timeline", "TimelineTrack\n  MotionClip  duration=2  clip=Slide").With("packages/cut/Slide.clip", "position.x=\"0:0:4:4 2:8:4:4\"");
        Bundle bundle = folder.Open("cut");
        TimelineDirector director = Director(bundle, "Cut"), inner = Director(bundle, "Inner", director.Transform);
        var sign = new SceneObject("Sign", director.Transform);
        (bool, bool, float) After(float seconds)
        {
            Step(1, seconds);
            return (sign.Active, inner.Owner.Active, inner.Transform.Position.x);
        }

        director.Loop = true;
        director.Play();
        Assert.Equal([(false, false, 0), (true, false, 0), (false, true, 2), (true, false, 8)], [After(0.5f), After(1), After(1), After(3)]);
    }

    /// <summary>
    /// Lines count from 1, and the unknown track on the first does not keep the fault on the third
    /// from being told.
    /// </summary>
    [Fact]
    public void Packer_tells_the_faults_of_a_timeline()
    {
        using ContentFolder folder = Folder("Track\nActivationTrack\n  ActivationClip  start=1");
        Assert.Equal(["packages/cut/Cut.timeline(1): there is no TimelineTrack Track", "packages/cut/Cut.timeline(3): a clip needs a duration"], folder.Pack(out _));
    }
}
