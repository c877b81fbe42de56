/*
 * Checks what the client reports about the device, with WatchedPhone in place of the real one. The
 * constructor sets the platform to Android and hands the phone to Device.Facts, from where the
 * code under test takes its answers. Tests change the phone's text fields before they ask. Every
 * overridden property passes through Read, so the privacy test can demand that the count is still
 * zero.
 */
using Engine;
using EngineTests;
using Utility;
using VTPublic;

namespace ClientTests.Core;

/// <summary>Counts what is read, to show that a closed privacy switch leaves the device alone.</summary>
sealed class WatchedPhone : DeviceFacts
{
    internal int Reads;
    internal string SystemText = "Android OS 10 / API-29 (QKQ1.190910.002)";
    internal string ModelText = "Xiaomi MI 9";
    internal string ProcessorText = "Qualcomm Technologies, Inc SM8150 Pro";
    internal int Memory = 4000;

    T Read<T>(T value)
    {
        Reads++;
        return value;
    }

    public override string System => Read(SystemText);
    public override string Model => Read(ModelText);
    public override string Graphics => Read("Adreno (TM) 640");
    public override string Processor => Read(ProcessorText);
    public override string UniqueId => Read("0123456789abcdef0123456789abcdef");
    public override int MemoryMB => Read(Memory);
    public override float BatteryLevel => Read(0.5f);
    public override BatteryState BatteryState => Read(BatteryState.Full);
    public override Reachability Reachability => Read(Reachability.Local);
}

public sealed class DeviceTests : RunningClient
{
    readonly WatchedPhone _phone = new();

    /// <summary>
    /// The options go to the base constructor because the client starts there. Device.Facts is
    /// replaced only afterwards, in the body.
    /// </summary>
    public DeviceTests() : base(options => (options.Platform, options.PackagedFolder) = (PlatformKind.Android, PackagedContent.Folder)) => Device.Facts = _phone;

    /// <summary>
    /// Android versions are filled up to three numbers, so 10 becomes 10.0.0 and 7.1 becomes 7.1.0.
    /// Other text is only lowered and stripped of spaces.
    /// </summary>
    [Theory]
    [InlineData("Android OS 10 / API-29 (QKQ1.190910.002)", "Android:10.0.0")]
    [InlineData("Android OS 7.1 / API-25 (NMF26F)", "Android:7.1.0")]
    [InlineData("Linux 6.1", "linux6.1")]
    public void System_version_has_one_form(string system, string version)
    {
        _phone.SystemText = system;
        Assert.Equal(version, PubCore.Instance.GetSysVersion());
    }

    /// <summary>
    /// A known chip code is translated to its trade name. For an unknown one the last word remains,
    /// in lower case: "Some Other X1" gives "x1".
    /// </summary>
    [Theory]
    [InlineData("Qualcomm Technologies, Inc SM8150 Pro", "骁龙 855 Plus")]
    [InlineData("MT6765", "Helio P35")]
    [InlineData("Some Other X1", "x1")]
    public void Processor_has_the_name_under_which_it_is_sold(string processor, string name)
    {
        _phone.ProcessorText = processor;
        Assert.Equal(name, PubCore.Instance.GetCPUName());
    }

    [Theory]
    [InlineData("Xiaomi MI 8", 89)]
    [InlineData("Xiaomi MI 9", 0)]
    public void Notch_is_known_by_the_model(string model, float offset)
    {
        _phone.ModelText = model;
        Assert.Equal(offset, RenderQuality.GetNotchOffset(true));
    }

    [Fact]
    public void Plugins_tell_the_state_of_the_phone()
    {
        PubCore core = PubCore.Instance;
        Assert.Equal((Utility.Platform.Android, false), (PlatformTools.curPlatform, PlatformTools.IsIOSBox()));
        // Indexes 0 to 3 have a value, and 4 is past the end and answers -1.
        Assert.Equal([15, 15, 15, 15, -1], Enumerable.Range(0, 5).Select(core.GetVoiceValue));
        Assert.InRange(core.GetScreenBrightess(), 0.01f, 1);
        Assert.Equal("", core.NewGetInstallerChannel() + string.Concat(core.GetConnectedBluetoothName()));
        Assert.Matches("TotalPSS: [1-9]", AndroidProfiler.Instance.GetMemoryFormatMsg());
        Assert.Throws<EntryPointNotFoundException>(ILVTBuglyInvoke.TriggerCrashIL);
    }

    /// <summary>
    /// The filter holds pairs of a label and its patterns, each closed by a zero character, with
    /// patterns parted by semicolons. A "*.*" in any pair lifts the restriction, so the list of
    /// endings is empty even though *.png is named too.
    /// </summary>
    [Theory]
    [InlineData("Pictures\0*.png;*.jpg\0", "png jpg")]
    [InlineData("Pictures\0*.png\0All\0*.*\0", "")]
    public void File_is_chosen_in_the_desktops_dialog(string filter, string endings)
    {
        Func<string?, string[], string?> before = Device.ChooseFile;
        // Starts as "?" so that an empty list of endings can be told from a dialog that was never
        // opened.
        string offered = "?";
        Device.ChooseFile = (folder, wanted) =>
        {
            offered = string.Join(' ', wanted);
            return folder + "/a.png";
        };
        var asked = new FolderHandle { filter = filter, initialDir = "/pictures" };
        bool chosen = OpenFileDlg.GetOpenFileName(asked);
        // ChooseFile is static, so the former dialog is put back for whatever runs next.
        Device.ChooseFile = before;
        Assert.Equal((true, endings, "/pictures/a.png", "a.png"), (chosen, offered, asked.file, asked.fileTitle));
    }

    [Fact]
    public void Closed_privacy_switch_answers_without_the_device()
    {
        PubCore core = PubCore.Instance;
        core.canGetPrivateInformation = false;
        // The sum is empty only if each of the five answers is.
        Assert.Equal("", core.GetMAC() + core.GetIPLocal() + core.GetSysVersion() + core.GetNativeSysVersion() + core.GetWindowsVersion());
        Assert.Equal((1f, 0), (core.GetBatteryLevel(), core.GetBatteryStatus()));
        Assert.Equal("0.0.0.0", IPHelper.GetIPv4Address());
        // While the switch is closed, the caller gets a fixed 1 or false in place of the
        // function's own 5 or true.
        Assert.Equal(1, core.GetSystemInfo(() => 5));
        Assert.False(core.GetSystemInfo(() => true));
        Assert.Equal(0, _phone.Reads);

        core.canGetPrivateInformation = true;
        // With the switch open the values come from the phone: 0.5 is its battery level and 4
        // stands for BatteryState.Full.
        Assert.Equal((0.5f, 4), (core.GetBatteryLevel(), core.GetBatteryStatus()));
        Assert.Equal("1", core.GetNetTypeEnumStr());
    }

    [Fact]
    public void Advertising_identifier_comes_later_by_message()
    {
        string answer = "";
        NativeHelp.Instance.GetOAID(id => answer = id);
        // Nothing has arrived when GetOAID returns. The callback runs during a later step, so
        // callers cannot use the answer straight away.
        Assert.Equal("", answer);
        StepUntil(() => answer != "");
        Assert.Equal(_phone.UniqueId, answer);
    }

    [Fact]
    public void Private_ini_is_made_when_it_is_first_asked_for()
    {
        PubCore core = PubCore.Instance;
        // A key that was never saved reads as null. The saved value below keeps its outer spaces.
        Assert.Null(core.LoadPubIniData("S", "k"));
        core.SavePubIniData("S", "k", " v ");
        Assert.Equal(" v ", core.LoadPubIniData("S", "k"));
        Assert.True(File.Exists(Path.Combine(Persistent, "PubData/ini/pub.ini")));
    }
}
