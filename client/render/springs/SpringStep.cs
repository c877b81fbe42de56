/*
 * Computes how a chain swings and writes the result to its bones. The manager calls Rest before
 * animation, then ReadBody, then Run. Run first works out the animated rest pose in world space,
 * then moves each particle by its speed and forces, pulls it towards that pose, out of colliders
 * and back to its bone's length, and finally turns the bones and converts all to local values.
 * Particles are handled parent first, so a child sees where its parent has gone in this frame.
 */
using Engine;
using static SpringBoneJobSystem;

/// <summary>
/// One frame of one chain. Only <see cref="ReadBody"/> asks for places in the world, which fills what transforms remember; the
/// rest touches nothing but the chain and its own bones, and may run on any thread.
/// </summary>
static class SpringStep
{
    public static void Rest(SpringBoneJobSystem chain)
    {
        for (int i = 0; i < chain.m_ParticleCount; i++)
        {
            Transform? bone = chain.m_particleTransformArr[i];
            // Animation may not write every bone, so without this the last frame's swing would be
            // taken for part of the pose. End particles have no bone.
            if (bone != null) (bone.LocalPosition, bone.LocalRotation) = (chain.m_Particles[i].m_InitLocalPosition, chain.m_Particles[i].m_InitLocalRotation);
        }
    }

    public static void ReadBody(SpringBoneJobSystem chain)
    {
        ref HeadInfo head = ref chain.m_headInfo;
        Transform? parent = chain.m_rootParentTransform;
        (head.m_RootParentBoneWorldPos, head.m_RootParentBoneWorldRot) = parent != null ? (parent.Position, parent.Rotation) : (Vector3.zero, Quaternion.identity);

        // The move is measured from the previous call, or from SetupParticles the first time, so
        // this has to run once a frame for each chain.
        Vector3 place = chain.Transform.Position;
        (head.m_ObjectMove, head.m_ObjectPrevPosition) = (place - head.m_ObjectPrevPosition, place);
        for (int i = 0; i < chain.ColliderCount; i++) chain.m_tempColliderTranform[i] = SpringBoneColliderBaseJob.TempTransform.Of(chain.m_ColliderTransform[i]);
    }

    /// <param name="simulates">Else the frame was too short for a step, and the chain only follows its body.</param>
    public static void Run(SpringBoneJobSystem chain, bool simulates)
    {
        Span<Particle> particles = chain.m_Particles.AsSpan(0, chain.m_ParticleCount);
        // The first particle is addressed directly below, which would fail on an empty span.
        if (particles.IsEmpty) return;

        ref HeadInfo head = ref chain.m_headInfo;
        Prepare(particles, ref head);
        (particles[0].tmpPrevWorldPosition, particles[0].tmpWorldPosition) = (particles[0].tmpWorldPosition, particles[0].worldPosition);
        foreach (ref Particle p in particles[1..])
        {
            ref Particle parent = ref particles[p.m_ParentIndex];
            // Without a step both places move along with the body, so their difference, which is
            // the speed, stays the same for the next step.
            if (simulates) Integrate(ref p, head);
            else (p.tmpPrevWorldPosition, p.tmpWorldPosition) = (p.tmpPrevWorldPosition + head.m_ObjectMove, p.tmpWorldPosition + head.m_ObjectMove);

            float length = p.localPosition.magnitude;
            KeepShape(ref p, parent, length, simulates ? p.m_Elasticity : 0, head.m_Weight);
            if (simulates) Collide(ref p, chain);
            // Comes last, since forces, shape and colliders all change the distance to the parent;
            // the bone's length therefore has the final say.
            KeepLength(ref p, parent, length);
        }
        Orient(particles);
        WriteBones(particles, chain);
    }

    static void Prepare(Span<Particle> particles, ref HeadInfo head)
    {
        foreach (ref Particle p in particles)
        {
            (Vector3 place, Quaternion turn) = PoseAbove(p, particles, head);
            (p.worldPosition, p.worldRotation) = (place + turn * p.localPosition, turn * p.localRotation);
        }

        // Gravity acts only as far as the pose at rest does not hang that way already
        head.m_rf = particles[0].worldRotation * head.m_LocalGravity;
        // If the root still has the turn it had at setup, gravity is cancelled in full and only
        // m_Force remains. Gravity of 0.02 with the root tilted by 60 degrees leaves 0.02 less
        // 0.01 along its direction; from 90 degrees on it acts whole.
        Vector3 atRest = head.m_NormalizedGravity * Math.Max(Vector3.Dot(head.m_rf, head.m_NormalizedGravity), 0);
        head.m_PerFrameForce = (head.m_Gravity - atRest + head.m_Force) * head.m_ObjectScale;
    }

    static (Vector3, Quaternion) PoseAbove(in Particle p, Span<Particle> particles, in HeadInfo head) => p.m_ParentIndex < 0
        ? (head.m_RootParentBoneWorldPos, head.m_RootParentBoneWorldRot)
        : (particles[p.m_ParentIndex].worldPosition, particles[p.m_ParentIndex].worldRotation);

    static void Integrate(ref Particle p, in HeadInfo head)
    {
        // Speed is not stored but is the way covered in the last step. carried is the part of the
        // body's move that the particle takes over directly: none at m_Inert 0, all at 1.
        Vector3 velocity = p.tmpWorldPosition - p.tmpPrevWorldPosition, carried = head.m_ObjectMove * p.m_Inert;
        float damping = p.m_isCollide > 0 ? Math.Min(p.m_Damping + p.m_Friction, 1) : p.m_Damping;
        (p.tmpPrevWorldPosition, p.m_isCollide) = (p.tmpWorldPosition + carried, 0);
        // carried has gone into the previous place too, so it shifts the particle without adding
        // speed.
        p.tmpWorldPosition += velocity * (1 - damping) + head.m_PerFrameForce + carried;
    }

    static void KeepShape(ref Particle p, in Particle parent, float length, float elasticity, float weight)
    {
        // parent.worldRotation is still the one at rest, because Orient runs only after all
        // particles have moved.
        Vector3 rest = parent.tmpWorldPosition + parent.worldRotation * p.localPosition, way = rest - p.tmpWorldPosition;
        p.tmpWorldPosition += way * elasticity;

        float stiffness = float.Lerp(1, p.m_Stiffness, Math.Clamp(weight, 0, 1));
        // The length is kept, so a particle can be at most twice the length from its rest. Length
        // 0.5 and stiffness 0.1 allow 0.9 of that 1. Since most is not negative, away is above 0
        // whenever the next line divides by it.
        float away = Vector3.Distance(rest, p.tmpWorldPosition), most = length * (1 - stiffness) * 2;
        if (stiffness > 0 && away > most) p.tmpWorldPosition += way * ((away - most) / away);
    }

    static void Collide(ref Particle p, SpringBoneJobSystem chain)
    {
        float radius = p.m_Radius * chain.m_headInfo.m_ObjectScale;
        // Each collider starts from where the one before has put the particle, so their order can
        // matter.
        for (int i = 0; i < chain.ColliderCount; i++)
            if (chain.m_tempColliderTranform[i].enable != 0)
                p.m_isCollide += SpringBoneColliderBaseJob.Collide(ref p.tmpWorldPosition, radius, chain.m_ColliderInfo[i], chain.m_tempColliderTranform[i]);
    }

    static void KeepLength(ref Particle p, in Particle parent, float length)
    {
        Vector3 way = parent.tmpWorldPosition - p.tmpWorldPosition;
        float distance = way.magnitude;
        // At distance 1.25 and length 1 the particle moves 0.25 towards its parent; at 0.8 the
        // factor is negative and it moves 0.2 away. On the parent's very place there is no
        // direction, and it stays.
        if (distance > 0) p.tmpWorldPosition += way * ((distance - length) / distance);
    }

    /// <summary>A bone with one child turns towards it.</summary>
    static void Orient(Span<Particle> particles)
    {
        foreach (ref Particle p in particles[1..])
        {
            ref Particle parent = ref particles[p.m_ParentIndex];
            // The turn takes the child's direction at rest to its present one. With several
            // children each would turn the bone again, so such a bone keeps its animated rotation.
            if (parent.m_ChildCount <= 1)
                parent.worldRotation = Quaternion.FromToRotation(parent.worldRotation * p.localPosition, p.tmpWorldPosition - parent.tmpWorldPosition) * parent.worldRotation;
            // From here on worldPosition means the swung place, which WriteBones reads.
            p.worldPosition = p.tmpWorldPosition;
        }
    }

    /// <summary>
    /// Needs Orient to have finished, since a bone's local values depend on its parent's final
    /// place and turn.
    /// </summary>
    static void WriteBones(Span<Particle> particles, SpringBoneJobSystem chain)
    {
        foreach (ref Particle p in particles)
        {
            Transform? bone = chain.m_particleTransformArr[p.index];
            if (bone == null) continue;

            (Vector3 place, Quaternion turn) = PoseAbove(p, particles, chain.m_headInfo);
            var back = Quaternion.Inverse(turn);
            Vector3 way = back * (p.worldPosition - place), scale = p.parentScale;
            bone.LocalRotation = (back * p.worldRotation).normalized;
            // Undoes the scaling that Append put into localPosition. If an axis has scale 0 this
            // cannot be undone, and the bone gets only its rotation.
            if (scale.x * scale.y * scale.z != 0) bone.LocalPosition = new Vector3(way.x / scale.x, way.y / scale.y, way.z / scale.z);
        }
    }
}
