/*
 * Wraps a script object in a real IniFile, so that it can go wherever that class is asked for. As
 * its base class is taken by IniFile, it can't extend AdaptorInstance and does that work itself,
 * with its own ILInstance and Call.
 */
using Interpreter;
using VTPublic;

namespace ScriptHost;

/// <summary>Lets script classes extend the ini document.</summary>
public class IniFileAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IniFile);
    public override Type InstanceType => typeof(ILIniFileAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIniFileAdaptor(domain, instance);

    /// <summary>Its members reach the script's methods, but hide the document's own: who holds it as an ini document gets those.</summary>
    public class ILIniFileAdaptor(ScriptDomain appdomain, IScriptObject instance) : IniFile, IScriptBacked
    {
        ILAdaptorMethod _get = new("get_Item", 1, "VTPublic.IniFile.get_Item");
        /// <summary>
        /// An indexer's setter takes the value after the index, hence 2 parameters against the
        /// getter's 1.
        /// </summary>
        ILAdaptorMethod _set = new("set_Item", 2, "VTPublic.IniFile.set_Item");
        ILAdaptorMethod _load = new(nameof(LoadAtPath), 1);
        ILAdaptorMethod _save = new(nameof(Save), 2);

        public IScriptObject ILInstance => instance;

        /// <summary>
        /// Equality and hash code both come from the script object, and must stay together for
        /// wrappers to work as dictionary keys.
        /// </summary>
        public override bool Equals(object? other) => ILAdaptorHelper.AreEqual(instance, other);
        public override int GetHashCode() => instance.GetHashCode();

        public new IniSection this[string section]
        {
            get => (IniSection)Call(ref _get, section)!;
            set => Call(ref _set, section, value);
        }

        public new void LoadAtPath(string path) => Call(ref _load, path);

        public new void Save(string path, FileMode mode) => Call(ref _save, path, mode);

        /// <summary>
        /// A lone string is wrapped in a new array, even when it is null.
        /// </summary>
        object? Call(ref ILAdaptorMethod method, params object?[] args) => ILAdaptorHelper.Invoke(appdomain, instance, ref method, args);
    }
}
