using Benchmarks.Render;
using Engine;
using StandIns;

namespace Benchmarks.Client;

/// <summary>A client on the game's content, without a picture and with a data folder that ends with it.</summary>
sealed class MeasuredClient : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;

    public MeasuredClient()
    {
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = DrawingBench.Packaged.Value, PersistentFolder = _folder });
    }

    public void Dispose()
    {
        App.Stop();
        Directory.Delete(_folder, recursive: true);
    }
}
