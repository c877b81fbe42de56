/*
 * Runs the client with the packaged content and checks the bridge between the client library and
 * the classes of the module that do its work. One test makes real calls through it, in both
 * directions, and looks at the results. The other compares the two sides by reflection: it finds
 * the library classes that name module classes, reads the forwarded method names out of their code
 * with NamesIn, and looks for them in the loaded domain. Both have to load the module first.
 */
using System.Reflection;
using Engine;
using EngineTests;
using Interpreter;
using ScriptHost;
using VTHFPublic.XQ.Login;
using VTPublic;
using VTPublic.Login;
using VTPublic.XQ;
using VTPublic.XQ.International;
using VTPublic.XQ.Login;

namespace ClientTests;

/// <summary>The game's own module, as the client loads it.</summary>
public sealed class ModuleTests : RunningClient
{
    public ModuleTests() : base(options => options.PackagedFolder = PackagedContent.Folder) { }

    [Fact]
    public void Library_reaches_its_half_in_the_module()
    {
        ScriptHostManager.Init();
        SyncTimeInvoke.Sync(1_800_000_000);
        // The five seconds leave room for the time that passes between the two calls.
        Assert.InRange(SyncTimeInvoke.GetServerTime(), 1_800_000_000, 1_800_000_005);
        DateTime day = SyncTimeInvoke.StampToDateTime(1_800_000_000);
        Assert.Equal(1_800_000_000, SyncTimeInvoke.DateTimeToStamp(day));

        // Whatever the protocol reads from this packet is the number of the grey screen message,
        // so the packet can be delivered without a connection or real data.
        NetInterface packet = DispatchProxy.Create<NetInterface, GreyScreenPacket>();
        int heard = 0;
        XQHFPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_GREYSCREEN, _ => heard++);
        XQHFPublicProtocol.Instance.GS2CPublic(packet);
        XQHFPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_GREYSCREEN);
        // Delivered again after the handler has gone; heard must stay at 1.
        XQHFPublicProtocol.Instance.GS2CPublic(packet);
        Assert.Equal(1, heard);

        XQInternationalHFInvoke.ChangeLanguage("TraditionalChinese", new() { ["羽毛球"] = "羽球" });
        Dictionary<string, string> values = XQInternationalHFInvoke.GetNullDict();
        // The inserted value is translated too: 羽毛球 is in the extra dictionary above, so the
        // finished text ends in 羽球.
        values["{0}"] = "羽毛球";
        Assert.Equal(("網路錯誤", "未知錯誤碼: 羽球", "TraditionalChinese"),
            (XQInternationalHFInvoke.GetPubLan("网络错误"), XQInternationalHFInvoke.GetTranslateTextByParam("未知错误码: {0}", values), XQInternationalHFInvoke.GetCurLan()));
        XQInternationalHFInvoke.RecycleDic(values);
        // The same object is looked at after it was given back, and it must be empty so that its
        // values can't turn up in a later use.
        Assert.Empty(values);

        Action<int> refused = _ => heard++;
        XQLoginInvoke.SetOnLoginFailCallback(refused);
        XQLoginInvoke.SetQuickLogin(true);
        // heard stood at 1 from the grey screen message, so the callback brings it to 2.
        NetLogin.OnLoginFailCallback!(1);
        Assert.Equal((2, true, "未知错误码: 55"), (heard, NetLogin.QuickLogin, LoginInvoke.GetErrorMsg(55)));
        ScriptType login = ScriptHostManager.appdomain!.GetType("VTHFPublic.XQ.Login.XQLoginHFInvoke")!;
        // Each public static call of the library class, apart from the one left out by name, needs
        // a method of the same name and parameter count in the module.
        Assert.All(typeof(XQLoginInvoke).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly).Where(call => call.Name != "GetAndroidID"),
            call => Assert.NotNull(login.GetMethod(call.Name, call.GetParameters().Length)));

        string name = VTPublic.RenameUI.NameGenerateInvoke.CreateName()!;
        Assert.InRange(name.Length, 1, 20);

        App.SetFocus(false);
        App.SetPause(true);
        Step(2);
        // Faults in frames and hooks are logged rather than thrown, so the log is where they have
        // to be looked for.
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    /// <summary>A call of something that the module lacks does nothing, and nobody is told.</summary>
    [Fact]
    public void Every_forwarder_has_its_method_in_the_module()
    {
        ScriptHostManager.Init();
        List<string> missing = [];
        int found = 0;
        foreach (Type forwarder in typeof(PubScriptHostManager).Assembly.GetTypes())
        {
            // The names of module classes stand either in constants, whose raw value is read, or
            // in static ModuleClass fields, whose text form gives the name. Other texts are
            // dropped by the prefix.
            string[] classes = [.. forwarder.GetFields(BindingFlags.NonPublic | BindingFlags.Static).Where(field => field.IsLiteral || field.FieldType.Name == "ModuleClass")
                .Select(field => $"{(field.IsLiteral ? field.GetRawConstantValue() : field.GetValue(null))}").Where(name => name.StartsWith("VTHFPublic.", StringComparison.Ordinal))];
            if (classes.Length == 0) continue;

            // A class that is missing as a whole ends the test at once; single missing methods are
            // collected and reported together.
            Type[] halves = [.. classes.Select(name => ScriptHostManager.appdomain!.GetType(name)?.HostType ?? throw new TypeLoadException(name))];
            foreach (MethodInfo call in forwarder.GetMethods().Where(method => method.DeclaringType == forwarder))
            {
                // Only the first name in the code counts. A method without one forwards nothing by
                // name and is passed over.
                if (NamesIn(call).FirstOrDefault() is not { } name) continue;

                // One that has another name may also pass other arguments.
                bool Fits(MethodInfo method) => method.Name == name && (name != call.Name || method.GetParameters().Length == call.GetParameters().Count(parameter => !parameter.IsOut));
                if (halves.SelectMany(half => half.GetMethods()).Any(Fits)) found++;
                else missing.Add($"{forwarder.Name}: {name}");
            }
        }
        Assert.True(missing.Count == 0, string.Join(", ", missing));
        // Guards against a search that finds next to nothing and would pass with an empty list of
        // missing methods.
        Assert.True(found > 150);
    }

    /// <summary>The texts in its code that look like names of methods.</summary>
    static IEnumerable<string> NamesIn(MethodInfo method)
    {
        // The instruction that loads a text is one byte followed by a four-byte token in
        // little-endian order, whose highest byte names the table of texts.
        const byte LoadText = 0x72, TextTable = 0x70;
        byte[] code = method.GetMethodBody()!.GetILAsByteArray()!;
        // Tries each offset instead of decoding instructions, and asks for both marker bytes to
        // avoid chance hits. The last offset tried still has its token within the array: five
        // bytes of code give offset 0 alone, and shorter code gives none.
        return Enumerable.Range(0, Math.Max(0, code.Length - 4)).Where(at => code[at] == LoadText && code[at + 4] == TextTable)
            .Select(at => method.Module.ResolveString(BitConverter.ToInt32(code, at + 1)))
            .Where(text => text is [>= 'A' and <= 'Z', ..] && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'));
    }

    /// <summary>
    /// DispatchProxy derives a class from this one at run time, so it can't be sealed.
    /// </summary>
    public class GreyScreenPacket : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? member, object?[]? args) => (int)XQPublicMsgType.GS2C_GREYSCREEN;
    }
}
