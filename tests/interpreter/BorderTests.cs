/*
 * Tests the border between script code, which a ScriptDomain runs from a compiled module, and the
 * host that embeds it. Each test has a domain of its own, and most first call Registrations.Make,
 * which tells the domain what it may use of the host. Call then runs a method of Border.Calls by
 * name, and NativeRun.AssertSame holds a method's run in the domain against its native run.
 * Further tests cover lookup by name, handles for repeated calls, and the memory that calls take.
 */
using Host;
using Interpreter;

namespace InterpreterTests;

/// <summary>What the host registers has force, and what it does not register is refused with a message that names it.</summary>
public sealed unsafe class BorderTests : IDisposable
{
    const string Calls = "Border.Calls", Named = "Border.Named";

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so registrations and
    /// redirections do not carry over.
    /// </summary>
    readonly ScriptDomain _domain = Modules.Load(Modules.Release);

    public void Dispose() => _domain.Dispose();

    object? Call(string method, params object?[] arguments) => _domain.Invoke(Calls, method, null, arguments);

    /// <summary>
    /// Each method of Allowed comes twice, without and with a binder, and each of Views once,
    /// without.
    /// </summary>
    public static IEnumerable<object[]> Allowed() =>
        from method in NativeRun.Methods(Modules.Release, "Border")
        where method.DeclaringType!.Name is "Allowed" or "Views"
        from withBinder in method.DeclaringType!.Name == "Allowed" ? new[] { false, true } : [false]
        select new object[] { method.DeclaringType!.FullName!, method.Name, withBinder };

    [Theory, MemberData(nameof(Allowed))]
    public void Registered_types_and_callbacks_work_as_natively(string type, string method, bool withBinder)
    {
        var binder = new VectorBinder();
        Registrations.Make(_domain, withBinder ? binder : null);
        // Only the methods of Views run with any callback allowed; those of Allowed must manage
        // with what is registered.
        _domain.AllowAnyCallback = type == "Border.Views";
        NativeRun.AssertSame(_domain, Modules.Release, type, method);
        // The binder must be used for Vectors when it is there, and in no other case. Without this
        // check a binder that is passed over would go unnoticed, as the results are the same.
        Assert.Equal(withBinder && method == "Vectors", binder.Calls > 0);
    }

    [Theory]
    [InlineData("Unregistered", "System.Int64,System.Int32,System.Int64")]
    [InlineData("Unconverted", "Host.Unconverted")]
    [InlineData("ClassWithoutAdaptor", "Host.Closed")]
    [InlineData("ClassWithoutAdaptor", "Border.Trespasser")]
    [InlineData("InterfaceWithoutAdaptor", "Border.Listener")]
    [InlineData("InterfaceWithoutAdaptor", "Host.IUnheard")]
    public void What_is_not_registered_fails_with_its_name(string method, string name)
    {
        Registrations.Make(_domain);
        Assert.Contains(name, Assert.Throws<NotRegisteredException>(() => Call(method)).Message);
    }

    [Fact]
    public void Where_any_callback_may_pass_converters_serve_all_the_same()
    {
        int heard = 0;
        _domain.AllowAnyCallback = true;
        // The converter wraps the script's callback in the host's delegate and notes the value on
        // its way through. Nothing else is registered here, so the 1 in heard proves that the
        // converter was used.
        _domain.RegisterConverter<Unconverted>(callback => new Unconverted(value => ((Action<int>)callback)(heard = value)));
        Call("Unconverted");
        // Unregistered, which fails in the test above, gives 6 once any callback is allowed.
        Assert.Equal((1, 6), (heard, (int)Call("Unregistered")!));
    }

    [Fact]
    public void Generic_host_code_that_would_work_on_shells_is_refused_with_its_name()
    {
        Registrations.Make(_domain);
        Assert.Matches("Market.Each .*Border.Sword", Assert.Throws<NotSupportedException>(() => Call("Shells")).Message);
    }

    /// <summary>What once made these slow also showed as garbage: code emitted for each closure, a token for each call.</summary>
    [Theory]
    [InlineData("NewClosures", 128)]    // the closure and its callback
    [InlineData("Pools", 0)]
    [InlineData("Searches", 0)]
    public void A_round_allocates_no_more_than_natively(string loop, int bytes)
    {
        const int Rounds = 10_000;
        Registrations.Make(_domain);
        // A first run of ten rounds does the work that is done only once, so that it does not
        // count below.
        _domain.Invoke("Speed.Loops", loop, null, 10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        _domain.Invoke("Speed.Loops", loop, null, Rounds);
        // The division drops the remainder: with a limit of 0, fewer than 10,000 bytes in the
        // whole run still pass, but one byte in every round does not.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / Rounds, 0, bytes);
    }

    [Fact]
    public void Members_that_a_binder_only_forwards_are_called_directly()
    {
        var binder = new VectorBinder(forwards: true);
        Registrations.Make(_domain, binder);
        NativeRun.AssertSame(_domain, Modules.Release, "Border.Allowed", "Vectors");
        // The result must be the native one although the binder was never asked.
        Assert.Equal(0, binder.Calls);
    }

    [Fact]
    public void The_first_redirection_stays_and_serves_script_callers_only()
    {
        var log = typeof(Journal).GetMethod("Log");
        Registrations.Make(_domain);
        SlotHandler? first = _domain.GetRedirection(log!);
        // Neither call may have an effect: Log already has a handler from Registrations.Make, and
        // null names no method.
        _domain.Redirect(log, (_, top, _, _, _) => top - 1);
        _domain.Redirect(null, (_, top, _, _, _) => top);
        Assert.Same(first, _domain.GetRedirection(log!));

        Journal.Lines.Clear();
        Call("Log", "a");
        // The array is written out because a bare null would be taken for the whole params array,
        // not for one argument that is null.
        Call("Log", new object?[] { null });
        // Called from the host, Log runs as it is and adds no "script: " to its line.
        Journal.Log("b");
        Assert.Equal(["script: a", "script: NULL", "b"], Journal.Lines);
    }

    [Fact]
    public void A_script_object_is_the_same_one_on_both_sides()
    {
        Registrations.Make(_domain);
        // The script makes a Border.Sword, and the host receives an object that it can use as its
        // own Item.
        var item = Assert.IsAssignableFrom<Item>(Call("Make"));
        Assert.Equal("given", item.Name);
        Assert.Equal(true, Call("IsOwn", item));
        Assert.Equal(false, Call("IsOwn", new Item("other")));

        // The way back: the host's object leads to the script's, and that leads to the same host
        // object again.
        IScriptObject script = ((IScriptBacked)item).ILInstance;
        Assert.Same(item, script.HostInstance);
        Assert.Equal(("Border.Sword", typeof(Item)), (script.Type.FullName, script.Type.FirstHostBase));
        Assert.Equal(90, _domain.Invoke("Border.Sword", "get_Worth", script));
    }

    [Fact]
    public void Arguments_by_reference_come_back_in_the_array()
    {
        Registrations.Make(_domain);
        object?[] arguments = ["new", 1, null];
        // An object?[] is passed on as the params array itself, not wrapped in another, so what
        // the script writes to its reference parameters can be read from it afterwards.
        Assert.Equal(true, Call("Forge", arguments));
        Assert.Equal(("new", 2, "new"), (arguments[0], arguments[1], Assert.IsAssignableFrom<Item>(arguments[2]).Name));
    }

    [Fact]
    public void Calls_by_name_choose_by_number_and_types_of_the_arguments()
    {
        object? Say(params object?[] arguments) => _domain.Invoke(Named, "Say", null, arguments);
        Assert.Equal(["none", "number 4", "text t", "a1"], [Say(), Say(4), Say("t"), Say("a", 1)]);
        // No overload takes three arguments. A call that finds no method or no type gives null and
        // does not throw.
        Assert.Null(Say(1, 2, 3));
        Assert.Null(_domain.Invoke(Named, "Missing", null));
        Assert.Null(_domain.Invoke("Border.Missing", "Say", null));

        object made = _domain.Instantiate(Named, 7)!;
        Assert.Equal("no. 7", _domain.Invoke(Named, "get_Name", made));
        Assert.Equal("x", _domain.Invoke(Named, "get_Name", _domain.Instantiate(Named, "x")));
        // The method is named through Border.Named, but the object is a Border.Renamed, which
        // declares a Count of its own.
        Assert.Equal(10, _domain.Invoke(Named, "Count", _domain.Instantiate("Border.Renamed"), 5));
        Assert.Null(_domain.Instantiate("Border.Missing"));
        Assert.Equal("Border.Named", made.ToString());
    }

    [Fact]
    public void Methods_are_found_by_parameter_count_up_to_the_host_base()
    {
        ScriptType renamed = _domain.GetType("Border.Renamed")!, sword = _domain.GetType("Border.Sword")!;
        Assert.Equal(renamed, renamed.GetMethod("Count", 1)!.DeclaringType);
        // Border.Renamed does not declare this one, so the search goes on to its script base. The
        // count must fit as well: there is a Count with one parameter but none with three.
        Assert.Equal("Border.Named", renamed.GetMethod("get_Name", 0)!.DeclaringType.FullName);
        Assert.Null(renamed.GetMethod("Count", 3));
        Assert.Null(sword.GetMethod("Describe", 0));
        Assert.NotNull(sword.GetOverride(typeof(Item).GetMethod("IsRare")!));
        // Gives null where the script type does not override the host's method, and does not fall
        // back to the host's own.
        Assert.Null(sword.GetOverride(typeof(object).GetMethod("ToString")!));
        Assert.Equal(typeof(IShop), _domain.GetType("Border.Stall")!.FirstHostInterface);
    }

    [Fact]
    public void A_kept_handle_passes_values_without_allocating()
    {
        ScriptMethod half = _domain.GetType(Named)!.GetMethod("Half", 1)!, negated = _domain.GetType(Named)!.GetMethod("Long", 2)!, count = _domain.GetType(Named)!.GetMethod("Count", 1)!;
        object named = _domain.Instantiate("Border.Renamed")!;

        void Run()
        {
            // Values are pushed in the order of the parameters, then the call is made, and only
            // then is the result read, in its exact type. Comparing inside Assert.True hands over
            // a plain bool, so the check itself allocates nothing.
            using (Invocation call = _domain.BeginInvoke(half)) { call.Push(5.0); call.Invoke(); Assert.True(call.Read<double>() == 2.5); }
            // 1L << 40 does not fit into 32 bits, so the result is right only if all 64 pass both
            // ways.
            using (Invocation call = _domain.BeginInvoke(negated)) { call.Push(1L << 40); call.Push(true); call.Invoke(); Assert.True(call.Read<long>() == -(1L << 40)); }
            // For an instance method the object is pushed first, before the arguments.
            using (Invocation call = _domain.BeginInvoke(count)) { call.Push<object>(named); call.Push(21); call.Invoke(); Assert.True(call.Read<int>() == 42); }
        }

        // The first run may allocate what is then kept; the hundred that follow must not allocate
        // a single byte.
        Run();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Run();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Pre_warming_ends_and_runs_no_code_of_the_module()
    {
        _domain.PreWarm("Programs.Generics", recursive: true);      // one of its methods calls itself with ever longer types
        _domain.PreWarm("Programs.GameLogic", recursive: true);     // one calls the methods of an array
        _domain.PreWarm("Programs.Statics", recursive: true);
        // The text records the order in which the constructors ran. Had warming up run any of
        // them, it would not start like this.
        Assert.StartsWith("YDxBb", (string)_domain.Invoke("Programs.Statics", "ConstructorOrder", null)!);
    }

    [Fact]
    public void The_domain_lists_its_types_and_those_that_it_needs_of_the_host()
    {
        Assert.Empty(_domain.BindHostMembers());
        Assert.Equal(typeof(Item), _domain.LoadedTypes["Host.Item"].HostType);
        TypeRecord sword = _domain.LoadedTypes["Border.Sword"];
        Assert.True(sword is { IsScriptType: true, IsDelegate: false, HasOpenParameters: false });
        Assert.True(_domain.LoadedTypes["Programs.Closures+Combine"].IsDelegate);
        Assert.True(_domain.LoadedTypes["Programs.Generics+Node`1"].HasOpenParameters);
        // An open generic type is listed among the loaded ones but cannot be had by name, and
        // neither can a type of the host, as the next line shows.
        Assert.Null(_domain.GetType("Programs.Generics+Node`1"));
        Assert.Null(_domain.GetType("System.String"));
        Assert.Equal((false, typeof(Item)), (_domain.GetTypeRecord(typeof(Item)).IsScriptType, _domain.GetTypeRecord(typeof(Item)).HostType));
    }

    /// <summary>Saved games name their types with the assembly, and libraries look for that among all that are loaded.</summary>
    [Fact]
    public void Only_the_running_module_has_its_name()
    {
        using ScriptDomain domain = Modules.Load(Modules.Small);
        // A method is run before the assemblies are counted, so that one which appears only when
        // code runs would be found too.
        domain.Invoke("Programs.Whole", "Formulas", null);
        Assert.Same(domain.GetType("Programs.Whole")!.HostType.Assembly, Assert.Single(AppDomain.CurrentDomain.GetAssemblies(), assembly => assembly.GetName().Name == Modules.Small));
    }
}
