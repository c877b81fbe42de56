using Engine;

namespace StandIns;

/// <summary>com.vantor.assetreader.AssetReader: reads packaged files piece by piece.</summary>
public sealed class AssetReader
{
    readonly Stream _file;

    AssetReader(Stream file) => _file = file;

    public static AssetReader? CreateAsset(string path) => IsAssetExist(path) ? new AssetReader(PackagedFiles.OpenRead(path)) : null;

    public static bool IsAssetExist(string path) => PackagedFiles.HasFile(path);

    public long GetLength() => _file.Length;
    public long GetPos() => _file.Position;
    public long Seek(long offset, int origin) => _file.Seek(offset, (SeekOrigin)origin);
    public void Close() => _file.Dispose();

    public byte[] Read(int count)
    {
        byte[] bytes = new byte[Math.Min(count, _file.Length - _file.Position)];
        _file.ReadExactly(bytes);
        return bytes;
    }
}
