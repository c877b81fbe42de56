using Engine;

namespace VTPublic;

/// <summary>Reads a packaged file through the plugin, for code that needs a part of a large one.</summary>
public class AndroidStream : Stream
{
    static Java? jc;
    readonly Java assetInfo;
    bool closed;

    static Java Plugin => jc ??= Java.Class("com.vantor.assetreader.AssetReader");

    public AndroidStream(string path)
    {
        Java? handle = Plugin.Call<Java?>("CreateAsset", ParsePath(path));
        if (handle == null)
        {
            string error = "file not exist " + path;
            EngineLog.Log(error);
            throw new FileNotFoundException(error, path);
        }
        assetInfo = handle;
    }

    public static bool IsAssetExist(string path) => Plugin.Call<bool>("IsAssetExist", ParsePath(path));

    /// <summary>Of a path into the application package, the part below its assets.</summary>
    static string ParsePath(string path)
    {
        foreach (string mark in (string[])["!assets/", "!/assets/"])
        {
            int at = path.IndexOf(mark, StringComparison.Ordinal);
            if (at >= 0) return path[(at + mark.Length)..];
        }
        return path;
    }

    public override bool CanRead => true;
    public override bool CanSeek => true;
    public override bool CanWrite => false;
    public override long Length => assetInfo.Call<long>("GetLength");

    public override long Position
    {
        get => assetInfo.Call<long>("GetPos");
        set => throw new NotImplementedException();
    }

    public override int Read(byte[] buffer, int offset, int count)
    {
        count = Math.Min(count, buffer.Length - offset);
        if (count <= 0) return 0;

        byte[] read = assetInfo.Call<byte[]>("Read", count);
        read.CopyTo(buffer, offset);
        return read.Length;
    }

    public override long Seek(long offset, SeekOrigin origin) => assetInfo.Call<long>("Seek", offset, (int)origin);

    protected override void Dispose(bool disposing)
    {
        if (!closed && disposing) assetInfo.Call("Close");
        closed = true;
        base.Dispose(disposing);
    }

    public override void Flush() => throw new NotImplementedException();
    public override void SetLength(long value) => throw new NotImplementedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotImplementedException();
}
