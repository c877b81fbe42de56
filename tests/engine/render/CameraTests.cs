/*
 * Builds small scenes from template text, renders them offscreen at 200 x 100 pixels and compares
 * single pixels with expected colours. The constructor fills Assets with the mesh, materials and
 * texture that the templates refer to by name, so it has to run before anything is read. Add then
 * copies the objects into the scene, and Shows steps one frame and compares places counted from
 * the middle of the screen. Shadows, fog, nested rendering and mirrored cameras have tests of
 * their own, since they need settings or callbacks that a template does not give.
 */
using Engine;

namespace EngineTests;

public class CameraTests : DrawnCanvas
{
    public CameraTests()
    {
        // One unit wide, with its front towards the camera
        Assets["Plate"] = new Mesh
        {
            Vertices = [new(-0.5f, -0.5f), new(-0.5f, 0.5f), new(0.5f, 0.5f), new(0.5f, -0.5f)],
            Normals = [new(0, 0, -1), new(0, 0, -1), new(0, 0, -1), new(0, 0, -1)],
            Triangles = [[0, 1, 2, 0, 2, 3]],
        };
        // Unlit colours reach the screen unchanged, so a red or blue pixel tells which plate is
        // seen there. Dull is white and takes light, so its pixels show how much light arrives.
        AddMaterial("Red", "Unlit", Color.red);
        AddMaterial("Blue", "Unlit", Color.blue);
        AddMaterial("Dull", "Lit", Color.white);
        // AddMaterial hands the material back so that its shader can be exchanged here; the
        // half-transparent black set as _Color still goes to the new shader.
        AddMaterial("Glass", "Unlit", new Color(0, 0, 0, 0.5f)).Shader = Glass();
        Assets["View"] = new RenderTexture(new TargetFormat { Width = 100, Height = 100, DepthBits = 24, Format = PixelFormat.Srgb8 });
        // With no ambient light a Dull surface that no lamp reaches is exactly #000000, and the
        // expected values come from the lights alone.
        Rendering.Ambient = Color.black;
    }

    Material AddMaterial(string name, string shader, Color color)
    {
        var material = new Material(BuiltInAssets.Load<Shader>("Shader/" + shader));
        material.Values.Set("_Color", color);
        Assets[name] = material;
        return material;
    }

    /// <summary>
    /// Blending black with alpha 0.5 halves what is already drawn. Over a fully lit white plate
    /// that leaves 0.5 in linear light, which is stored as 188, the #bcbcbc of the Glass row.
    /// </summary>
    static Shader Glass() => new(new ShaderFile("Glass", """
        uniform vec4 _Color;
        @pass Color blend=alpha depth=test queue=3000 cull=off
        @vertex
        void main() { gl_Position = _ToClip * vec4(position, 1); }
        @fragment
        void main() { color = _Color; }
        """, new Faults()));

    // 10 pixels a unit
    const string Eye = "Eye  position=0,0,-5\n  + Camera  flat=true  flatSize=5  clear=Color  background=#00ff00";

    /// <summary>
    /// At 10 pixels a unit the 20 x 10 plate A fills the 200 x 100 screen as a wall at depth 2, and
    /// the red plate B stands 2 units before it to throw the shadow. The leading | lets the text be
    /// appended to Eye.
    /// </summary>
    const string Wall = "|A  position=0,0,2  scale=20,10,1\n  + MeshRenderer  mesh=Plate  materials=Dull|B\n  + MeshRenderer  mesh=Plate  materials=Red";
    /// <summary>
    /// Light rising at 45 degrees climbs 2 units on its 2 units of way from plate to wall, so the
    /// shadow's middle is 20 pixels up, at 0,20. The lit wall gets cos 45 = 0.707 of the light,
    /// which is stored as 219, or #db.
    /// </summary>
    const string Tilted = Wall + "|Sun  rotation=-45,0,0\n  + Light  isSun=true  shadowStrength=1", TiltedPixels = "0,0=#ff0000 0,20=#000000 0,-20=#dbdbdb 20,20=#dbdbdb";

    /// <summary>
    /// Objects are parted by |, pixels by spaces. In the first row a plate of 2 units at 2,1 covers
    /// 10 to 30 across and 0 to 20 upwards, so 11 and 29 hit it while 9 and 31 miss. A lamp 2 units
    /// before the plate doubles its shadow on the wall to 10 pixels each way: 8 is dark, 12 is lit.
    /// Moved to x=3, the lamp throws the shadow's middle to x=-3, thus pixel -30.
    /// </summary>
    [Theory]
    [InlineData(Eye + "|A  position=2,1,0  scale=2,2,2\n  + MeshRenderer  mesh=Plate  materials=Red", "11,1=#ff0000 29,19=#ff0000 9,10=#00ff00 31,10=#00ff00")]
    // The nearer one hides the other, whoever is drawn first
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Red|B  position=0,0,1  scale=2,2,2\n  + MeshRenderer  mesh=Plate  materials=Blue", "0,0=#ff0000 8,0=#0000ff")]
    // Seen from behind there is nothing
    [InlineData(Eye + "|A  rotation=0,180,0\n  + MeshRenderer  mesh=Plate  materials=Red", "0,0=#00ff00")]
    // Half of the light is more than half of the stored value
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Dull|Sun\n  + Light  isSun=true", "0,0=#ffffff")]
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Dull|Sun  rotation=60,0,0\n  + Light  isSun=true", "0,0=#bcbcbc")]
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Dull|Lamp  position=0,0,-5\n  + Light  color=#ff0000", "0,0=#890000")]
    [InlineData(Eye + "|A  position=0,0,1  scale=2,2,2\n  + MeshRenderer  mesh=Plate  materials=Dull|B\n  + MeshRenderer  mesh=Plate  materials=Glass|Sun\n  + Light  isSun=true", "8,0=#ffffff 0,0=#bcbcbc")]
    // From a tilted sun the near plate throws its shadow upwards
    [InlineData(Eye + Tilted, TiltedPixels)]
    // A lamp to all sides: behind the plate, and far above and beside it
    [InlineData(Eye + Wall + "|Lamp  position=0,0,-2\n  + Light  shadowStrength=1", "0,0=#ff0000 8,0=#000000 0,-8=#000000 12,0=#9a9a9a")]
    [InlineData(Eye + Wall + "|Lamp  position=0,-3,-2\n  + Light  shadowStrength=1", "0,0=#ff0000 0,30=#000000 8,36=#000000 12,30=#373737")]
    [InlineData(Eye + Wall + "|Lamp  position=3,0,-2\n  + Light  shadowStrength=0.5", "0,0=#ff0000 -30,0=#292929 -30,12=#393939")]
    [InlineData("Eye  position=0,0,-5\n  + Camera  flat=true  clear=Color  layers=UI|A\n  + MeshRenderer  mesh=Plate  materials=Red|B  position=2,0,0  layer=UI\n  + MeshRenderer  mesh=Plate  materials=Blue", "0,0=#000000 20,0=#0000ff")]
    // Each has its part of the screen; the later one keeps what it does not cover
    [InlineData("Left\n  + Camera  clear=Color  background=#ff0000  viewport=0,0,0.5,1|Right\n  + Camera  clear=Color  background=#0000ff  viewport=0.5,0,0.5,0.5  depth=1", "-50,20=#ff0000 50,-20=#0000ff 50,20=#000000")]
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Red|Over  position=0,0,-5\n  + Camera  flat=true  clear=Depth  depth=1  layers=UI|B  position=0,0,3  layer=UI  scale=0.5,0.5,1\n  + MeshRenderer  mesh=Plate  materials=Blue", "0,0=#0000ff 4,4=#ff0000 9,0=#00ff00")]
    // Half floats and back
    [InlineData("Eye  position=0,0,-5\n  + Camera  flat=true  clear=Color  background=#804020  hdr=true|A\n  + MeshRenderer  mesh=Plate  materials=Red", "0,0=#ff0000 20,0=#804020")]
    // A lit mesh in a texture, shown upright on a canvas
    [InlineData(Eye + "  target=View|A  position=0,2,0  scale=2,2,1\n  + MeshRenderer  mesh=Plate  materials=Dull|Sun  rotation=60,0,0\n  + Light  isSun=true|Top\n  + Canvas\n  B  size=50,50  at=50,0\n    + RawImage  texture=View",
        "50,10=#bcbcbc 50,-10=#00ff00 0,0=#000000")]
    // Shown in the same frame, though its camera comes later
    [InlineData("Eye\n  + Camera  clear=Color\n  Top\n    + Canvas  camera=Eye\n    A  size=50,50\n      + RawImage  texture=View|Late\n  + Camera  clear=Color  background=#ff0000  target=View  depth=1", "0,0=#ff0000")]
    [InlineData("Eye\n  + Camera  clear=Color  viewport=0.5,0,0.5,1\n  Top\n    + Canvas  camera=Eye\n    A  size=50,50\n      + Image", "30,0=#ffffff 70,0=#ffffff 80,0=#000000 20,0=#000000")]
    // A half-transparent plate over a scene is blended as it was drawn; in linear light both would be lighter
    [InlineData(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Red|Top\n  + Canvas\n  B  size=50,50\n    + Image  color=#00000080", "0,0=#7f0000 15,0=#007f00 30,0=#00ff00")]
    public void Camera_sees(string objects, string pixels)
    {
        Add(objects);
        Shows(pixels);
    }

    void Add(string objects)
    {
        // Each part is a template of its own and is copied without a parent, so it stands in the
        // scene and not on the canvas.
        foreach (string each in objects.Split('|')) EngineObject.Copy(Read(each));
    }

    /// <summary>
    /// Has a second camera drawn from within the drawing of the first. The field behind must be set
    /// before the next frame, as the callback uses it unchecked.
    /// </summary>
    sealed class Mirror : Component, IBeforeDraw
    {
        public Camera? behind;

        public void OnBeforeDraw(Camera camera)
        {
            // The second camera sees the same plate and so calls this method again; without the
            // comparison the two would call each other without end.
            if (camera != behind) behind!.RenderNow();
        }
    }

    [Fact]
    public void Object_that_is_about_to_be_drawn_may_have_another_camera_drawn()
    {
        // Behind is switched off, so it draws only through RenderNow, and it draws into View. The
        // screen must therefore look as if the eye had drawn alone.
        Add(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Red|Behind  position=0,0,-5\n  + Camera  enabled=false  target=View");
        SceneObject plate = Scene.Find("A")!;
        plate.AddComponent<Mirror>().behind = Scene.Find("Behind")!.GetComponent<Camera>();
        Shows("0,0=#ff0000 20,0=#00ff00");
    }

    [Fact]
    public void Shadows_worked_out_beforehand_look_the_same()
    {
        // The scene and the pixels are those of the Tilted row above, so both ways of getting
        // shadows are held to the same values.
        Rendering.ResolvesShadows = true;
        Add(Eye + Tilted);
        Shows(TiltedPixels);
    }

    [Fact]
    public void Fog_hides_what_is_far()
    {
        (Rendering.Fog, Rendering.FogColor, Rendering.FogStart, Rendering.FogEnd) = (true, Color.blue, 5, 15);
        // A is 5 units from the eye, just where the fog starts, and stays black for want of light.
        // B is 25 away, beyond the end at 15, and is wholly the fog's blue.
        Add(Eye + "|A\n  + MeshRenderer  mesh=Plate  materials=Dull|B  position=2,0,20\n  + MeshRenderer  mesh=Plate  materials=Dull");
        Shows("0,0=#000000 20,0=#0000ff");
    }

    [Fact]
    public void Own_materials_keep_their_places_and_outlive_the_object()
    {
        Add("A\n  + MeshRenderer  mesh=Plate");
        var renderer = Scene.FindComponent<MeshRenderer>()!;
        // The empty first place must stay, or the red material would no longer be found at index
        // 1.
        renderer.SharedMaterials = [null, (Material)Assets["Red"]];
        // Materials gives the renderer a material of its own, so the blue must not reach the
        // shared asset: its x, the red part, is still 1 below.
        renderer.Materials[1]!.Values.Set("_Color", Color.blue);
        Assert.Equal(1, ((Material)Assets["Red"]).Values.GetVector("_Color").x);

        MeshRenderer copy = EngineObject.Copy(renderer);
        // The copy has to keep the changed material when the renderer it came from is gone; z is
        // the blue part.
        EngineObject.DestroyNow(renderer.Owner);
        Assert.Equal(1, copy.SharedMaterials[1]!.Values.GetVector("_Color").z);
    }

    [Fact]
    public void Mirror_is_drawn_before_each_camera()
    {
        Add(Eye + "|A  position=0,2,0\n  + MeshRenderer  mesh=Plate  materials=Red|Mirror\n  + Camera  enabled=false  target=View  clear=Color  background=#0000ff");
        // Relies on the eye being found first, as it was added first.
        Camera eye = Scene.FindComponents<Camera>()[0], mirror = Scene.FindComponents<Camera>()[1];
        Matrix flip = Matrix.Identity;
        // Turns the sign of y, so the plate at y=2 is seen by the mirror camera at y=-2.
        flip[1, 1] = -1;
        List<Camera> announced = [];
        void Draw(Camera camera)
        {
            // Noting each camera shows that RenderNow raises no BeforeRender of its own; if it
            // did, Draw would call itself again and again.
            announced.Add(camera);
            (mirror.View, mirror.Projection) = (camera.View * flip, camera.Projection);
            // A mirroring view reverses the winding of the triangles, so without this the plate's
            // front would be dropped as its back. It is set back before the eye draws its own
            // picture.
            Rendering.InvertCulling = true;
            mirror.RenderNow();
            Rendering.InvertCulling = false;
        }

        Camera.BeforeRender += Draw;
        Step();
        // The event is static, so the handler must go, or it would also run in the later frame of
        // Shows and in other tests.
        Camera.BeforeRender -= Draw;
        Assert.Equal([eye], announced);
        // Stretched over the whole screen, the texture keeps its height of 100, so the mirrored
        // plate at y=-2 appears at pixel -20.
        Make("B  size=200,100\n  + RawImage  texture=View");
        Shows("0,-20=#ff0000 0,20=#0000ff");
    }
}
