using System.Runtime.CompilerServices;
using Engine;
using EngineTests;
using VTPublic;

namespace ClientTests;

/// <summary>The grey screen and the sound that outlives its panel.</summary>
public class SceneServiceTests() : RunningClient(options => (options.PackagedFolder, options.Video, options.Width, options.Height) = (PackagedContent.Folder, Video.Offscreen, 64, 32))
{
    /// <summary>The middle of the left half, a picture on the canvas, and of the right one, which the camera fills.</summary>
    static (Color Interface, Color Scene) Look()
    {
        Step();
        Picture picture = App.TakePicture();
        return (picture.GetPixel(16, 16), picture.GetPixel(48, 16));
    }

    static bool IsGrey(Color color) => MathF.Abs(color.r - color.g) < 0.01f && MathF.Abs(color.g - color.b) < 0.01f;

    [Theory]
    [InlineData(true)]
    [InlineData(true, true)]
    [InlineData(false)]      // then only the interface turns grey
    public void Grey_screen_takes_the_colours_and_gives_them_back(bool withShader, bool hdr = false)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Clear, camera.Background, camera.Hdr) = (ClearFlags.Color, new Color(0.1f, 0.8f, 0.2f), hdr);
        var red = new SceneObject("Red").AddComponent<Image>();
        red.Color = Color.red;
        red.Transform.SetParent(new SceneObject("Canvas").AddComponent<Canvas>().Transform, keepPlace: false);
        (red.Transform.AnchorMin, red.Transform.AnchorMax, red.Transform.SizeDelta) = (Vector2.zero, new Vector2(0.5f, 1), Vector2.zero);

        (Color Interface, Color Scene) before = Look();
        Assert.False(IsGrey(before.Interface) || IsGrey(before.Scene));

        GreyScreenMgr.SceneCamera = camera;
        GreyScreenMgr.Instance.AddGreyShader();
        if (withShader) camera.Owner.GetComponent<GreyScreen>()!.curShader = Bundle.BuiltIn.Load<Shader>("Shader/Grey");
        GreyScreenMgr.IgreyStatus = 5;
        GreyScreenMgr.Instance.SetGreyScreen();
        (Color Interface, Color Scene) grey = Look();
        Assert.True(IsGrey(grey.Interface));
        Assert.Equal(withShader, IsGrey(grey.Scene));

        GreyScreenMgr.IgreyStatus = 0;
        GreyScreenMgr.Instance.SetGreyScreen();
        Assert.Equal(before, Look());
    }

    [Fact]
    public void Grey_screen_switches_itself_off_where_its_shader_fails()
    {
        using ContentFolder content = new ContentFolder().With("packages/effects/Broken.shader", "@pass Grey\nvoid main() { color = nonsense; }");
        var effect = new SceneObject("Camera").AddComponent<Camera>().Owner.AddComponent<GreyScreen>();
        effect.curShader = content.Open("effects").Load<Shader>("Broken");
        Step();
        Assert.False(effect.Enabled);
    }

    [Fact]
    public void Sound_goes_on_after_its_panel()
    {
        float loudest = 0;
        void Listen(float[] block) => loudest = block.Max(MathF.Abs);
        AudioOutput.Mixed += Listen;
        var panel = new SceneObject("Panel").AddComponent<AudioSource>();
        using ContentFolder content = new ContentFolder().With("packages/sounds/tone.ogg", File.ReadAllBytes(Tone()));
        panel.Clip = content.Open("sounds").Load<AudioClip>("tone");
        (panel.Volume, panel.Loop) = (0.5f, true);

        Assert.True(PublicGlobalAudioPlayer.Instance.LoadNewAudio(panel));
        PublicGlobalAudioPlayer.Instance.PlayCurrentAudio();
        EngineObject.Destroy(panel.Owner);
        Scene.Load("Login");
        Step(3, 0.1f);
        Assert.InRange(loudest, 0.1f, 0.5f);

        EngineObject.DestroyNow(PublicGlobalAudioPlayer.Instance.soundPlayer!);
        Step(3, 0.1f);
        Assert.Equal(0, loudest);
        AudioOutput.Mixed -= Listen;
    }

    static string Tone([CallerFilePath] string here = "") => Path.Combine(here, "../../../engine/audio/tone.ogg");
}
