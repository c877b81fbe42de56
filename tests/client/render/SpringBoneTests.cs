/*
 * Checks chains of bones that swing after their body, the shapes that push them away and the
 * worker threads. Chain builds a body with a straight row of bones below it, and Aside tells how
 * far the last bone is out of line, which must return to zero once the body rests. The collision
 * formula is also tried alone, and Meeting proves that two job indices can run at the same time.
 */
using Engine;

namespace ClientTests;

public sealed class SpringBoneTests : RunningClient
{
    const float Link = 0.1f;

    /// <summary>Hangs down from its object.</summary>
    static SpringBoneJobSystem Chain(int bones = 4)
    {
        var body = new SceneObject("Body") { Active = false };
        // The loop's step runs after its body, so it moves the bone just created: four bones hang
        // 0.1 to 0.4 below the body.
        for (Transform above = body.Transform; bones-- > 0; above.LocalPosition = Vector3.down * Link) above = new SceneObject("Bone", above).Transform;
        var chain = body.AddComponent<SpringBoneJobSystem>();
        (chain.m_Root, chain.m_EndLength, body.Active) = (body.Transform[0], 1, true);
        return chain;
    }

    static List<Transform> Bones(SpringBoneJobSystem chain) => chain.m_Root!.Owner.FindAllBelow<Transform>();

    static float Aside(SpringBoneJobSystem chain) => Bones(chain)[^1].Position.x - chain.Transform.Position.x;

    [Theory]
    [InlineData(0.3f, 0.02f, 1)]
    [InlineData(0.3f, 1, 1)]
    [InlineData(13, 0.02f, 1)]
    [InlineData(0.3f, 0.02f, 0)]
    public void Chain_trails_keeps_its_lengths_and_settles(float jump, float frame, float scale)
    {
        SpringBoneJobSystem chain = Chain();
        Step(3);
        // Four bones and one more particle, which comes from the end length.
        Assert.Equal(5, chain.m_ParticleCount);

        (chain.Transform.Position, Clock.Scale) = (Vector3.right * jump, scale);
        for (int i = 0; i < 5; i++)
        {
            Step(1, frame);
            // In the first frame the tip lags behind the jump, but with the clock at scale 0 it
            // must go along with the body.
            if (i == 0) Assert.Equal(scale > 0, Math.Abs(Aside(chain)) > 0.01f);
            foreach (Transform bone in Bones(chain)) Assert.Equal(Link, Vector3.Distance(bone.Position, bone.Parent!.Position), 0.001f);
        }

        Clock.Scale = 1;
        Step(400);
        Assert.Equal(0, Aside(chain), 0.005f);
    }

    [Fact]
    public void Chain_keeps_out_of_a_ball_until_that_is_destroyed()
    {
        // The last bone would rest at (0, -0.4, 0), only 0.05 from the ball's middle and thus
        // inside its radius of 0.1.
        var ball = new SceneObject("Ball").AddComponent<SpringBoneColliderJob>();
        (ball.m_Radius, ball.Transform.Position) = (0.1f, new Vector3(0.05f, -0.4f, 0));
        SpringBoneJobSystem chain = Chain();
        chain.m_Colliders.Add(ball);
        Step(100);
        Assert.All(Bones(chain), bone => Assert.True(Vector3.Distance(bone.Position, ball.Transform.Position) > 0.095f));

        // The destroyed ball is still listed in m_Colliders, and the chain has to pass over it.
        EngineObject.Destroy(ball.Owner);
        Step(400);
        Assert.Equal(0, Aside(chain), 0.005f);
    }

    /// <summary>
    /// Shape radius 0.5 and particle radius 0.1 put a particle at 0.6 outside or 0.4 inside. The
    /// capsule of height 3 has its end centres 1.5 - 0.5 = 1 from the middle, so inside it the
    /// lowest place is -1 - 0.4 = -1.4. From the very middle of a ball no direction leads out, and
    /// the particle stays.
    /// </summary>
    [Theory]
    [InlineData(false, 0, false, 0.2f, 0, 0.6f, 0)]         // a ball
    [InlineData(false, 0, false, 0, 0, 0, 0)]               // its very middle
    [InlineData(false, 0, true, 2, 0, 0.4f, 0)]
    [InlineData(false, 3, false, 0.2f, 0.8f, 0.6f, 0.8f)]   // a capsule's side
    [InlineData(false, 3, true, 0, -4, 0, -1.4f)]           // its end
    [InlineData(true, 0, false, 3, -1, 3, 0)]
    [InlineData(true, 0, true, 3, -1, 3, -1)]
    public void Shapes_put_a_particle_on_its_side(bool isPlane, float height, bool inside, float x, float y, float newX, float newY)
    {
        var shape = new SpringBoneColliderBaseJob.Collider
        {
            m_type = isPlane ? SpringBoneColliderBaseJob.Type.Plane : SpringBoneColliderBaseJob.Type.Sphere,
            m_Bound = inside ? SpringBoneColliderBaseJob.Bound.Inside : SpringBoneColliderBaseJob.Bound.Outside,
            m_Direction = SpringBoneColliderBaseJob.Direction.Y,
            m_Radius = 0.5f,
            m_Height = height,
        };
        var place = new Vector3(x, y);

        int moved = SpringBoneColliderBaseJob.Collide(ref place, 0.1f, shape, SpringBoneColliderBaseJob.TempTransform.Of(new SceneObject("Shape").Transform));
        Assert.Equal(0, Vector3.Distance(new Vector3(newX, newY), place), 0.0001f);
        Assert.Equal((x, y) == (newX, newY) ? 0 : 1, moved);
    }

    [Fact]
    public void Many_chains_swing_alike_and_one_that_leaves_rests()
    {
        List<SpringBoneJobSystem> chains = [.. Enumerable.Range(0, 100).Select(_ => Chain())], tooLong = [Chain(12)];
        Step(3);
        chains.ForEach(chain => chain.Transform.Position = Vector3.right);
        Step();
        chains[0].Enabled = false;
        Step();

        Assert.Equal(0, Aside(chains[0]), 0.0001f);
        // Distinct compares the floats exactly: the 99 chains must agree fully, however the work
        // is shared among threads.
        Assert.NotEqual(0, Assert.Single(chains.Skip(1).Select(Aside).Distinct()), 0.01f);
        // Twelve bones and an end would need 13 particles; the count stops at 10.
        Assert.Equal(10, tooLong[0].m_ParticleCount);
        Assert.Contains("Error: Springbone particle more than maxinum count.", Logged);
    }

    [Fact]
    public void Jobs_reach_other_threads()
    {
        var job = new Meeting();
        Workers.Run(job, 2, 1);
        Assert.True(job.Met);
    }

    sealed class Meeting : IParallelJob
    {
        int _come;
        public bool Met = true;

        public void Execute(int index)
        {
            Interlocked.Increment(ref _come);
            // Each index waits for the other. If one thread ran both in turn, the first would wait
            // out the 30 seconds and clear Met.
            if (!SpinWait.SpinUntil(() => Volatile.Read(ref _come) == 2, TimeSpan.FromSeconds(30))) Met = false;
        }
    }
}
