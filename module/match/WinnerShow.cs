/*
 * Stages the closing scene of a match from a loaded asset. Play copies the view under the stage,
 * and the component on that copy places the athletes, points the camera at them and starts the
 * timeline. The asset supplies positions, props and tracks; the copy supplies camera and director.
 */
using Effect;
using Engine;
using Q7B3.Extensions;
using Q7B3.Res;
using Q7B3.ShowTime;

namespace Q7B3;

/// <summary>The cut scene at the end of a match.</summary>
public class WinnerShow : GameComponent
{
    /// <summary>Degrees that the camera looks past the athletes, to leave room for the result.</summary>
    const float Aside = 10;

    public static void Play(Transform stage, PlayerView winner, PlayerView loser)
    {
        var scene = ResManager.Instance.Load<ShowTimeAnimAsset>("Model/WinnerShow", true)!;
        WinnerShow show = GameView.Copy("Model/WinnerView", stage).AddComponent<WinnerShow>();
        show.Cast(scene, winner, loser);
        show.Watch(winner, loser);
        show.Direct(scene);
    }

    void Cast(ShowTimeAnimAsset scene, PlayerView winner, PlayerView loser)
    {
        foreach (PlayerPosData part in scene.playerPosData)
        {
            // Only the winner's sex is compared. If both athletes share it, the matching part
            // still goes to the winner and the other to the loser.
            PlayerView player = part.sex == winner.Sex ? winner : loser;
            player.StandAt(part.position, Quaternion.Euler(part.rotation));
            if (player != winner) continue;

            foreach (AnimHook hook in part.animHooks) player.Model.Attach(hook.weaponObject!, hook.weaponPointName, hook.weaponPos, hook.weaponRotation, hook.weaponScale);
        }
        StartTask(winner.RunIn(scene.GetMvpPos(), scene.GetMvpRot()));
    }

    void Watch(PlayerView winner, PlayerView loser)
    {
        var link = Owner.GetComponent<FocusCamLink>()!;
        var group = link.cam!.LookAt!.Owner.GetComponent<TargetGroup>()!;
        group.UpdateMemberTarget(0, winner.Model.Transform);
        group.UpdateMemberTarget(1, loser.Model.Transform);
        link.cam.Owner.GetComponent<CameraRigPostHandler>()!.OnAimRotYPostEvent += () =>
        {
            // Worked out anew at each event, so the angle follows cart and athletes. Atan2(x, z)
            // is 0 along z: a sight of (1, 0, 1) gives 45, plus 10 is 55.
            Vector3 sight = group.Transform.Position - link.cart!.Transform.Position;
            return MathF.Atan2(sight.x, sight.z) * 180 / MathF.PI + Aside;
        };
    }

    void Direct(ShowTimeAnimAsset scene)
    {
        // Targets are set by name before the director plays. A track whose id has no binding keeps
        // its target.
        foreach (ActivationTrackConfig binding in scene.activationTrackConfigs)
            foreach (TimelineTrack track in scene.timeLine!.Tracks)
                if (track is B3ActivationTrack switched && switched.id == binding.activationTrackId) track.target = binding.bindingObjectName;

        var director = Owner.GetComponent<TimelineDirector>()!;
        director.Timeline = scene.timeLine;
        director.Play();
    }
}
