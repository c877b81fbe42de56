using System.Collections.Concurrent;
using System.IO.Compression;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using B3Log;
using Client;
using Engine;
using EngineTests;
using Q7B3;
using ScriptHost;
using StandIns;
using VTPublic;
using VTPublic.XLog;
using VTPublic.XQ.Login;

namespace ClientTests;

/// <summary>A client without a picture and with folders of its own, for the length of one test.</summary>
public abstract class RunningClient : SteppedByHand, IDisposable
{
    static readonly FieldInfo[] Singletons = [.. typeof(Singleton<>).Assembly.GetTypes()
        .SelectMany(type => (Type?[])[type.BaseType, type.BaseType?.BaseType])
        .Where(type => type is { IsConstructedGenericType: true, ContainsGenericParameters: false } && type.GetGenericTypeDefinition() == typeof(Singleton<>))
        .Select(type => type!.GetField("s_instance", BindingFlags.Static | BindingFlags.NonPublic)!)];

    static readonly FieldInfo[] LoginState = [.. typeof(NetLogin).GetFields().Where(field => field.IsStatic && !field.IsLiteral)];

    readonly DeviceFacts _facts = Device.Facts;
    readonly string _folder = Directory.CreateTempSubdirectory("client-").FullName;

    protected string Packaged { get; }
    protected string Persistent { get; }

    /// <summary>The engine's log, as "Warning: text".</summary>
    protected ConcurrentQueue<string> Logged { get; } = new();

    static RunningClient() => Provided.Register();

    protected RunningClient(Action<AppOptions>? change = null)
    {
        Packaged = Directory.CreateDirectory(Path.Combine(_folder, "packaged")).FullName;
        Persistent = Directory.CreateDirectory(Path.Combine(_folder, "persistent")).FullName;
        EngineLog.Received += Note;
        Start(change);
    }

    /// <summary>Also starts the client again, in the same folders.</summary>
    protected void Start(Action<AppOptions>? change = null)
    {
        Stop();
        var options = new AppOptions { Video = Video.None, PackagedFolder = Packaged, PersistentFolder = Persistent };
        change?.Invoke(options);
        App.Start(options);
    }

    /// <summary>Ends the client and forgets what only the end of the process would.</summary>
    static void Stop()
    {
        App.Stop();
        foreach (FieldInfo instance in Singletons) instance.SetValue(null, null);
        foreach (FieldInfo login in LoginState) login.SetValue(null, null);
        ConfirmPanelPool.ConfirmPool.Clean(int.MaxValue, null);
        Logger.Release();
        typeof(Logger).GetField("_initialized", BindingFlags.Static | BindingFlags.NonPublic)!.SetValue(null, false);
        GameSettingIni.ForceInit();
        BuildSettings.Reset();
        (ELog.isFinishInit, ELog.isOpen) = (false, true);
        VTPublic.WordsCheck.Config.IsUseNewUpdate = VTPublic.WordsCheck.Config.IsWordCheck = false;
        ScriptHostManager.ReleaseAssembly();
        typeof(PubScriptHostManager).GetField("isLoadFinished", BindingFlags.Static | BindingFlags.NonPublic)!.SetValue(null, false);
    }

    /// <summary>An update has brought a package of the library with this one text. It counts from the next start on.</summary>
    protected void PatchPackage(string package, string file, string text)
    {
        string name = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(package))) + ".assetbundle";
        using ZipArchive zip = ZipFile.Open(Path.Combine(Directory.CreateDirectory(Path.Combine(Persistent, "AssetBundles")).FullName, name), ZipArchiveMode.Create);
        using var writer = new StreamWriter(zip.CreateEntry(file).Open());
        writer.Write(text);
    }

    /// <summary>For what takes real time, such as a transfer. Each frame waits for the other threads, so that no time limit of the game ends early.</summary>
    protected static void StepUntil(Func<bool> condition)
    {
        var waited = System.Diagnostics.Stopwatch.StartNew();
        for (int steps = 0; !condition(); steps++)
        {
            Assert.True(waited.Elapsed < TimeSpan.FromSeconds(180) || steps < 2000, "It never came");
            Step();
            Thread.Sleep(1);
            OtherThreads.Await();
        }
    }

    void Note(string text, string stack, LogKind kind) => Logged.Enqueue($"{kind}: {text}");

    public virtual void Dispose()
    {
        Stop();
        EngineLog.Received -= Note;
        Device.Facts = _facts;
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
