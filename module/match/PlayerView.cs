/*
 * Animates one athlete from the stances that the playback gives. Show is called each frame: it
 * sets his place, calls Begin when the pose changes, and then either lets Move choose a gait or
 * lets Swing drive the stroke's clip, before turning him gradually. Clip events set up in the
 * constructor lead to OnContact, which plays the sound and tells Struck. For a cut scene, StandAt
 * and RunIn take over, and Show must no longer be called. Release has to end the mesh, texture and
 * material that Dress made.
 */
using System.Collections;
using Engine;
using Q7B3.Extensions;
using Utility;
using VTPublic.Audio;

namespace Q7B3;

/// <summary>One of the athletes on the court.</summary>
public class PlayerView
{
    /// <summary>
    /// Seconds, and degrees per second.
    /// </summary>
    const float Fade = 0.12f, TurnSpeed = 720;

    readonly Transform _athlete;
    readonly HybridMixer _mixer;
    /// <summary>
    /// The way he faces the net, in degrees, as the stage has placed him; turns are added to it.
    /// </summary>
    readonly float _facing;

    /// <summary>His racket meets the shuttle.</summary>
    public Action? Struck;

    public Pose Pose { get; private set; }

    /// <summary>As cut scenes count: 0 a woman, 1 a man.</summary>
    public int Sex { get; init; }

    public ModelLink Model { get; }
    public Transform Hand { get; }

    public PlayerView(Transform athlete, Transform shuttle)
    {
        (_athlete, _facing) = (athlete, athlete.LocalEulerAngles.y);
        _mixer = athlete.Owner.GetComponent<HybridMixer>()!;
        _mixer.ClearController();
        // Events are set at a fraction of the clip: a contact at 0.3 s in a clip of 1.2 s comes at
        // 0.25. Clips without a contact get none, and Cheer goes over into Idle.
        foreach (AnimationClip? clip in _mixer.Animations)
            if (clip!.Contact.HasValue) _mixer.StateOf(clip).AddEvent(clip.Contact.Value.Time / clip.Length, OnContact);
            else if (clip.Name == "Cheer") _mixer.StateOf(clip).AddEndEvent(() => Play("Idle"));

        Model = athlete.Owner.GetComponent<ModelLink>()!;
        Hand = Model.GetBodyHookObject("hand_l")!.Transform;
        _eyes = athlete.Owner.GetComponent<CustomIK>()!;
        _eyes.target = shuttle;
        Dress();
        _feet = athlete.Owner.GetComponent<FootStep>()!;
        _feet.InitFootCollider(Vector3.zero, Vector3.zero, OnFoot);
        _print = Res.ResManager.Instance.Load<Material>("Model/FootPrint", true)!;
    }

    readonly CustomIK _eyes;

    public void Show(Stance last, Stance next, Playback court)
    {
        _athlete.LocalPosition = Vector3.Lerp(last.Place, next.Place, court.Part);
        // Only a change of pose begins something; the same pose in the following moments carries
        // on.
        if (next.Pose != Pose) Begin(next, court.Now);

        float turn = 0;
        // Metres per second as seen, with the playback's pace included: 0.1 m between moments 0.05
        // s apart, at pace 1.25, is 2.5 m/s. Moments at the same time would divide by zero, hence
        // the test. The next case takes all poses before Cheer as strokes, so the order of the
        // enum matters.
        if (Pose == Pose.Ready) turn = Move(court.Seconds > 0 ? (next.Place - last.Place) * (court.Pace / court.Seconds) : Vector3.zero);
        else if (Pose < Pose.Cheer) Swing(next.Contact, court.Now);
        else if (_facing == 0) turn = 180;      // to the camera

        // At 720 degrees a second, a frame of 0.02 s turns him by 14.4 degrees at most.
        float most = TurnSpeed * Clock.Delta;
        _turn += Math.Clamp(turn - _turn, -most, most);
        _athlete.LocalRotation = Quaternion.Euler(0, _facing + _turn, 0);
    }

    // Running

    string _clip = "";
    float _turn;

    MixerState Play(string clip)
    {
        // A clip already chosen isn't started over, so Move can call this each frame and only
        // adjust the speed of the state it gets.
        if (clip != _clip) _mixer.TryPlay(clip, Fade);
        _clip = clip;
        return _mixer.Current!;
    }

    /// <summary>Takes the nearest gait at the pace of the ground. The answer is the degrees by which he has to turn for the rest.</summary>
    float Move(Vector3 velocity)
    {
        float speed = MathF.Sqrt(velocity.x * velocity.x + velocity.z * velocity.z);
        if (speed < 0.3f)
        {
            Play("Ready");
            return 0;
        }

        // Relative to his facing and folded into -180 to 180: a way at -170 degrees with a facing
        // of 180 gives -350, thus 10.
        float angle = MathF.IEEERemainder(MathF.Atan2(velocity.x, velocity.z) * 180 / MathF.PI - _facing, 360), side = angle < 0 ? -1 : 1;
        // The rest beyond the gait's own direction becomes the turn: 30 gives Run turned by 30,
        // 100 gives StepRight turned by 10, and 150 gives RunBack turned by -30. Each divisor is
        // the ground speed at which the clip plays at speed 1, so a run at 1.7 m/s plays at half
        // speed.
        if (angle * side < 50) return Go("Run", speed / 3.4f, angle);
        if (angle * side > 130) return Go("RunBack", speed / 2.1f, angle - side * 180);
        return Go(side < 0 ? "StepLeft" : "StepRight", speed / 1.7f, angle - side * 90);
    }

    float Go(string gait, float pace, float turn)
    {
        Play(gait).Speed = pace;
        return turn;
    }

    // Strokes

    static readonly string[] Clips = ["Ready", "Serve", "Clear", "Drop", "Smash", "Lunge", "Cheer", "Idle"];      // by pose

    /// <summary>
    /// _began is in milliseconds of the match, _contactInClip in seconds of the clip.
    /// </summary>
    float _began, _contactInClip;

    void Begin(Stance stance, float now)
    {
        (Pose, _began) = (stance.Pose, now);
        SoundBankManager.Instance.SetSwitch("Gait", Clips[(int)Pose], _athlete.Owner);
        // Ready has no clip of its own to begin here, as Move picks one by speed in the same
        // frame.
        if (Pose == Pose.Ready) return;

        MixerState state = Play(Clips[(int)Pose]);
        if (state.Clip.Contact.HasValue) _contactInClip = state.Clip.Contact.Value.Time;
        // The phantoms last until 0.2 s after the contact: with 400 ms still to go, 0.6 s.
        if (Pose == Pose.Smash) _phantoms.Start(_drawn, (stance.Contact - now) / 1000 + 0.2f, "Model/Phantom", 0.3f, 0.1f);
        if (Pose == Pose.Lunge) _stretch.SetMotionStart();
        if (Pose >= Pose.Cheer) _eyes.target = null;
    }

    /// <summary>The clip keeps the match's time: its way up to the contact takes as long as the shuttle leaves it.</summary>
    void Swing(float contact, float now)
    {
        // With a contact at 0.5 s in the clip, begun at 1000 and due at 1400, the clip should be
        // at 0.25 s when now is 1200. From the contact on it runs in real time, and the added
        // millisecond puts it just past the contact at once. The division can't be by zero, since
        // now is never before _began.
        float wanted = now < contact ? _contactInClip * (now - _began) / (contact - _began) : _contactInClip + (now - contact + 1) / 1000;
        MixerState state = _mixer.Current!;
        // The speed that makes up the difference within one frame: 0.05 s behind in a frame of
        // 0.02 s gives 2.5. A frame of no length is left out, as it would divide by zero.
        if (Clock.Delta > 0) state.Speed = (wanted - state.Time) / Clock.Delta;
    }

    void OnContact()
    {
        SoundBankManager.Instance.Post3DEventInPos(_clip, _athlete.PointToWorld(_mixer.Current!.Clip.Contact!.Value.Point));
        Struck?.Invoke();
    }

    // In a cut scene

    public void StandAt(Vector3 place, Quaternion facing)
    {
        (_athlete.LocalPosition, _athlete.LocalRotation, _eyes.target) = (place, facing, null);
        // _clip is set along with it, so that a later Play compares with what is really shown.
        _mixer.TryPlay(_clip = "Idle");
    }

    /// <summary>His steps take him there, and he cheers.</summary>
    public IEnumerator RunIn(Vector3 place, Quaternion facing)
    {
        const float LastStep = 0.2f;    // metres that he goes on while the run fades

        _athlete.Owner.GetComponent<RootMotionHandler>()!.SetViewRoot(_athlete);
        // The clip itself now moves him. The loop below measures the way left along his forward
        // direction, so it also ends if he has run past the place.
        _mixer.Animator!.ApplyRootMotion = true;
        _athlete.LocalRotation = Quaternion.LookRotation(place - _athlete.LocalPosition);
        Play("RunIn");
        while (Vector3.Dot(place - _athlete.LocalPosition, _athlete.Forward) > LastStep) yield return null;

        Play("Cheer");
        // 180 degrees a second, so half a turn takes one second. The loop ends only on equality,
        // which relies on RotateTowards stopping at the goal.
        while (_athlete.LocalRotation != facing)
        {
            _athlete.LocalRotation = Quaternion.RotateTowards(_athlete.LocalRotation, facing, TurnSpeed / 4 * Clock.Delta);
            yield return null;
        }
    }

    // Feet

    readonly FootStep _feet;
    readonly Material _print;

    void OnFoot(FootStep.FootType side, SceneObject foot, FootStep.TimeType time)
    {
        // Neither a lifted foot nor one that shifts while he stands makes a sound or a print.
        if (time == FootStep.TimeType.Exit || _clip == "Ready" || _clip == "Idle") return;

        SoundBankManager.Instance.Post3DEvent("Step", _athlete.Owner);
        _feet.footprintMgr.CreateFootPrint(1.5f, foot.Transform.Position, _athlete.Rotation, _print);
    }

    // The body

    SkinnedMeshRenderer _body = null!;
    Material _merged = null!;
    List<Renderer> _drawn = null!;
    ModelPhantomGenerater _phantoms = null!;
    MotionVertexController _stretch = null!;

    /// <summary>
    /// Merges the parts of the body into one renderer with one material. Needs Model, and has to
    /// merge first: the phantoms' list and the stretch effect work with the result.
    /// </summary>
    void Dress()
    {
        var parts = new List<SkinnedMeshRenderer>();
        foreach (BodySkinLink part in Model.bodySkinLinks) parts.Add(part.gameObject!.GetComponent<SkinnedMeshRenderer>()!);
        _body = SkinnedMeshCombiner.CombineObjects(_athlete.Owner, parts, true, 1024, new[] { "_MainTex" });
        _merged = _body.SharedMaterials[0]!;
        _drawn = _athlete.Owner.FindAllBelow<Renderer>();
        _phantoms = _athlete.Owner.GetComponent<ModelPhantomGenerater>()!;
        _stretch = _athlete.Owner.GetComponent<MotionVertexController>()!;
        _stretch.SampleLengthDatas(MotionVertexController.SampleCount);
        _stretch.InitMaterials([_merged]);
    }

    /// <summary>Ends what was made for him.</summary>
    public void Release()
    {
        EngineObject.Destroy(_body.Mesh);
        // The texture is reached through the material, so it goes first.
        EngineObject.Destroy(_merged.Values.GetTexture("_MainTex"));
        EngineObject.Destroy(_merged);
    }
}
