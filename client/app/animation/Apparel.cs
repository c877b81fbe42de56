/*
 * Holds the stored settings for how outfits move: colliders for spring bones, animations that
 * belong to an outfit, and the poses of friends who sit in the lobby. Nearly all of it is plain
 * data that other code reads. Colliders and chains refer to each other by name, so a renamed
 * collider must be renamed in the bindings too. Only SitDynamicBoneLink does work at run time, as
 * it indexes its chains when it is created.
 */
using Engine;

namespace Q7B3.Apparel;

public enum ColliderAnimType { Chair, Floor, Stand }
public enum ColliderSex { Girl, Boy }

/// <summary>The colliders for the spring bones of one outfit in one pose.</summary>
public class ApparelColliderConfig : DataAsset
{
    public ColliderAnimType animType;
    public ColliderSex sex;
    public int apparelId;
    public bool useAnim;
    public AvatarMask? m_SkirtMask;
    public string skirtMaskPath = "";
    public List<ColliderConfig> colliderConfigs = [];
    public List<BoneColliderConfig> boneColliderConfigs = [];
    public List<FriendApparelAnim> animConfigs = [];
}

[Stored]
public class ColliderConfig
{
    public string name = "";
    public Vector3 position, center;
    public SpringBoneColliderBaseJob.Bound bound;
    public float radius = 0.5f;
    public string bindBone = "";

    /// <summary>
    /// This link and the next are not stored, so they are empty after loading until some code sets
    /// them.
    /// </summary>
    [NotStored] public ModelLink? m_ModelLink;
    [NotStored] public ApparelColliderConfig? m_ApparelConfig;
}

/// <summary>Which colliders act on a chain, by their names.</summary>
[Stored]
public class BoneColliderConfig
{
    public string boneChainName = "";
    public List<string> colliderBinding = [];

    /// <summary>
    /// Has to be set before GetColliders is of use; without a living config that method returns an
    /// empty list.
    /// </summary>
    [NotStored] public ApparelColliderConfig? m_ApparelConfig;

    /// <summary>The names to choose from.</summary>
    public List<string> GetColliders() => m_ApparelConfig.Living()?.colliderConfigs.ConvertAll(collider => collider.name) ?? [];
}

[Stored]
public class FriendApparelAnim
{
    public string sourceAnimPath = "", bindAnimPath = "";
    public AnimationClip? m_SourceAnim, m_BindAnim;
}

/// <summary>
/// Each value is a bit of its own, so pieces combine by "or": Hair and Cap together are 3. A
/// further piece needs the next free power of two, 16384.
/// </summary>
[Flags]
public enum FriendApparelFlag
{
    None = 0, Hair = 1, Cap = 2, Earrings = 4, Face = 8, Glasses = 16, Veil = 32, Clothes = 64,
    Knapsack = 128, Glove = 256, Trousers = 512, Sock = 1024, Shoe = 2048, Battledore = 4096, Tail = 8192,
}

/// <summary>How a friend sits in the lobby.</summary>
public class FriendApparelAnimConfig : Component
{
    public int sitPose;
    public FriendApparelFlag hideApparel;
    /// <summary>
    /// The initial value 2 belongs to NamePlateHeight alone; timeGap starts at 0.
    /// </summary>
    public float timeGap, NamePlateHeight = 2;
    public List<FriendSitAnimData> boySitAnimData = [], girlSitAnimData = [];
}

[Stored]
public class FriendSitAnimData
{
    public string animClipPath = "";
    public AnimationClip? m_AnimationClip;
    public float transitionTime = 0.2f;
    public bool isIdle, hasAttachItem;
    public List<FriendAnimAttachData> attachData = [];
}

[Stored]
public class FriendAnimAttachData
{
    public SceneObject? m_AttachItem;
    public string attachItemPath = "", attachPoint = "";
    /// <summary>
    /// Only the scale starts at one, since a scale of zero would make the attached item vanish.
    /// </summary>
    public Vector3 attachPos, attachRot, attachScale = Vector3.one;
}

[Stored]
public class SitDynamicBoneData
{
    public string chainName = "";
    public SpringBoneJobSystem dynamicBone = null!;
}

/// <summary>Names the chains of an outfit, each once.</summary>
public class SitDynamicBoneLink : Component
{
    public List<SitDynamicBoneData> dynamicBoneChains = [];

    Dictionary<int, SitDynamicBoneData> _byChain = [];

    /// <summary>
    /// The index is built once, so entries added to the list later are not found. Two entries for
    /// the same chain make ToDictionary throw, and an entry without a chain fails as well.
    /// </summary>
    protected override void OnCreated() => _byChain = dynamicBoneChains.ToDictionary(entry => entry.dynamicBone.Id);

    /// <summary>
    /// Null if the chain has no entry here.
    /// </summary>
    public SitDynamicBoneData? GetDynamicBoneData(SpringBoneJobSystem chain) => _byChain.GetValueOrDefault(chain.Id);
}
