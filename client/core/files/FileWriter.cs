namespace VTPublic;

/// <summary>Replaces files in whole: a crash or a full disk in between leaves the old file as it was.</summary>
static class FileWriter
{
    /// <summary>The stream may be closed by <paramref name="write"/>. The file keeps its access rights.</summary>
    public static void Replace(string path, Action<Stream> write)
    {
        string beside = path + ".new";
        try
        {
            File.Delete(beside);    // left by a crash, maybe with other rights
            using (Stream stream = Create(beside, path)) write(stream);
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    public static void Replace(string path, ReadOnlyMemory<byte> content) => Replace(path, stream => stream.Write(content.Span));

    static FileStream Create(string path, string old)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows() && File.Exists(old)) options.UnixCreateMode = File.GetUnixFileMode(old);
        return new FileStream(path, options);
    }
}
