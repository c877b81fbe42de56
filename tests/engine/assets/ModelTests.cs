/*
 * Takes the packed athlete through animation and skinning and compares the results with numbers
 * known for the model. The model comes from the packaged content shared by the tests, so each test
 * works on a copy of the loaded "Home" and leaves the asset itself alone. The last test packs a
 * folder of its own instead.
 */
using Engine;
using Q7B3.Res;

namespace EngineTests;

/// <summary>The game's own athlete, from its glTF files through the packer.</summary>
public sealed class ModelTests() : RunningEngine(new AppOptions { Video = Video.None, PackagedFolder = PackagedContent.Folder })
{
    static Bundle Models() => Bundle.Open(Path.Combine(PackagedContent.Folder, ResUtility.GetABPath(ResUtility.String2MD5("Model") + ".assetbundle")))!;

    [Theory]
    [InlineData("Smash", 0.6667f, 0.15f, 2.84f, 0.53f)]
    [InlineData("Lunge", 0.4f, 0.52f, 0.88f, 1.42f)]
    public void Strings_are_where_the_clip_says_at_its_contact(string stroke, float time, float x, float y, float z)
    {
        Bundle models = Models();
        SceneObject athlete = EngineObject.Copy(models.Load<SceneObject>("Home")!);
        // The clip carries its moment and point of contact, and the rest of the test checks that
        // the animation agrees with them.
        Assert.Equal(new ClipContact(time, new Vector3(x, y, z)), models.Load<AnimationClip>("Animations/" + stroke)!.Contact);

        athlete.GetComponent<Animator>()!.Play(stroke);
        // One step as long as the contact time brings the stroke from its start to the contact.
        App.Step(time);
        var racket = athlete.Transform.FindBelow("Racket")!.Owner.GetComponent<MeshRenderer>()!;
        // The strings are the mesh's second set of triangles. Distinct counts a corner shared by
        // several triangles once, so that it doesn't pull the average towards itself.
        Vector3[] strings = [.. racket.Mesh!.Triangles[1].Distinct().Select(corner => racket.Transform.PointToWorld(racket.Mesh.Vertices[corner]))];
        Assert.InRange(Vector3.Distance(strings.Aggregate((a, b) => a + b) / strings.Length, new Vector3(x, y, z)), 0, 0.05f);
    }

    [Fact]
    public void Skin_rests_in_its_bind_pose_and_follows_a_bone()
    {
        SceneObject athlete = EngineObject.Copy(Models().Load<SceneObject>("Home")!);
        var hair = athlete.Transform.Child<SkinnedMeshRenderer>("Hair");
        // Copied now, to show at the end that baking leaves the shared mesh as it was.
        Vector3[] rest = [.. hair.Mesh!.Vertices];
        Transform head = athlete.Transform.FindBelow("head")!;
        Matrix bind = hair.Mesh.BindPoses[Array.IndexOf(hair.Bones, head)];
        // A bind pose leads from the mesh to the bone, so its inverse puts the origin where the
        // head rests, at head height.
        Assert.InRange(bind.Inverse().Point(default).y, 1.2f, 1.7f);

        Mesh before = new(), after = new();
        hair.Bake(before);
        (athlete.Transform.Position, athlete.Transform.EulerAngles) = (new(5, 0, 5), new(0, 90, 0));
        // The athlete has moved and turned as a whole, which must not show in the baked mesh; the
        // head's lift by 1 must, and a turn about the vertical axis leaves "up" unchanged.
        head.Position += Vector3.up;
        hair.Bake(after);
        Assert.All(before.Vertices.Zip(after.Vertices), pair => Assert.InRange(Vector3.Distance(pair.First + Vector3.up, pair.Second), 0, 0.001f));
        Assert.InRange(Vector3.Distance(hair.Bounds.Center, head.Position), 0, 0.3f);
        Assert.Equal(rest, hair.Mesh.Vertices);
    }

    [Fact]
    public void Damaged_model_is_a_fault_of_the_content()
    {
        using ContentFolder folder = new ContentFolder().With("packages/a/Broken.glb", "glTF and no more");
        Assert.StartsWith("packages/a/Broken.glb(1): this is no model that can be read", Assert.Single(folder.Pack(out _)));
    }
}
