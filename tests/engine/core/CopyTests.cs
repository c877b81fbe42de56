/*
 * Checks what EngineObject.Copy carries over from components, scene objects, templates, assets,
 * pictures and sprites, and how a destroyed object compares with null. Storage supplies the fields
 * to copy. Each test gets a small scene: Top with a Storage, a child below it and an object
 * outside, so that references into the copied tree can be told from those that leave it. Tests
 * about hooks read the static list Probe.Calls, which has to be cleared first.
 */
using Engine;

namespace EngineTests;

/// <summary>One field of each kind that is stored, and some that are not.</summary>
public class Storage : Component
{
    [Stored]
    public class Row
    {
        public string Name = "";
        public Component? Link;
        public List<Row> Below = [];
        /// <summary>
        /// Left out of the copy, so a copied Row shows the value its own constructor gave it.
        /// </summary>
        [NotStored] public string Cache = "made by the constructor";
    }

    [Stored]
    public struct Pair
    {
        public int Number;
        public SceneObject? Object;
    }

    public int Number;
    public float? Maybe;
    public string? Text;
    public Vector3[] Points = [];
    public Curve? Curve;
    public Component? Link;
    public Component? Outside;
    /// <summary>
    /// The field cannot be assigned in ordinary code after construction, yet the contents of its
    /// Row have to reach the copy.
    /// </summary>
    public readonly Row Fixed = new();
    public Row? Free;
    public List<Component?> Links = [];
    public Pair[] Pairs = [];
    [NotStored] public int Left;
    public Action? Callback;
    /// <summary>
    /// Private fields are copied only with this mark; _hidden lacks it and stays 0 in the copy. The
    /// properties below just let the test reach both.
    /// </summary>
    [Stored] int _own;
    int _hidden;

    public int Own { get => _own; set => _own = value; }
    public int Hidden { get => _hidden; set => _hidden = value; }

    public string? SeenWhenCreated;
    /// <summary>
    /// Notes what the fields hold at the moment of the hook, which shows whether a copy is filled
    /// in before OnCreated runs.
    /// </summary>
    protected internal override void OnCreated() => SeenWhenCreated = $"{Text} {Link}";
}

public sealed class CopyTests : RunningEngine
{
    readonly Storage _original = new SceneObject("Top").AddComponent<Storage>();
    readonly Component _child;
    readonly Component _outside = new SceneObject("Outside").AddComponent<Probe>();

    /// <summary>
    /// Needs _original, which a field initialiser may not read, so the child is made here.
    /// </summary>
    public CopyTests() => _child = new SceneObject("Child", _original.Transform).AddComponent<Probe>();

    [Fact]
    public void Copy_takes_over_stored_fields_and_its_references_stay_inside()
    {
        _original.Number = 7;
        _original.Maybe = 0.5f;
        _original.Text = "text";
        _original.Points = [Vector3.one];
        _original.Curve = Curve.Linear(0, 0, 1, 1);
        _original.Link = _child;
        _original.Outside = _outside;
        _original.Fixed.Name = "fixed";
        _original.Fixed.Cache = "run time";
        _original.Free = new() { Name = "free", Link = _child, Below = [new() { Link = _child }] };
        _original.Links = [_child, null, _outside];
        _original.Pairs = [new() { Number = 3, Object = _child.Owner }];
        _original.Left = 1;
        _original.Callback = () => { };
        _original.Own = 2;
        _original.Hidden = 3;

        Storage copy = EngineObject.Copy(_original);
        // Copying a component copies its scene object and all below it, so the copied child is the
        // first below the copy.
        Component child = copy.Transform[0].Owner.GetComponent<Probe>()!;

        Assert.False(ReferenceEquals(child, _child));
        Assert.Equal((7, 0.5f, "text", 2), (copy.Number, copy.Maybe, copy.Text, copy.Own));
        Assert.Equal((0, 0, null), (copy.Left, copy.Hidden, copy.Callback));
        // Link pointed into the copied tree and now leads to the copied child; Outside did not,
        // and keeps its target.
        Assert.True(copy.Link == child && copy.Outside == _outside);
        Assert.True(copy.Free!.Link == child && copy.Free.Below[0].Link == child && copy.Pairs[0].Object == child.Owner);
        Assert.Equal([child, null, _outside], copy.Links);
        Assert.Equal(("fixed", "made by the constructor", "free", 3), (copy.Fixed.Name, copy.Fixed.Cache, copy.Free.Name, copy.Pairs[0].Number));
        // Both the text and the redirected link were in place before OnCreated was called.
        Assert.Equal("text Child (Probe)", copy.SeenWhenCreated);

        // Changes to the original after copying must not show in the copy: it keeps its own array,
        // its own curve with two keys and its own Row.
        _original.Points[0] = Vector3.zero;
        _original.Curve.Remove(0);
        _original.Free.Name = "changed";
        Assert.Equal((1, 2, "free"), (copy.Points[0].x, copy.Curve!.Count, copy.Free.Name));
    }

    [Fact]
    public void Copy_stands_at_the_same_local_place_below_its_parent()
    {
        _original.Transform.LocalPosition = new(1, 2, 3);
        _original.Owner.Layer = 5;
        _child.Enabled = false;
        _outside.Transform.Position = new(10, 0, 0);
        SceneObject copy = EngineObject.Copy(_original.Owner, _outside.Transform);
        // The local place is kept, not the world place: (1, 2, 3) below a parent at (10, 0, 0)
        // stands at (11, 2, 3).
        Assert.True(copy.Transform.Parent == _outside.Transform && copy.Transform.Position == new Vector3(11, 2, 3));
        Assert.Equal((5, false, "Top"), (copy.Layer, copy.Transform[0].Owner.GetComponent<Probe>()!.Enabled, copy.Name));
    }

    [Fact]
    public void Template_gets_no_hooks_until_a_copy_lives()
    {
        Probe.Calls.Clear();
        var template = SceneObject.NewTemplate("Template");
        template.AddComponent<Probe>();
        SceneObject.NewTemplate("Below", template.Transform).AddComponent<Probe>();
        template.Active = false;
        Assert.Empty(Probe.Calls);
        Assert.True(Scene.Find("Template") == null);

        SceneObject copy = EngineObject.Copy(template);
        // The copy takes over the inactive state of the template, so its hooks wait until Active
        // is set. Then the whole tree is created before any of it is enabled.
        Assert.Empty(Probe.Calls);
        copy.Active = true;
        Assert.Equal(["Template.created", "Below.created", "Template.enabled", "Below.enabled"], Probe.Calls);
        // A living object may not be put below a template.
        Assert.Throws<InvalidOperationException>(() => copy.Transform.SetParent(template.Transform));
    }

    sealed class Settings : DataAsset
    {
        public int Number;
        public Component? Link;
    }

    [Fact]
    public void Asset_is_copied_by_its_fields()
    {
        var settings = new Settings { Name = "Settings", Number = 4, Link = _child };
        Settings copy = EngineObject.Copy(settings);
        // Link leads outside the asset, so the copy refers to the same component.
        Assert.Equal(("Settings", 4, true), (copy.Name, copy.Number, copy.Link == _child));
        Assert.False(copy == settings);
    }

    [Fact]
    public void Pictures_and_sprites_are_copied()
    {
        var picture = new Picture(2, 1) { Name = "P", Smooth = false };
        picture.SetPixel(1, 0, Color.red);
        Picture copy = EngineObject.Copy(picture);
        // Painted blue after the copy was made; the copy still reads a red of 1, so it owns its
        // pixels.
        picture.SetPixel(1, 0, Color.blue);
        Assert.Equal(("P", false, 1), (copy.Name, copy.Smooth, copy.GetPixel(1, 0).r));

        Sprite sprite = EngineObject.Copy(new Sprite(picture, new Rect(0, 0, 1, 1), Vector2.zero, border: new Vector4(1, 0, 0, 0)));
        // A copied sprite goes on using the same picture and does not copy it.
        Assert.Equal((true, 1, 1), (sprite.Texture == picture, sprite.Rect.width, sprite.Border.x));
    }

    [Fact]
    public void Destroyed_counts_as_null_wherever_it_is_asked()
    {
        object generic = _child;
        EngineObject.Destroy(_child.Owner);
        // Destroy takes effect only when the frame runs, so until Step the child still counts as
        // alive.
        Assert.True(_child != null && _child);
        Step();
        // On a variable of type object, == would compare plain references and miss the
        // destruction, hence IsAlive. Free is null here, so the last comparison sets the destroyed
        // child against a null Component.
        Assert.True(_child == null && !_child && !EngineObject.IsAlive(generic) && _child == _original.Free?.Link);
        Assert.Equal("Child (Probe)", _child!.ToString());
        // Switching a destroyed object off is allowed and does nothing that throws, while adding
        // to it or copying it throws.
        _child.Owner.Active = false;
        Assert.Throws<InvalidOperationException>(() => _child.Owner.AddComponent<Probe>());
        Assert.Throws<ArgumentNullException>(() => EngineObject.Copy(_child));
        // A Transform cannot be destroyed by itself, even on a living object.
        Assert.Throws<InvalidOperationException>(() => EngineObject.Destroy(_original.Transform));
    }
}
