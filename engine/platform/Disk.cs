namespace Engine;

/// <summary>Files that are replaced in whole, and work on files that no frame waits for. For any thread.</summary>
public static class Disk
{
    /// <summary>A crash or a full disk in between leaves the old file as it was, and whoever has that open keeps it.</summary>
    /// <param name="write">May close the stream.</param>
    /// <param name="rights">Without them, the file keeps those that it has.</param>
    public static void Replace(string path, Action<FileStream> write, UnixFileMode? rights = null)
    {
        string beside = path + ".new";
        try
        {
            File.Delete(beside);    // left by a crash, maybe with other rights
            using (FileStream stream = Create(beside, path, rights)) write(stream);
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    public static void Replace(string path, ReadOnlyMemory<byte> content) => Replace(path, stream => stream.Write(content.Span));

    static FileStream Create(string path, string old, UnixFileMode? rights)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = rights ?? (File.Exists(old) ? File.GetUnixFileMode(old) : null);
        return new FileStream(path, options);
    }

    /// <summary>A new file in a folder, which is made if need be.</summary>
    /// <param name="pattern">Its name, with {0} for the first free number from 1.</param>
    /// <returns>Its full path.</returns>
    public static string Add(string folder, string pattern, byte[] content)
    {
        folder = Directory.CreateDirectory(folder).FullName;
        string path = Enumerable.Range(1, int.MaxValue).Select(number => Path.Combine(folder, string.Format(null, pattern, number))).First(each => !File.Exists(each));
        Replace(path, content);
        return path;
    }

    static readonly Lock Order = new();
    static Task _last = Task.CompletedTask;

    static Disk() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Wait();

    /// <summary>Runs on another thread, after all that was asked for before, and before the engine ends. An exception is logged.</summary>
    public static Task Later(Action work)
    {
        lock (Order) return _last = _last.ContinueWith(_ => Hooks.Call(work), TaskScheduler.Default);
    }

    /// <summary>Blocks until all is done, also what that work has asked for in turn. Not from inside it.</summary>
    public static void Wait()
    {
        while (Volatile.Read(ref _last) is { IsCompleted: false } last) last.Wait();
    }
}
