/*
 * Feeds damaged modules to the interpreter and checks that each ends in an exception. Most tests
 * write a tiny module with HandMadeModule, whose method Broken.Run gets its body from a delegate,
 * and pass it to Load or Run. Sound modules written the same way show that the refusals come from
 * the damage. Other tests cut a real file short, or start child processes that damage a module at
 * random, so that a crash there cannot take the test run along.
 */
using System.Diagnostics;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Text;
using Interpreter;

namespace InterpreterTests;

/// <summary>A damaged or hostile module is an error that says what is wrong with it, never a dead process.</summary>
public class BrokenModuleTests
{
    /// <summary>
    /// Maps what is wrong to the code that writes it; the test adds the closing Ret. Local 0 is an
    /// int and local 1 a text. Short branches count from the byte after them: in "branches into an
    /// instruction" the branch fills bytes 0 and 1, so a distance of 2 leads to byte 4, inside the
    /// Ldstr that fills 2 to 6.
    /// </summary>
    static readonly Dictionary<string, Action<HandMadeModule, InstructionEncoder>> Bodies = new()
    {
        ["takes from an empty stack"] = (_, il) => il.OpCode(ILOpCode.Pop),
        ["returns a number as a text"] = (_, il) => { il.LoadConstantI4(5); },
        ["returns with more on the stack"] = (m, il) => { il.LoadString(m.Word); il.LoadString(m.Word); },
        ["calls a method of a text on a number"] = (m, il) => { il.LoadConstantI4(5); il.OpCode(ILOpCode.Callvirt); il.Token(m.TextLength); il.OpCode(ILOpCode.Pop); il.LoadString(m.Word); },
        ["adds a text to a number"] = (m, il) => { il.LoadString(m.Word); il.LoadConstantI4(5); il.OpCode(ILOpCode.Add); il.OpCode(ILOpCode.Pop); il.LoadString(m.Word); },
        ["stores a number in a text field"] = (m, il) => { il.LoadConstantI4(5); il.OpCode(ILOpCode.Stsfld); il.Token(m.Text); il.LoadString(m.Word); },
        ["stores a long in an int local"] = (m, il) => { il.LoadConstantI8(5); il.StoreLocal(0); il.LoadString(m.Word); },
        ["stores an object in a text local"] = (m, il) => { il.OpCode(ILOpCode.Newobj); il.Token(m.MakeObject); il.StoreLocal(1); il.LoadLocal(1); },
        ["reads a field of another class"] = (m, il) => { il.OpCode(ILOpCode.Newobj); il.Token(m.MakeOne); il.OpCode(ILOpCode.Ldfld); il.Token(m.FieldOfOther); },
        ["reads a field of a number"] = (m, il) => { il.LoadConstantI4(9999); il.OpCode(ILOpCode.Ldfld); il.Token(m.FieldOfOther); },
        ["branches out of the method"] = (_, il) => { il.OpCode(ILOpCode.Br); il.CodeBuilder.WriteInt32(5000); },
        ["branches into an instruction"] = (m, il) => { il.OpCode(ILOpCode.Br_s); il.CodeBuilder.WriteByte(2); il.LoadString(m.Word); },
        ["meets with another stack"] = (m, il) =>
        {
            // Ldstr takes five bytes, so the branch jumps just over the next one. The Ret is then
            // reached with one text on the stack or with two, depending on the path.
            il.LoadString(m.Word); il.LoadLocal(0); il.OpCode(ILOpCode.Brtrue_s); il.CodeBuilder.WriteByte(5);
            il.LoadString(m.Word);      // skipped or not
        },
        ["runs off its end"] = (m, il) => { il.LoadString(m.Word); il.OpCode(ILOpCode.Pop); il.OpCode(ILOpCode.Nop); },
        ["has an unknown instruction"] = (m, il) => { il.CodeBuilder.WriteByte(0xF0); il.LoadString(m.Word); },
        ["ends within an instruction"] = (_, il) => il.OpCode(ILOpCode.Ldstr),
        ["uses a missing local"] = (m, il) => { il.LoadLocal(7); il.OpCode(ILOpCode.Pop); il.LoadString(m.Word); },
        ["uses a missing argument"] = (m, il) => { il.LoadArgument(3); il.OpCode(ILOpCode.Pop); il.LoadString(m.Word); },
        ["calls a missing method"] = (_, il) => { il.OpCode(ILOpCode.Call); il.CodeBuilder.WriteInt32(0x06000999); },
        ["calls a field"] = (m, il) => { il.OpCode(ILOpCode.Call); il.Token(m.Text); },
        ["loads a missing text"] = (_, il) => { il.OpCode(ILOpCode.Ldstr); il.CodeBuilder.WriteInt32(0x70FFFFFF); },
        ["names a missing table"] = (_, il) => { il.OpCode(ILOpCode.Newobj); il.CodeBuilder.WriteInt32(0x7F000001); },
        ["throws a number"] = (_, il) => { il.LoadConstantI4(5); il.OpCode(ILOpCode.Throw); },
    };

    /// <summary>
    /// The names alone are passed on, as xUnit can show and serialize a string but not a delegate.
    /// </summary>
    public static TheoryData<string> BodyNames() => [.. Bodies.Keys];

    [Theory, MemberData(nameof(BodyNames))]
    public void A_method_that_is_no_sound_code_is_refused(string what)
    {
        // A Ret would give "runs off its end" a proper end, so that case goes without. After "ends
        // within an instruction" it supplies one byte where Ldstr needs four.
        byte[] module = HandMadeModule.Write((m, il) => { Bodies[what](m, il); if (what != "runs off its end") il.OpCode(ILOpCode.Ret); });
        var error = Assert.Throws<InvalidProgramException>(() => Run(module));
        // The message must name the method and the offset of the instruction, and say something
        // after the colon.
        Assert.Matches("Broken::Run.* IL_[0-9a-f]{4}: .", error.Message);
    }

    [Fact]
    public void A_sound_method_written_the_same_way_runs() =>
        Assert.Equal("word", Run(HandMadeModule.Write((m, il) => { il.LoadString(m.Word); il.OpCode(ILOpCode.Ret); })));

    [Theory]
    [InlineData(3, 2, true)]
    [InlineData(200, 2, false)]     // protects more than there is
    [InlineData(2, 2, false)]       // up to the middle of an instruction
    [InlineData(3, 200, false)]
    public void Protected_code_and_its_handler_lie_in_the_method(int length, int handlerLength, bool isSound)
    {
        byte[] module = HandMadeModule.Write((m, il) =>
        {
            // Offsets: Nop 0, Leave_s 1 to 2, Nop 3, Endfinally 4, Ldstr 5 to 9, Ret 10. The sound
            // case protects 0 to 2 and handles in 3 to 4, and Leave_s jumps from 3 by 2 to the
            // Ldstr. A length of 2 ends inside Leave_s, and 200 lies past the 11 bytes of the
            // method.
            il.OpCode(ILOpCode.Nop); il.OpCode(ILOpCode.Leave_s); il.CodeBuilder.WriteByte(2);
            il.OpCode(ILOpCode.Nop); il.OpCode(ILOpCode.Endfinally);
            il.LoadString(m.Word); il.OpCode(ILOpCode.Ret);
        }, regions => regions.AddFinally(0, length, 3, handlerLength));
        if (isSound) Assert.Equal("word", Run(module));
        else Assert.Throws<InvalidProgramException>(() => Run(module));
    }

    [Fact]
    public void Members_that_the_host_lacks_are_named_before_any_call()
    {
        using ScriptDomain domain = Load(HandMadeModule.Write((m, il) => { il.LoadString(m.Word); il.Call(m.MissingInHost); il.OpCode(ILOpCode.Ret); }));
        // BindHostMembers reports the missing member as a text without running anything; the call
        // below meets the same gap as an exception.
        Assert.Matches("Broken::Run.* .*get_Colour", Assert.Single(domain.BindHostMembers()));
        Assert.Contains("get_Colour", Assert.Throws<InvalidProgramException>(() => domain.Invoke("Broken", "Run", null)).Message);
    }

    static ScriptDomain Load(byte[] module)
    {
        // Host access is opened wide, so that a refusal in these tests comes from the module and
        // not from a missing permission.
        var domain = new ScriptDomain { AllowAnyCallback = true, FallbackAdaptor = _ => HostAdaptor.Direct };
        domain.LoadAssembly(new MemoryStream(module));
        return domain;
    }

    static object? Run(byte[] module)
    {
        using ScriptDomain domain = Load(module);
        return domain.Invoke("Broken", "Run", null);
    }

    [Fact]
    public void A_file_that_is_cut_off_is_no_module()
    {
        byte[] whole = File.ReadAllBytes(Modules.PathOf(Modules.Small));
        // From an empty file to one that lacks its last 4096 bytes. The module must be longer than
        // that, or the range itself would throw another exception.
        foreach (int length in new[] { 0, 1, 64, 200, 512, 1000, whole.Length / 2, whole.Length - 4096 })
        {
            Assert.Throws<BadImageFormatException>(() => Load(whole[..length]));
        }
    }

    // By the round, since others may crowd the machine: only one that hangs takes this long.
    static readonly TimeSpan LongestRound = TimeSpan.FromMinutes(2);

    /// <summary>Each process damages the module in its own ways; one that dies names the way it was at.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public async System.Threading.Tasks.Task Random_damage_never_ends_the_process(int part)
    {
        // The child gets a start and a count: part 2 passes 80 and 40. The four parts thus start
        // at 0, 40, 80 and 120 and do not overlap.
        const int Rounds = 40;
        var start = new ProcessStartInfo("dotnet", ["exec", typeof(Damage).Assembly.Location, $"{part * Rounds}", $"{Rounds}"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        // The value is hexadecimal and stands for 512 MB.
        start.Environment["DOTNET_GCHeapHardLimit"] = "0x20000000";      // damaged code may well fill all memory
        using Process child = Process.Start(start)!;
        using var limit = new CancellationTokenSource(LongestRound);
        // Killing the child closes its output, which ends the loop below, and its exit code then
        // fails the test. The registration is disposed before the process, so Kill cannot meet a
        // disposed one.
        await using var stop = limit.Token.Register(child.Kill);
        // Read alongside the output, since a child that fills the error pipe would otherwise block
        // and look as if it hung.
        System.Threading.Tasks.Task<string> errors = child.StandardError.ReadToEndAsync();
        var output = new StringBuilder();
        while (await child.StandardOutput.ReadLineAsync() is { } line)
        {
            output.AppendLine(line);
            // Each line starts the time anew, so the limit holds for one silent stretch and not
            // for the whole run.
            limit.CancelAfter(LongestRound);
        }
        await child.WaitForExitAsync();
        // The output ends with the last line the child wrote, which tells how far it came.
        Assert.True(child.ExitCode == 0, $"{output}\n{await errors}");
    }
}
