using Desktop.Samples;
using Engine;
using EngineTests;

namespace ClientTests;

/// <summary>A sample scene, opened as the program does, at half its size.</summary>
public abstract class SceneTest : RunningClient
{
    readonly string _scene;

    protected SceneTest(string scene, Video video = Video.Offscreen) : base(options => Choose(options, video))
    {
        _scene = scene;
        Open();
    }

    static void Choose(AppOptions options, Video video)
    {
        options.PackagedFolder = PackagedContent.Folder;
        options.Video = video;
        options.Width = 667;
        options.Height = 375;
        options.BatchMode = true;
    }

    void Open()
    {
        SampleScene.Open(_scene);
        Step(3);
    }

    /// <summary>Ends the client and opens the scene again.</summary>
    protected void OpenAgain(Video video)
    {
        Start(options => Choose(options, video));
        Open();
    }

    protected static T Get<T>(string path) where T : class => Scene.Find(path)!.GetComponent<T>()!;

    protected static Picture Shoot()
    {
        Step();
        return App.TakePicture();
    }

    /// <summary>How many pixels of an object differ, in parts of all.</summary>
    protected static float Difference(Picture one, Picture other, string path)
    {
        var corners = new Vector3[4];
        Scene.Find(path)!.Transform.GetCorners(corners);
        int all = 0, different = 0;
        for (int x = (int)corners[0].x; x < corners[2].x; x++)
            for (int y = (int)corners[0].y; y < corners[2].y; y++, all++)
                if (one.GetPixel(x, y) != other.GetPixel(x, y)) different++;
        return (float)different / all;
    }
}
