/*
 * Checks small helpers one at a time, mostly on scene objects built in the test. Where a component
 * reads its neighbours or its lists on waking, the object is created inactive, filled and then
 * switched on. The camera test is the one that runs frames, since cart, target group and camera
 * rig act on one another there.
 */
using Engine;
using Q7B3.Extensions;
using Q7B3.UI;

namespace ClientTests;

/// <summary>The records and helpers through which the game logic reaches characters, cameras and timelines.</summary>
public sealed class AnimationHelperTests : RunningClient
{
    [Fact]
    public void Solo_animation_begins_with_the_idle_clip_of_its_template()
    {
        var view = new SceneObject("View") { Active = false };
        AnimationClip open = new(), idle = new();
        // The idle clip stands second, so it must be found by its animationType of 10 and not by
        // its place.
        view.AddComponent<UILink>().UIAnimationWithAnimatorComClips = [new() { animationType = 3, clip = open }, new() { animationType = 10, clip = idle }];
        var solo = view.AddComponent<B3UISoloAnimation>();
        view.Active = true;

        Assert.Same(idle, solo.Clip);
        Assert.Null(new SceneObject("Bare").AddComponent<B3UISoloAnimation>().defaultClip);
    }

    [Fact]
    public void Clips_are_sorted_by_their_ends()
    {
        // The ends are 0 + 3, 0.5 + 0.5 and 0.2 + 1.8, in an order that sorting by start would not
        // give.
        var track = new B3ControlTrack { Clips = [new() { Duration = 3 }, new() { Start = 0.5, Duration = 0.5 }, new() { Start = 0.2, Duration = 1.8 }] };

        Assert.Equal([1, 2, 3], track.GetOrderClips(isDescending: false).Select(clip => clip.End));
        Assert.Equal([3, 2, 1], track.GetOrderClips(isDescending: true).Select(clip => clip.End));
        // The track's own list keeps its order; the sorted clips are a separate result.
        Assert.Equal(3, track.Clips[0].End);
    }

    /// <summary>
    /// The ways from (-1, 0, -1) and (1, 0, -1) to the target add up to x 0 and z 2. The height of
    /// 5 is dropped, and the rest has length 1 after normalising.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, -1)]
    public void Common_way_lies_on_the_ground(bool isInverse, float ahead) =>
        Assert.Equal(new Vector2(0, ahead), MathExtension.CalcResultantVectorToSameDestNormalized(new(0, 5, 0), new(-1, 0, -1), new(1, 0, -1), isInverse));

    [Fact]
    public void Camera_rides_a_cart_looks_at_a_group_and_takes_the_last_yaw()
    {
        var cart = new SceneObject("Cart").AddComponent<Q7B3.CameraRigTimelineCart>();
        cart.Path = new SceneObject("Path").AddComponent<DollyPath>();
        (cart.Path.Points, cart.Speed) = ([Vector3.zero, Vector3.right, new(1, 0, 1)], 10);

        var group = new SceneObject("Group").AddComponent<TargetGroup>();
        Transform near = new SceneObject("Near").Transform, far = new SceneObject("Far").Transform;
        (near.Position, far.Position, group.Members) = (new Vector3(1, 0, 2), new Vector3(1, 0, 6), new TargetGroup.Member[2]);
        group.UpdateMember(0, near, 3, 0);
        group.UpdateMember(1, near, 1, 0);
        // Changes the target but keeps the weight of 1. With weights 3 and 1 the centre lies at z
        // = (3 * 2 + 1 * 6) / 4 = 3.
        group.UpdateMemberTarget(1, far);
        // Indexes outside the two members, here -1 and 2, are ignored without an exception.
        group.UpdateMember(-1, far, 9, 9);
        group.UpdateMemberTarget(2, far);

        var view = new SceneObject("View").AddComponent<VirtualCamera>();
        (view.Follow, view.FollowOffset, view.LookAt) = (cart.Transform, Vector3.up * 2, group.Transform);
        var handler = view.Owner.AddComponent<CameraRigPostHandler>();
        handler.OnAimRotYPostEvent += () => 10;
        // With two handlers on the event the value of the last one counts, so the yaw is 70 and
        // not 10.
        handler.OnAimRotYPostEvent += () => 70;
        Transform camera = new SceneObject("Camera").AddComponent<Camera>().Owner.AddComponent<CameraRig>().Transform;
        Step(60);

        Assert.Equal(new Vector3(1, 0, 3), group.Transform.Position);
        // The cart has stopped at the end of its path, (1, 0, 1), and the camera rides 2 above it.
        Assert.Equal(new Vector3(1, 2, 1), camera.Position);
        // The group is 2 lower and 2 ahead, which gives the pitch of 45.
        Assert.Equal(0, Quaternion.Angle(Quaternion.Euler(45, 70, 0), camera.Rotation), 0.1f);
    }

    [Fact]
    public void Model_finds_its_hooks_by_name_and_takes_none_twice()
    {
        var model = new SceneObject("Model") { Active = false }.AddComponent<ModelLink>();
        SceneObject first = new("hand"), second = new("hand");
        model.AddLink(first);
        model.AddLink(second);
        // Adding the same object again is refused with an error, while a second object of the same
        // name is kept and wins the lookup.
        model.AddLink(first);
        model.Owner.Active = true;

        Assert.Same(second, model.GetBodyHookObject("hand"));
        Assert.Equal(2, model.bodyHooks.Count);
        Assert.Single(Logged, "Error: 已经添加了重复项!");
    }
}
