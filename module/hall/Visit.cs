/*
 * Lets a console command bring a guest into the hall. Visit draws a place at random, then has a
 * roulette run towards it for show; when that ends, a Visitor is created on the chosen place. The
 * Visitor first fits the colliders of her outfit to her own bones and spring chains, then loops
 * through her sitting animations in a task. The places hang on the current stage, and a new
 * invitation destroys the former ones together with the guest on them.
 */
using System.Collections;
using Engine;
using Q7B3.Apparel;
using Q7B3.Res;
using VTPublic.Audio;

namespace Q7B3;

/// <summary>A friend in the hall, for as long as that is open. A roulette chooses where she sits.</summary>
class Visit : Feature
{
    /// <summary>
    /// The places of the latest invitation, null before the first; static because the command's
    /// handler has no other place to find them.
    /// </summary>
    static SceneObject? _places;

    public override void Init() => GameConsole.Add("界面", "#visit", "请小羽来大厅坐坐，或者换个位置", _ =>
    {
        if (GameScreen.Current is not HallScreen) return "只能在大厅使用";

        GameConsole.Close();
        Invite();
        return "";
    });

    static void Invite()
    {
        EngineObject.Destroy(_places);
        _places = GameView.Copy("Model/Visit", Stage.Current);

        var roulette = _places.GetComponent<RandomSelectMap>()!;
        // Drawn before the roulette moves: with 8 places this is 0 to 7, and both Init and the end
        // handler use the same number.
        int chosen = App.Random.Next(roulette.rewardList.Count);
        roulette.Init(roulette.rewardList, roulette.signNode!, chosen);
        roulette.signNode!.Active = false;      // it stands on the chosen place until the first step
        roulette.OnHighLightEvent = _ =>
        {
            roulette.signNode.Active = true;
            SoundBankManager.Instance.PostUIEvent("Click");
        };
        roulette.OnEndEvent = () =>
        {
            roulette.signNode.Active = false;
            GameView.Copy("Model/Visitor", roulette.rewardList[chosen].Transform).AddComponent<Visitor>();
        };
        // Set last, when the index and both handlers are in place.
        roulette.m_isStart = true;
    }
}

/// <summary>Sits as her template says, and waves now and then.</summary>
public class Visitor : GameComponent
{
    ModelLink _model = null!;
    HybridMixer _mixer = null!;

    protected override void OnCreated()
    {
        _model = Owner.GetComponent<ModelLink>()!;
        _mixer = Owner.GetComponent<HybridMixer>()!;
        // Comes before the task, so that the chains have their colliders when the first clip
        // plays.
        FitColliders(ResManager.Instance.Load<ApparelColliderConfig>("Model/GuestSeated", true)!);

        var pose = Owner.GetComponent<FriendApparelAnimConfig>()!;
        _model.GetBodyHookObject("racket_socket")!.Active = !pose.hideApparel.HasFlag(FriendApparelFlag.Battledore);
        StartTask(Sit(pose));
    }

    /// <summary>
    /// Joins three lists by name: shapes become colliders on their bones, the owner's chains are
    /// indexed, and each binding gives a chain its colliders. A binding that names an unknown chain
    /// or collider throws at the lookup.
    /// </summary>
    void FitColliders(ApparelColliderConfig outfit)
    {
        var colliders = new Dictionary<string, SpringBoneColliderJob>();
        foreach (ColliderConfig shape in outfit.colliderConfigs)
        {
            var collider = colliders[shape.name] = new SceneObject(shape.name).AddComponent<SpringBoneColliderJob>();
            collider.Transform.SetParent(_model.GetBodyHookObject(shape.bindBone)!.Transform, false);
            (collider.Transform.LocalPosition, collider.m_Center, collider.m_Radius, collider.m_Bound) = (shape.position, shape.center, shape.radius, shape.bound);
        }

        var chains = new Dictionary<string, SpringBoneJobSystem>();
        foreach (SitDynamicBoneData entry in Owner.GetComponent<SitDynamicBoneLink>()!.dynamicBoneChains) chains[entry.chainName] = entry.dynamicBone;

        foreach (BoneColliderConfig binding in outfit.boneColliderConfigs)
        {
            SpringBoneJobSystem chain = chains[binding.boneChainName];
            // Emptied first, so that only this outfit's colliders count; UpdateCollider follows
            // once the list is complete.
            chain.m_Colliders.Clear();
            foreach (string name in binding.colliderBinding) chain.m_Colliders.Add(colliders[name]);
            chain.UpdateCollider();
        }
    }

    IEnumerator Sit(FriendApparelAnimConfig pose)
    {
        // Also needs at least one entry in the list, as does the endless loop below, which yields
        // only inside an entry.
        _mixer.Play(pose.girlSitAnimData[0].m_AnimationClip!);      // without a fade, or she would be seen standing
        var held = new List<SceneObject>();
        while (true)
            foreach (FriendSitAnimData move in pose.girlSitAnimData)
            {
                _mixer.Play(move.m_AnimationClip!, move.transitionTime);
                if (move.hasAttachItem)
                    foreach (FriendAnimAttachData item in move.attachData) held.Add(_model.Attach(item.m_AttachItem!, item.attachPoint, item.attachPos, item.attachRot, item.attachScale));
                // An idle move lasts timeGap seconds, whatever its clip's length; another lasts
                // one run of its clip. What she holds is destroyed after this wait, before the
                // next move.
                yield return new WaitSeconds(move.isIdle ? pose.timeGap : move.m_AnimationClip!.Length);

                foreach (SceneObject item in held) EngineObject.Destroy(item);
                held.Clear();
            }
    }
}
