/*
 * Runs a packaged athlete without a window and checks what the character components do to his
 * bones, his meshes and his picture. The constructor gives each test its own copy of the model.
 * Tests that compare pictures call FaceCamera first and count unlike pixels with Differing; the
 * others read bones, weights or events after a number of frames. Step moves the time, so the
 * numbers expected depend on the frame counts and frame lengths passed to it.
 */
using Engine;
using EngineTests;
using Q7B3.Extensions;
using Q7B3.Res;
using Utility;

namespace ClientTests;

public sealed class CharacterTests : RunningClient
{
    static T Load<T>(string path) where T : EngineObject => ResManager.Instance.Load<T>(path, true)!;

    readonly SceneObject _athlete;

    public CharacterTests() : base(options => (options.PackagedFolder, options.Video, options.Width, options.Height) = (PackagedContent.Folder, Video.Offscreen, 160, 240)) =>
        _athlete = EngineObject.Copy(Load<SceneObject>("Model/Guest"));

    Transform Bone(string name) => _athlete.Transform.FindBelow(name)!;

    /// <summary>
    /// At 20 degrees the head follows the target. At 126 the head stays and the chest turns by 13
    /// instead, and at 144 neither moves.
    /// </summary>
    [Theory]
    [InlineData(20, true, 0)]
    [InlineData(126, false, 13)]
    [InlineData(144, false, 0)]
    public void Head_or_back_turns_to_the_target(float degrees, bool headTurns, float chestDegrees)
    {
        // With the animator off, a difference to the stored rotations can come from CustomIK
        // alone.
        _athlete.GetComponent<Animator>()!.Enabled = false;
        (Quaternion head, Quaternion chest) = (Bone("head").LocalRotation, Bone("chest").Rotation);
        var ik = _athlete.AddComponent<CustomIK>();
        (ik.headNode, ik.spineNodes, ik.target) = (Bone("head"), [Bone("spine"), Bone("chest")], new SceneObject("Target").Transform);
        ik.target.Position = Quaternion.Euler(0, degrees, 0) * Vector3.forward * 50;
        Step(3);

        Assert.Equal(headTurns, Quaternion.Angle(head, Bone("head").LocalRotation) > 5);
        Assert.Equal(chestDegrees, Quaternion.Angle(chest, Bone("chest").Rotation), 1.5f);
        Assert.Contains(Logged, line => line.StartsWith("Log: XZ:0.", StringComparison.Ordinal));
    }

    void FaceCamera()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Transform.Position, camera.Transform.EulerAngles) = (new Vector3(0, 1, 2.4f), new Vector3(0, 180, 0));
        // Springs that are still swinging would make two pictures of the same pose differ.
        _athlete.GetComponent<SpringBoneJobSystem>()!.Enabled = false;
    }

    [Fact]
    public void Stretch_draws_the_athlete_out_and_lets_him_go()
    {
        FaceCamera();
        _athlete.GetComponent<Animator>()!.Enabled = false;
        var stretch = _athlete.AddComponent<MotionVertexController>();
        (stretch.top, stretch.maxLength, stretch.lengthCurve, stretch.customDir) = (Bone("head"), 0.4f, Curve.Linear(0, 1, 1, 2), new Vector4(1, 0, 0, 1));
        stretch.InitSelfAndChildrenMaterials();
        // The curve itself climbs to 2, but the highest sample equals maxLength.
        Assert.Equal(0.4f, stretch.lengthSamples.Max(), 0.0001f);
        Step();
        Picture still = App.TakePicture();

        stretch.SetMotionStart();
        // These frames end in the middle of the stretch. After 30 more it is over, and the picture
        // must match the first without a single differing pixel.
        Step(25);
        Assert.True(Differing(still, App.TakePicture()) > 500);
        Step(30);
        Assert.Equal(0, Differing(still, App.TakePicture()));
    }

    [Fact]
    public void Second_atlas_has_the_layout_of_the_first()
    {
        List<SkinnedMeshRenderer> parts = _athlete.FindAllBelow<SkinnedMeshRenderer>();
        var red = new Picture(1, 1);
        red.SetPixel(0, 0, Color.red);
        // The first part alone gets a second texture; in the atlas the others are expected to show
        // white in its place.
        foreach (Material? material in parts[0].Materials) material!.Values.Set("_Second", red);

        SkinnedMeshRenderer merged = SkinnedMeshCombiner.CombineObjects(_athlete, parts, true, 1024, ["_MainTex", "_Second"]);
        var second = (Picture)merged.SharedMaterials[0]!.Values.GetTexture("_Second")!;
        Vector2[] uv = merged.Mesh!.Uv;
        // A coordinate of exactly 1 would point one pixel past the edge, so the index is held at
        // the last one.
        Color[] seen = [.. uv.Select(at => second.GetPixel(Math.Min((int)(at.x * second.Width), second.Width - 1), Math.Min((int)(at.y * second.Height), second.Height - 1)))];
        // The vertices follow the order of the parts: the first hundred must land on red and the
        // last hundred may not. The same coordinates have to serve both atlases.
        Assert.Contains(Color.red, seen[..100]);
        Assert.Contains(Color.white, seen[^100..]);
        Assert.DoesNotContain(Color.red, seen[^100..]);
    }

    [Fact]
    public void Merged_athlete_looks_the_same_and_leaves_his_sources_alone()
    {
        FaceCamera();
        Picture Pose(string state)
        {
            _athlete.GetComponent<Animator>()!.Play(state);
            // A frame without time puts the new state's pose on the bones and leaves it at its
            // beginning, so pictures of one state are comparable.
            Step(1, 0);
            return App.TakePicture();
        }

        List<SkinnedMeshRenderer> parts = _athlete.FindAllBelow<SkinnedMeshRenderer>();
        Mesh source = parts[1].Mesh!;
        // A copy, so that it still shows the old coordinates if merging should write into the
        // source mesh.
        Vector2[] uv = [.. source.Uv];
        Picture[] before = [Pose("Idle"), Pose("Run")];
        _athlete.Layer = parts[0].Owner.Layer;
        for (int round = 0; round < 2; round++)
        {
            // The second round merges the result of the first, so an already merged athlete has to
            // survive it as well.
            parts = [SkinnedMeshCombiner.CombineObjects(_athlete, parts, true, 1024, ["_MainTex"])];
            Assert.InRange(Differing(before[0], Pose("Idle")) + Differing(before[1], Pose("Run")), 0, 60);
        }

        // Shows that the two poses differ by far more than the 60 pixels tolerated above.
        Assert.True(Differing(before[0], before[1]) > 500);
        Assert.Single(Assert.Single(_athlete.FindAllBelow<SkinnedMeshRenderer>()).Mesh!.Triangles);
        Assert.Equal(uv, source.Uv);
    }

    /// <summary>
    /// Counts pixels whose colours lie more than 0.15 apart, alpha included. The size is taken from
    /// the first picture, so both must be equally large.
    /// </summary>
    static int Differing(Picture a, Picture b) =>
        Enumerable.Range(0, a.Width * a.Height).Count(i => ((Vector4)a.GetPixel(i % a.Width, i / a.Width) - (Vector4)b.GetPixel(i % a.Width, i / a.Width)).magnitude > 0.15f);

    [Fact]
    public void Afterimages_hold_three_poses_and_go()
    {
        static List<MeshRenderer> Stills() => Scene.FindComponents<MeshRenderer>().FindAll(still => still.Transform.Root.Name == "phantom");
        _athlete.GetComponent<Animator>()!.Play("Run");
        var phantoms = _athlete.AddComponent<ModelPhantomGenerater>();
        Renderer[] body = [Bone("Body").Owner.GetComponent<Renderer>()!];
        _athlete.Transform.LocalScale = Vector3.one * 2;
        // With 0.3 and 0.1 three stills stand at a time. All are gone after 41 frames of 1/30
        // second, about 1.37 seconds, which is past 1 + 0.3.
        phantoms.Start(body, 1, "Model/Phantom", 0.3f, 0.1f);
        phantoms.Start(body, 0.1f, "Model/FootPrint", 5, 5);      // refused

        Step(20, 1 / 30f);
        // Different first vertices mean that each still has kept a pose of its own.
        Assert.Equal(3, Stills().Select(still => still.Mesh!.Vertices[0]).Distinct().Count());
        // The stills stand outside the athlete, so his scale of 2 has to be carried over to them.
        Assert.All(Stills(), still => Assert.Equal(2, still.Transform.WorldScale.x, 0.001f));
        Step(21, 1 / 30f);
        Assert.Empty(Stills());
    }

    [Fact]
    public void Mixer_fades_over_the_controller_and_calls_its_events()
    {
        var mixer = _athlete.AddComponent<HybridMixer>();
        Assert.Null(mixer.GetCurrentPlayingState());
        List<string> told = [];
        mixer.Animations = Load<SceneObject>("Model/MatchStage").Transform.Child<HybridMixer>("Own").Animations;
        MixerState run = mixer.TryPlay("Run")!, smash = mixer.TryPlay("Smash", 0.2f)!;
        smash.AddEvent(0.5f, () => told.Add("half"));
        smash.AddEndEvent(() => told.Add("end"));

        Step(3);
        Assert.Same(run, mixer.GetCurrentPlayingState());
        // A weight of 0.3 fits three frames of 0.02 seconds in a fade of 0.2. As long as the new
        // state weighs so little, the old one still counts as current.
        Assert.Equal(0.3f, smash.Weight, 0.001f);
        Step(100);
        Assert.Equal(["half", "end"], told);
        Assert.False(run.IsPlaying);
    }

    [Fact]
    public void Root_motion_moves_the_view_root_and_not_the_bone()
    {
        Animator animator = _athlete.GetComponent<Animator>()!;
        // Moves the root bone one unit forward in a second and then jumps back to begin again.
        var walk = new AnimationClip { Loop = true, Bones = { new BoneTrack("root", [0, 1], [], [Vector3.zero, Vector3.forward]) } };
        // The clip is replaced in a copy, which leaves the loaded controller as it was.
        animator.Controller = EngineObject.Copy(animator.Controller!);
        animator.Controller.Replace("Idle", walk);
        Transform view = new SceneObject("View").Transform;
        var mixer = _athlete.AddComponent<AnimationMixer>();
        _athlete.AddComponent<RootMotionHandler>().SetViewRoot(view);
        Step(5);
        // Without ApplyRootMotion the clip's movement does not reach the view root.
        Assert.Equal(Vector3.zero, view.Position);

        animator.ApplyRootMotion = true;
        Step(15, 0.1f);
        // One and a half seconds give 1.5 units: the jump at the end of the loop must not pull the
        // view back.
        Assert.Equal(1.5f, view.Position.z, 0.001f);
        Assert.Equal(Vector3.zero, Bone("root").Position);

        // A clip of the mixer goes its own way, in the place of the state's
        mixer.Play(new AnimationClip { Loop = true, Bones = { new BoneTrack("root", [0, 1], [], [Vector3.zero, Vector3.right * 2]) } });
        Step(15, 0.1f);
        // The mixer's clip goes 2 units a second to the right, so x gains 3. The z of 1.5 stays,
        // because the state's forward motion no longer counts.
        Assert.Equal(0, Vector3.Distance(new Vector3(3, 0, 1.5f), view.Position), 0.001f);
        Assert.Equal(Vector3.zero, Bone("root").Position);
    }

    [Fact]
    public void Prop_plays_its_clips_in_turn()
    {
        var prop = new SceneObject("Prop") { Active = false };
        prop.AddComponent<Animator>().Controller = Load<AnimatorController>("Model/Props/Prop");
        var clips = prop.AddComponent<SceneObjectAnimController>();
        clips.animConfigs = [new() { clip = Load<AnimationClip>("Model/Props/Sway"), loopTime = 2 }, new() { clip = Load<AnimationClip>("Model/Props/Flutter"), loopTime = 1 }];
        prop.Active = true;

        // Each frame of ten seconds counts as one loop: two frames for the first clip, one for the
        // second, then the round begins again.
        Assert.Equal([0, 0, 1, 0, 0, 1], Enumerable.Range(0, 6).Select(_ => { Step(1, 10); return clips.m_AnimIdx; }).ToList());
    }

    [Fact]
    public void Feet_report_the_ground_and_prints_are_used_again()
    {
        var floor = new SceneObject("Floor").AddComponent<BoxCollider>();
        (floor.Center, floor.Size) = (new Vector3(0, -0.485f, 0), new Vector3(9, 1, 9));
        var feet = _athlete.AddComponent<FootStep>();
        // The first foot names no type and is reported as Left.
        feet.foots = [new() { gameObject = Bone("toes_l").Owner }, new() { type = FootStep.FootType.Right, gameObject = Bone("toes_r").Owner }];
        // A set, because the feet touch the ground several times during the run.
        HashSet<string> told = [];
        feet.InitFootCollider(Vector3.zero, Vector3.one * 0.05f, (side, _, time) => told.Add($"{side} {time}"));
        _athlete.GetComponent<Animator>()!.Play("Run");

        // The prints are asked for at a height of 2, but the check below finds them at 0.01, just
        // above the ground.
        for (int i = 0; i < 3; i++) feet.footprintMgr.CreateFootPrint(1, Vector3.up * 2, Quaternion.identity, Load<Material>("Model/FootPrint"));
        HashSet<SceneObject> Prints() => [.. Scene.FindComponents<MeshRenderer>().Select(r => r.Owner).Where(o => o.Name == "FootPrint")];
        HashSet<SceneObject> first = Prints();
        Step(75);
        feet.footprintMgr.CreateFootPrint(0, Vector3.zero, Quaternion.identity, null);
        Step();
        Assert.DoesNotContain(Prints(), print => print.Active);
        // The earlier prints have run out by now, so this one must take up one of their objects
        // instead of making another.
        feet.footprintMgr.CreateFootPrint(1, Vector3.up * 2, Quaternion.identity, null);

        Assert.Equal(["Left Enter", "Left Exit", "Right Enter", "Right Exit"], told.Order());
        Assert.Equal(0.01f, Assert.Single(Prints().Intersect(first), print => print.Active).Transform.Position.y);
    }

    [Fact]
    public void Crowd_keeps_its_animation_for_an_unknown_name()
    {
        var waving = new Picture(1, 1);
        var crowd = new GPUSkinGroup { targetMat = EngineObject.Copy(Load<Material>("Model/Phantom")), animationUnits = [new() { name = "normal", animationTex = waving }] };

        // The unknown name answers 0 and leaves the texture of the normal animation in the
        // material.
        Assert.Equal((1, 0), (crowd.SetNormalAnimation(), crowd.SetAnimation("other")));
        Assert.Same(waving, crowd.targetMat.Values.GetTexture("_AnimaMap"));
    }
}
