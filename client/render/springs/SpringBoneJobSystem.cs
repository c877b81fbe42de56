/*
 * Holds one chain's settings and the particles made from its bones. Being enabled or disabled only
 * reports to the manager, which calls SetupParticles once it takes the chain into its list. That
 * walks the bones down from m_Root, gives each a slot, and then spreads the settings over the
 * slots and copies the colliders. From then on SpringStep reads and writes the internal arrays
 * directly in every frame. A parent's slot comes before those of its children, and the code that
 * goes through the particles in one pass relies on this.
 */
using Engine;

/// <summary>A chain of bones that swings behind its body: hair, a ribbon. It holds the settings; <see cref="SpringBoneManager"/> moves it.</summary>
public class SpringBoneJobSystem : Component, IDebugDraw
{
    /// <summary>
    /// The arrays below have these fixed sizes. Bones beyond the first and colliders beyond the
    /// second are left out, with an error in the log.
    /// </summary>
    public const int MAX_TRANSFORM_LIMIT = 10, MAX_COLLIDER_LIMIT = 20;

    public enum BoneType { None, Bone, EndBone }

    public struct Particle
    {
        /// <summary>
        /// The first particle has the parent -1. m_isCollide counts the colliders that moved the
        /// particle in its last step; the next step adds friction if it is above 0, then resets it.
        /// </summary>
        public int index, m_ParentIndex, m_ChildCount, m_isCollide;
        public BoneType m_boneType;
        /// <summary>
        /// m_BoneLength is the way from the root along the bones, not the length of one bone.
        /// UpdateParameters fills the six values before it.
        /// </summary>
        public float m_Damping, m_Elasticity, m_Stiffness, m_Inert, m_Friction, m_Radius, m_BoneLength;

        /// <summary>Of an end particle, in its parent bone's space.</summary>
        public Vector3 m_EndOffset;

        public Vector3 m_InitLocalPosition, parentScale;
        public Quaternion m_InitLocalRotation;

        /// <summary>At rest, from the parent and in the world's scale.</summary>
        public Vector3 localPosition;
        public Quaternion localRotation;

        /// <summary>Where it swings, now and one step ago.</summary>
        public Vector3 tmpWorldPosition, tmpPrevWorldPosition;

        /// <summary>At rest in this frame; after the step, what the bone gets.</summary>
        public Vector3 worldPosition;
        public Quaternion worldRotation;
    }

    public struct HeadInfo
    {
        public int m_particleCount;
        /// <summary>
        /// m_ObjectScale is the size of the object's world scale along x, taken in SetupParticles;
        /// a later change of scale counts only after another setup.
        /// </summary>
        public float m_Weight, m_ObjectScale;
        public Vector3 m_ObjectMove, m_ObjectPrevPosition, m_RootParentBoneWorldPos;
        public Quaternion m_RootParentBoneWorldRot;
        public Vector3 m_LocalGravity, m_Gravity, m_NormalizedGravity, m_Force, m_rf, m_PerFrameForce;
    }

    public Transform? m_Root;
    public float m_Damping = 0.1f, m_Elasticity = 0.1f, m_Stiffness = 0.1f, m_Inert, m_Friction, m_Radius;

    /// <summary>Factors along the chain, from 0 at the root to 1.</summary>
    public Curve? m_DampingDistrib, m_ElasticityDistrib, m_StiffnessDistrib, m_InertDistrib, m_FrictionDistrib, m_RadiusDistrib;

    /// <summary>Either adds a particle behind the last bone: as a part of that bone's length, or in the object's space.</summary>
    public float m_EndLength;
    /// <summary>
    /// Counts only while m_EndLength is 0 or less.
    /// </summary>
    public Vector3 m_EndOffset;

    /// <summary>These three count as they were at its creation.</summary>
    public Vector3 m_Gravity, m_Force;
    public float m_Weight = 1;

    public List<SpringBoneColliderBaseJob?> m_Colliders = [];
    /// <summary>
    /// A bone in this list gets no particle, nor does anything below it; its parent gets an end
    /// particle instead. The root itself is not looked up here.
    /// </summary>
    public List<Transform?> m_Exclusions = [];

    internal HeadInfo m_headInfo;
    internal Transform? m_rootParentTransform;
    internal readonly Particle[] m_Particles = new Particle[MAX_TRANSFORM_LIMIT];
    /// <summary>
    /// Runs parallel to m_Particles; the entry of an end particle is null, since no bone is to be
    /// moved for it.
    /// </summary>
    internal readonly Transform?[] m_particleTransformArr = new Transform?[MAX_TRANSFORM_LIMIT];
    internal readonly SpringBoneColliderBaseJob.Collider[] m_ColliderInfo = new SpringBoneColliderBaseJob.Collider[MAX_COLLIDER_LIMIT];
    internal readonly SpringBoneColliderBaseJob.TempTransform[] m_tempColliderTranform = new SpringBoneColliderBaseJob.TempTransform[MAX_COLLIDER_LIMIT];
    /// <summary>
    /// The three collider arrays share their index with m_Colliders, so an empty entry there leaves
    /// a gap here and still counts in ColliderCount.
    /// </summary>
    internal readonly Transform?[] m_ColliderTransform = new Transform?[MAX_COLLIDER_LIMIT];
    internal int ColliderCount;
    float m_BoneTotalLength;

    public int m_ParticleCount => m_headInfo.m_particleCount;

    public ReadOnlySpan<Particle> Particles => m_Particles.AsSpan(0, m_ParticleCount);

    protected override void OnCreated()
    {
        // Lets Instance create a manager again after an earlier one was destroyed; without this
        // Tell would find none and the chain would stay still.
        SpringBoneManager.destroy = false;
        InitHeadInfo();
    }

    void InitHeadInfo()
    {
        m_headInfo = new HeadInfo { m_Weight = m_Weight, m_Gravity = m_Gravity, m_NormalizedGravity = m_Gravity.normalized, m_Force = m_Force };
        if (m_Root == null) EngineLog.LogError($"[SpringBone] Root bone is missing. ({Name})");
    }

    protected override void OnEnabled() => Tell(static (manager, chain) => manager.OnEnter(chain));

    protected override void OnDisabled() => Tell(static (manager, chain) => manager.OnExit(chain));

    /// <summary>For whoever has changed its settings while the game runs.</summary>
    public void OnValidate() => Tell(static (manager, chain) => manager.OnBoneInspectorChange(chain));

    void Tell(Action<SpringBoneManager, SpringBoneJobSystem> news)
    {
        // Asking for Instance may create the manager's object, so App.Running is tested first.
        SpringBoneManager? manager = App.Running ? SpringBoneManager.Instance : null;
        if (manager != null) news(manager, this);
    }

    // Building

    bool _hasTooMany;

    /// <summary>Takes the present pose for the one at rest.</summary>
    public void SetupParticles()
    {
        (m_headInfo.m_particleCount, m_BoneTotalLength, _hasTooMany) = (0, 0, false);
        Array.Clear(m_Particles);
        Array.Clear(m_particleTransformArr);
        // The count is already 0 here, so a chain without a root has no particles and
        // SpringStep.Run returns at once.
        if (m_Root == null)
        {
            EngineLog.LogError("[SpringBone] Root bone is required.");
            return;
        }

        m_rootParentTransform = m_Root.Parent;
        (m_headInfo.m_ObjectScale, m_headInfo.m_ObjectPrevPosition, m_headInfo.m_ObjectMove) = (Math.Abs(Transform.WorldScale.x), Transform.Position, Vector3.zero);
        // Must precede UpdateParameters, which needs the number of particles and the length of the
        // whole chain.
        AppendBone(m_Root, -1);
        if (_hasTooMany) EngineLog.LogError("Springbone particle more than maxinum count.", Owner);
        UpdateParameters();
        UpdateCollider();
    }

    void AppendBone(Transform bone, int parent)
    {
        // m_ChildCount takes in excluded children too. SpringStep.Orient uses it to decide whether
        // the bone may turn towards what hangs on it.
        var particle = new Particle
        {
            m_boneType = BoneType.Bone,
            m_ChildCount = bone.Count,
            m_InitLocalPosition = bone.LocalPosition,
            m_InitLocalRotation = bone.LocalRotation,
            parentScale = bone.Parent.Living()?.WorldScale ?? Vector3.one,
        };
        // Without a slot there is nothing for children to refer to, so the walk ends on this
        // branch.
        if (Append(particle, bone, bone.Position, parent) is not int slot) return;

        for (int i = 0; i < bone.Count; i++)
            if (m_Exclusions.Contains(bone[i])) AppendEnd(bone, slot);
            else AppendBone(bone[i], slot);
        if (bone.Count == 0) AppendEnd(bone, slot);
    }

    void AppendEnd(Transform bone, int parent)
    {
        if (m_EndLength <= 0 && m_EndOffset == Vector3.zero) return;

        // With a length, the parent's place is mirrored through the bone and the result scaled.
        // For a parent at height 0, a bone at height 1 without turn or scale, and m_EndLength 0.5,
        // the local offset is 0.5 upwards, so the end lies at 1.5. A bone without a parent has no
        // such direction and uses its own x axis.
        Vector3 offset = m_EndLength <= 0 ? bone.PointToLocal(bone.Position + Transform.DirectionToWorld(m_EndOffset))
            : bone.Parent == null ? Vector3.right * m_EndLength
            : bone.PointToLocal(bone.Position * 2 - bone.Parent.Position) * m_EndLength;
        // The particle hangs on the bone itself, so the bone's own world scale serves as its
        // parentScale.
        var particle = new Particle { m_boneType = BoneType.EndBone, m_EndOffset = offset, m_InitLocalRotation = Quaternion.identity, parentScale = bone.WorldScale };
        Append(particle, null, bone.PointToWorld(offset), parent);
    }

    /// <summary>Its slot; none beyond the last.</summary>
    int? Append(Particle particle, Transform? bone, Vector3 place, int parent)
    {
        // Tested before the index is given out, so no slot past the array is written. Once set,
        // the flag refuses every further particle until the next SetupParticles.
        _hasTooMany |= m_ParticleCount == MAX_TRANSFORM_LIMIT;
        if (_hasTooMany) return null;

        (particle.index, particle.m_ParentIndex) = (m_headInfo.m_particleCount++, parent);
        // Equal places now and one step ago mean that the particle starts without speed.
        particle.tmpWorldPosition = particle.tmpPrevWorldPosition = particle.worldPosition = place;
        // One of the two summands is zero: a bone has no m_EndOffset, an end particle no
        // m_InitLocalPosition. A local 0.5 under a scale of 2 becomes 1.
        particle.localPosition = SpringBoneColliderBaseJob.Times(particle.m_InitLocalPosition + particle.m_EndOffset, particle.parentScale);
        particle.localRotation = particle.m_InitLocalRotation;
        // Bones 0.2 and then 0.3 apart get 0, 0.2 and 0.5. The parent's slot must be filled by
        // now.
        if (parent >= 0) particle.m_BoneLength = m_Particles[parent].m_BoneLength + Vector3.Distance(m_Particles[parent].worldPosition, place);

        // Where the chain branches, the longest branch sets the total, so a shorter one ends
        // before 1 on the curves.
        m_BoneTotalLength = Math.Max(m_BoneTotalLength, particle.m_BoneLength);
        (m_Particles[particle.index], m_particleTransformArr[particle.index]) = (particle, bone);
        return particle.index;
    }

    public void UpdateParameters()
    {
        if (m_Root == null) return;

        m_headInfo.m_LocalGravity = m_Root.DirectionToLocal(m_Gravity);
        foreach (ref Particle p in m_Particles.AsSpan(0, m_ParticleCount))
        {
            // A local function may not capture the ref variable p, hence the copy.
            float length = p.m_BoneLength;
            p.m_Damping = Share(m_Damping, m_DampingDistrib);
            p.m_Elasticity = Share(m_Elasticity, m_ElasticityDistrib);
            p.m_Stiffness = Share(m_Stiffness, m_StiffnessDistrib);
            p.m_Inert = Share(m_Inert, m_InertDistrib);
            p.m_Friction = Share(m_Friction, m_FrictionDistrib);
            p.m_Radius = Along(m_Radius, m_RadiusDistrib);

            float Share(float value, Curve? factor) => Math.Min(1, Along(value, factor));
            // At 0.2 of a total of 0.5 the curve is read at 0.4. Without keys, or in a chain of
            // length 0, the plain value holds and nothing is divided by zero. Results below 0
            // become 0; Share also caps at 1, but the radius has no upper limit.
            float Along(float value, Curve? factor) => Math.Max(0, m_BoneTotalLength > 0 && factor is { Count: > 0 } ? value * factor.Evaluate(length / m_BoneTotalLength) : value);
        }
    }

    public void UpdateCollider()
    {
        if (m_Colliders.Count > MAX_COLLIDER_LIMIT) EngineLog.LogError("Springbone collider more than maxinum count.", Owner);

        ColliderCount = Math.Min(m_Colliders.Count, MAX_COLLIDER_LIMIT);
        // Runs over the whole arrays so that entries past the count do not hold on to colliders
        // removed from the list.
        for (int i = 0; i < MAX_COLLIDER_LIMIT; i++)
        {
            SpringBoneColliderBaseJob? collider = i < ColliderCount ? m_Colliders[i] : null;
            (m_ColliderInfo[i], m_ColliderTransform[i]) = collider != null ? (collider.GetCollideInfo(), collider.Transform) : (default, null);
        }
    }

    public void OnDebugDraw(DebugLines lines, bool selected)
    {
        foreach (Particle p in selected ? Particles : [])
        {
            if (p.m_ParentIndex >= 0) lines.Line(p.tmpWorldPosition, m_Particles[p.m_ParentIndex].tmpWorldPosition, Color.white);
            if (p.m_Radius > 0) lines.Sphere(p.tmpWorldPosition, p.m_Radius * m_headInfo.m_ObjectScale, Color.white);
        }
    }
}
