/*
 * Checks which collider a ray meets first and what triggers tell their listeners. New places an
 * object with one collider, Hit turns the result of a cast into a name, or an empty text for a
 * miss, and Listener notes + for a collider that enters and - for one that leaves. Casts see a
 * collider that was moved, scaled or switched off without a step, while trigger events are noted
 * only after frames have run.
 */
using Engine;

namespace EngineTests;

public sealed class PhysicsTests : RunningEngine
{
    sealed class Listener : Component, ITrigger
    {
        public readonly List<string> Heard = [];
        public void OnTriggerEnter(Collider other) => Heard.Add($"+{other.Name}");
        public void OnTriggerExit(Collider other) => Heard.Add($"-{other.Name}");
    }

    static T New<T>(string name, Vector3 at, Vector3 angles = default) where T : Collider
    {
        var made = new SceneObject(name);
        (made.Transform.Position, made.Transform.EulerAngles) = (at, angles);
        return made.AddComponent<T>();
    }

    static string Hit(Vector3 from, Vector3 direction, float length = float.PositiveInfinity)
    {
        Collider? hit = Physics.Cast(new() { Origin = from, Direction = direction }, length);
        return hit == null ? "" : hit.Name;
    }

    [Fact]
    public void Ray_meets_the_first_shape()
    {
        New<BoxCollider>("Far", new(0, 0, 10));
        // Turned by 45 degrees, the box reaches half its diagonal, 0.707, to either side: up to x
        // = 3.707, between the rays at 3.6 and 3.8.
        New<BoxCollider>("Turned", new(3, 0, 5), new(0, 45, 0));
        // A sphere stays round under an uneven scale and takes the largest factor: 0.5 * 4 is a
        // radius of 2, also along x, where the rays at 1.9 and 2.1 test it.
        New<SphereCollider>("Ball", new(0, 5, 5)).Transform.LocalScale = new(1, 4, 1);
        BoxCollider near = New<BoxCollider>("Near", new(0, 0, 5));
        near.Transform.LocalScale = new(1, 1, 0.5f);

        Assert.Equal("Near", Hit(Vector3.zero, Vector3.forward * 3));
        // The front of the near box is at 5 - 0.25 = 4.75, just out of reach here and within reach
        // of 4.8.
        Assert.Equal("", Hit(Vector3.zero, Vector3.forward, 4.7f));
        Assert.Equal("Near", Hit(Vector3.zero, Vector3.forward, 4.8f));
        Assert.Equal("", Hit(Vector3.zero, Vector3.back));
        Assert.Equal("Far", Hit(new(0, 0, 5), Vector3.forward));    // from inside the near one
        Assert.Equal("Turned", Hit(new(3.6f, 0, 0), Vector3.forward));
        Assert.Equal("", Hit(new(3.8f, 0, 0), Vector3.forward));
        Assert.Equal("Ball", Hit(new(1.9f, 5, 0), Vector3.forward));
        Assert.Equal("", Hit(new(2.1f, 5, 0), Vector3.forward));

        near.Enabled = false;
        Assert.Equal("Far", Hit(Vector3.zero, Vector3.forward));
        near.Enabled = true;
        // A box scaled to nothing must not stop a ray.
        near.Transform.LocalScale = Vector3.zero;
        Assert.Equal("Far", Hit(Vector3.zero, Vector3.forward));
    }

    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(3, 3, false)]    // in the notch
    [InlineData(3, 1, true)]
    [InlineData(-1, 1, false)]
    public void Polygon_takes_points_and_rays(float x, float y, bool inside)
    {
        PolygonCollider corner = New<PolygonCollider>("Corner", new(10, 0, 5));
        // An L shape in the object's own units, so (3, 3) is in the corner cut out of it although
        // it is within the outer bounds.
        corner.Points = [new(0, 0), new(4, 0), new(4, 2), new(2, 2), new(2, 4), new(0, 4)];
        // The z of 77 is far from the shape: Contains looks at x and y only.
        Assert.Equal(inside, corner.Contains(new(10 + x, y, 77)));
        Assert.Equal(inside ? "Corner" : "", Hit(new(10 + x, y, 0), Vector3.forward));
    }

    [Fact]
    public void Trigger_tells_both_sides_who_comes_and_goes()
    {
        BoxCollider gate = New<BoxCollider>("Gate", Vector3.zero);
        gate.IsTrigger = true;
        New<BoxCollider>("Wall", new(0.9f, 0, 0));    // solid ones do not hear of each other
        SphereCollider ball = New<SphereCollider>("Ball", new(1, 1, 0));
        Listener ofGate = gate.Owner.AddComponent<Listener>(), ofBall = ball.Owner.AddComponent<Listener>();

        Step();
        Assert.Equal(["+Wall"], ofGate.Heard);    // the ball passes the corner by

        // The gate's corner is at (0.5, 0.5) and the ball's radius is 0.5. From (1, 1) the
        // distance is 0.707, from here 0.424, so they now touch; the further steps must not tell
        // of it again.
        ball.Transform.Position = new(0.8f, 0.8f, 0);
        Step(3);
        Assert.Equal(["+Wall", "+Ball"], ofGate.Heard);
        Assert.Equal(["+Gate"], ofBall.Heard);

        ball.Transform.Position = new(9, 9, 0);
        // While game time stands still no leaving is told; it comes with the first frame after
        // time runs again.
        Clock.Scale = 0;
        Step();
        Assert.Single(ofBall.Heard);
        Clock.Scale = 1;
        Step();
        Assert.Equal(["+Gate", "-Gate"], ofBall.Heard);

        // A destroyed collider is told as leaving too, and its name can still be read then.
        EngineObject.Destroy(Scene.Find("Wall"));
        Step(2);
        Assert.Equal(["+Wall", "+Ball", "-Ball", "-Wall"], ofGate.Heard);
    }

    [Theory]
    [InlineData(1.2f, 0, true)]      // the corner of the turned box reaches 0.707
    [InlineData(1.3f, 0, false)]
    [InlineData(0.8f, 0.8f, true)]
    [InlineData(0.9f, 0.9f, false)]
    public void Turned_boxes_touch_by_their_true_shape(float x, float y, bool touch)
    {
        New<BoxCollider>("Gate", Vector3.zero).IsTrigger = true;
        Listener listener = New<BoxCollider>("Turned", new(x, y, 0), new(0, 0, 45)).Owner.AddComponent<Listener>();
        Step();
        // At (0.9, 0.9) the upright bounds of the two boxes overlap, but along the diagonal the
        // corner's 0.707 and the turned side's 0.5 reach 1.207, less than the 1.273 between the
        // centres. At (0.8, 0.8) that is 1.131, so they touch.
        Assert.Equal(touch ? ["+Gate"] : [], listener.Heard);
    }
}
