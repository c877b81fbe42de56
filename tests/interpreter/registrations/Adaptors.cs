/*
 * Lets host code call methods that script classes override or implement. An adaptor names a host
 * type and creates an Instance, a host object that holds one script object and passes virtual or
 * interface calls to it through Forwarded, which looks the script method up by name and parameter
 * count and has the domain invoke it. BagAdaptor's Instance forwards nothing and only exposes its
 * script object. ComponentAdaptor also serves the other direction: its Redirect puts Add and Get
 * in place of SceneObject's AddComponent and GetComponent, so that scripts can ask for components
 * by script class.
 */
using Host;
using Interpreter;

namespace InterpreterTests;

/// <summary>Finds the script method of one member once and calls it from then on.</summary>
sealed class Forwarded(string name, int parameterCount, string? fullName = null)
{
    /// <summary>
    /// Stays null until a call finds the method. The cached method comes from the type of the first
    /// instance passed in, so a Forwarded must not be shared by objects of different script types;
    /// the adaptors hold it in instance fields for that reason.
    /// </summary>
    ScriptMethod? _method;

    /// <summary>
    /// The params rules matter to callers: no argument gives an empty array, a literal null gives a
    /// null array, and an object[] becomes the argument list itself.
    /// </summary>
    public object? Call(IScriptObject instance, params object?[]? arguments)
    {
        ScriptType type = instance.Type;
        // An explicitly implemented interface method is not found by its short name, so the second
        // lookup tries the full one, such as Host.IShop.Greet. If both fail, _method stays null
        // and the next call searches again.
        _method ??= type.GetMethod(name, parameterCount) ?? type.GetMethod(fullName ?? name, parameterCount) ?? throw new MissingMethodException(type.FullName, name);
        return type.Domain.Invoke(_method, instance, arguments);
    }
}

sealed class ItemAdaptor : HostAdaptor
{
    public override Type HostType => typeof(Item);
    public override Type InstanceType => typeof(Instance);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new Instance(instance);

    sealed class Instance(IScriptObject instance) : Item("unnamed"), IScriptBacked
    {
        /// <summary>
        /// Property getters are looked up by their metadata name, so Worth becomes get_Worth with
        /// no parameters.
        /// </summary>
        readonly Forwarded _isRare = new("IsRare", 0), _open = new("Open", 1), _worth = new("get_Worth", 0);
        public IScriptObject ILInstance => instance;
        /// <summary>
        /// The cast unboxes, so the script method has to give exactly a bool; null or another type
        /// throws here.
        /// </summary>
        public override bool IsRare() => (bool)_isRare.Call(instance)!;
        public override void Open(string by) => _open.Call(instance, by);
        public override int Worth => (int)_worth.Call(instance)!;
    }
}

sealed class BagAdaptor : HostAdaptor
{
    public override Type HostType => typeof(Bag);
    public override Type InstanceType => typeof(Instance);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new Instance(instance);

    sealed class Instance(IScriptObject instance) : Bag, IScriptBacked
    {
        public IScriptObject ILInstance => instance;
    }
}

sealed class ShopAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IShop);
    public override Type InstanceType => typeof(Instance);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new Instance(instance);

    sealed class Instance(IScriptObject instance) : IShop, IScriptBacked
    {
        readonly Forwarded _title = new("get_Title", 0), _sell = new("Sell", 2), _greet = new("Greet", 2, "Host.IShop.Greet");
        public IScriptObject ILInstance => instance;
        public string Title => (string)_title.Call(instance)!;
        public bool Sell(Item item, int purse) => (bool)_sell.Call(instance, item, purse)!;
        public void Greet(string who, Action<string> answer) => _greet.Call(instance, who, answer);
    }
}

sealed class ComparerAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IComparer<IScriptObject>);
    public override Type InstanceType => typeof(Instance);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new Instance(instance);

    sealed class Instance(IScriptObject instance) : IComparer<IScriptObject>, IScriptBacked
    {
        readonly Forwarded _compare = new("Compare", 2);
        public IScriptObject ILInstance => instance;
        public int Compare(IScriptObject? a, IScriptObject? b) => (int)_compare.Call(instance, a, b)!;
    }
}

/// <summary>Script components live on scene objects as instances of this adaptor's class.</summary>
sealed unsafe class ComponentAdaptor : HostAdaptor
{
    public override Type HostType => typeof(Component);
    public override Type InstanceType => typeof(Instance);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new Instance(instance);

    public sealed class Instance(IScriptObject instance) : Component, IScriptBacked
    {
        readonly Forwarded _created = new("OnCreated", 0), _frame = new("OnFrame", 0), _focus = new("OnFocus", 1);
        /// <summary>
        /// Reused for each focus change, which spares the array but not the box around the bool.
        /// The next call overwrites its content.
        /// </summary>
        readonly object[] _focused = new object[1];
        public IScriptObject ILInstance => instance;
        public override void OnCreated() => _created.Call(instance, null);
        public override void OnFrame() => _frame.Call(instance, null);
        public override void OnFocus(bool focused) { _focused[0] = focused; _focus.Call(instance, _focused); }
    }

    /// <summary>Lets script code add and find components by script class.</summary>
    public static void Redirect(ScriptDomain domain)
    {
        // The lookup is by name alone, so a second public overload of either method would make
        // GetMethod throw.
        domain.Redirect(typeof(SceneObject).GetMethod("AddComponent"), Add);
        domain.Redirect(typeof(SceneObject).GetMethod("GetComponent"), Get);
    }

    /// <summary>
    /// Takes the scene object from the top slot and leaves the new component there, so the stack
    /// height does not change.
    /// </summary>
    static StackSlot* Add(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        SceneObject owner = Owner(interpreter, top - 1);
        TypeRecord wanted = method.GenericArguments[0];
        object added;
        if (wanted is ScriptType)
        {
            added = Activator.CreateInstance(wanted.HostType)!;
            // The cast requires that the script class was built on this adaptor; one that extends
            // another host type fails here.
            var component = (Instance)((IScriptObject)added).HostInstance!;
            // The owner and the list entry come before OnCreated, so that script code running
            // there can already find its own component.
            component.Owner = owner;
            owner.Components.Add(component);
            component.OnCreated();
        }
        else added = typeof(SceneObject).GetMethod("AddComponent")!.MakeGenericMethod(wanted.HostType).Invoke(owner, null)!;

        interpreter.StoreObject(top - 1, added);
        return top;
    }

    static StackSlot* Get(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        SceneObject owner = Owner(interpreter, top - 1);
        TypeRecord wanted = method.GenericArguments[0];
        interpreter.StoreObject(top - 1, Find(owner, wanted));
        return top;
    }

    static object? Find(SceneObject owner, TypeRecord wanted)
    {
        foreach (Component component in owner.Components)
        {
            // Script classes match by exact type, so a component of a derived script class is
            // passed over, while host types below also match derived ones. The first match in list
            // order wins.
            if (component is Instance { ILInstance: var script } && script.Type == wanted) return script;
            if (!wanted.IsScriptType && wanted.HostType.IsInstanceOfType(component)) return component;
        }
        return null;
    }

    static SceneObject Owner(ScriptInterpreter interpreter, StackSlot* slot)
    {
        var owner = interpreter.ToObject(slot) as SceneObject ?? throw new ArgumentException("no scene object");
        // The object has to be read before its slot is released, and callers then store their
        // result in the same slot.
        interpreter.Release(slot);
        return owner;
    }
}
