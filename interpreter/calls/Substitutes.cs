/*
 * Swaps certain library calls for static methods that convert objects between the host's view and
 * the script's view before and after the real call. Find matches a called member to a public
 * method here by name and exact parameter types. The substitutes then lean on a few private
 * helpers: As picks the view by the type of a place, For by whether the member belongs to a
 * module, ForElement by a list's element type, and Answer turns results back. Public methods are
 * thereby the lookup table, so their names and signatures must mirror the library's.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Interpreter;

/// <summary>
/// Stands for members of the standard library that take any object and go by its class: which view they need only shows when
/// they run. Each has the name and parameters of the member, after the object that it is called on.
/// </summary>
static class Substitutes
{
    /// <summary>
    /// Holds only public static methods, so Find and the private helpers can't be matched by
    /// accident. Overloads share one key.
    /// </summary>
    static readonly ILookup<string, MethodInfo> _all = typeof(Substitutes).GetMethods(BindingFlags.Public | BindingFlags.Static).ToLookup(method => method.Name);

    /// <summary>
    /// A static member is replaced only if one of these types declares it; a static method
    /// elsewhere with the same name and parameters stays as it is.
    /// </summary>
    static readonly Type[] _ownersOfStatics = [typeof(Enumerable), typeof(Activator), typeof(Array), typeof(Delegate)];

    /// <summary>
    /// Returns null when the call can stay as it is. An instance member is compared with its
    /// declaring type as first parameter: IList.Add(object) matches Add(IList, object), while an
    /// Add declared by List&lt;T&gt; doesn't.
    /// </summary>
    internal static MethodInfo? Find(MethodInfo member)
    {
        // Cheap way out for the many names that have no substitute, before parameters are read.
        if (!_all.Contains(member.Name)) return null;

        var parameters = member.GetParameters().Select(parameter => parameter.ParameterType);
        if (!member.IsStatic) parameters = parameters.Prepend(member.DeclaringType!);
        else if (!_ownersOfStatics.Contains(member.DeclaringType)) return null;

        // Genericness must agree too, because CreateDelegate exists in both forms. Parameter types
        // must be equal, not merely assignable.
        var found = _all[member.Name].FirstOrDefault(method =>
            method.IsGenericMethod == member.IsGenericMethod && method.GetParameters().Select(parameter => parameter.ParameterType).SequenceEqual(parameters));
        // A generic match is an open definition, so it takes over the type arguments of the call.
        return found is { IsGenericMethod: true } ? found.MakeGenericMethod(member.GetGenericArguments()) : found;
    }

    // ---- copies

    static readonly Func<object, object> _copy = typeof(object).GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>
    /// Calls the protected method of object through an open delegate, which makes a shallow copy.
    /// For a split object the original and the copy then go to HostLink.Copy, which needs both to
    /// exist.
    /// </summary>
    public static object MemberwiseClone(object original)
    {
        object copy = _copy(original);
        if (original is ISplitObject script) HostLink.Copy(script, (ISplitObject)copy);
        return copy;
    }

    // ---- sequences

    public static IEnumerable<T> OfType<T>(IEnumerable source) => Views<T>(source).OfType<T>();

    public static IEnumerable<T> Cast<T>(IEnumerable source) => Views<T>(source).Cast<T>();

    /// <summary>
    /// Gives the source back untouched for value types, for null, so that the LINQ method itself
    /// throws, and for a source that already is a sequence of T unless T is a host class. Otherwise
    /// each item is converted lazily, while the result is enumerated.
    /// </summary>
    static IEnumerable Views<T>(IEnumerable source) =>
        typeof(T).IsValueType || source is null || source is IEnumerable<T> && !IsOfHostClass(typeof(T)) ? source! : source.Cast<object?>().Select(item => As(typeof(T), item));

    public static int Add(IList list, object? item) => list.Add(ForElement(list, item));

    public static void Insert(IList list, int index, object? item) => list.Insert(index, ForElement(list, item));

    public static void set_Item(IList list, int index, object? item) => list[index] = ForElement(list, item);

    public static bool Contains(IList list, object? item) => list.Contains(ForElement(list, item));

    public static int IndexOf(IList list, object? item) => list.IndexOf(ForElement(list, item));

    public static void Remove(IList list, object? item) => list.Remove(ForElement(list, item));

    public static void SetValue(Array array, object? item, int index) => array.SetValue(ForElement(array, item), index);

    public static void CopyTo(Array from, Array to, int index)
    {
        from.CopyTo(to, index);
        // Runs after the copy, so a bad range or type has already thrown and the loop can rely on
        // its bounds.
        ShowCopied(from, to, index, from.Length);
    }

    public static void Copy(Array from, Array to, int count)
    {
        Array.Copy(from, to, count);
        ShowCopied(from, to, 0, count);
    }

    public static void Copy(Array from, int start, Array to, int index, int count)
    {
        Array.Copy(from, start, to, index, count);
        ShowCopied(from, to, index, count);
    }

    /// <summary>
    /// Puts the host's view into the copied places of an array whose element type is a host class.
    /// Equal array types need no change, and arrays of value types fail the test for object[].
    /// </summary>
    static void ShowCopied(Array from, Array to, int index, int count)
    {
        if (from.GetType() == to.GetType() || to is not object?[] items || !IsOfHostClass(to.GetType().GetElementType()!)) return;

        // Only the target range is touched: index 5 and count 3 rewrite places 5, 6 and 7.
        for (int i = index; i < index + count; i++) items[i] = ScriptRuntime.Show(items[i]);
    }

    /// <summary>
    /// Chooses the view by the argument of the first IList&lt;&gt; that the list implements; a list
    /// without one counts as a list of object. Items that aren't split objects, null included, pass
    /// unchanged.
    /// </summary>
    static object? ForElement(IList list, object? item)
    {
        if (item is not ISplitObject) return item;

        var typed = Array.Find(list.GetType().GetInterfaces(), type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IList<>));
        return As(typed?.GetGenericArguments()[0] ?? typeof(object), item);
    }

    // ---- reflection

    /// <summary>Without what the translation has added.</summary>
    public static Type[] GetInterfaces(Type type) => Array.FindAll(type.GetInterfaces(), IsOfProgram);

    public static IEnumerable<Type> get_ImplementedInterfaces(TypeInfo type) => type.ImplementedInterfaces.Where(IsOfProgram);

    static bool IsOfProgram(Type type) => type.Assembly != typeof(IScriptObject).Assembly;

    /// <summary>
    /// Steps over a shell between a class and its parent, one level only. A type without a base
    /// gives null.
    /// </summary>
    public static Type? get_BaseType(Type type) => type.BaseType is { } parent ? HostTypes.IsShell(parent) ? parent.BaseType : parent : null;

    public static bool IsInstanceOfType(Type type, object? value) => type.IsInstanceOfType(As(type, value));

    public static object? GetValue(FieldInfo field, object? target) => ScriptRuntime.ToScript(field.GetValue(As(field.DeclaringType, target)));

    public static void SetValue(FieldInfo field, object? target, object? value) => field.SetValue(As(field.DeclaringType, target), For(field, value));

    public static object? GetValue(PropertyInfo property, object? target) => GetValue(property, target, null);

    /// <summary>
    /// Target, index and result each have their own rule: the declaring type decides for the
    /// target, the owner of the property for the index, and the result is always turned to the
    /// script's view.
    /// </summary>
    public static object? GetValue(PropertyInfo property, object? target, object?[]? index) =>
        ScriptRuntime.ToScript(property.GetValue(As(property.DeclaringType, target), For(property, index)));

    public static void SetValue(PropertyInfo property, object? target, object? value) => SetValue(property, target, value, null);

    public static void SetValue(PropertyInfo property, object? target, object? value, object?[]? index) =>
        property.SetValue(As(property.DeclaringType, target), For(property, value), For(property, index));

    public static object? Invoke(MethodBase method, object? target, object?[]? arguments) => Invoke(method, target, BindingFlags.Default, null, arguments, null);

    public static object? Invoke(MethodBase method, object? target, BindingFlags flags, Binder? binder, object?[]? arguments, CultureInfo? culture)
    {
        // May be the caller's own array or a converted copy; Answer compares the two to see which.
        object?[]? given = For(method, arguments);
        return Answer(method.Invoke(As(method.DeclaringType, target), flags, binder, given, culture), given, arguments);
    }

    public static object Invoke(ConstructorInfo constructor, object?[]? arguments)
    {
        object?[]? given = For(constructor, arguments);
        return Answer(constructor.Invoke(given), given, arguments)!;
    }

    public static object? CreateInstance(Type type, object?[]? arguments)
    {
        object?[]? given = For(type, arguments);
        return Answer(Activator.CreateInstance(type, given), given, arguments);
    }

    public static Delegate CreateDelegate(MethodInfo method, Type type, object? target) => method.CreateDelegate(type, For(method, target));

    public static T CreateDelegate<T>(MethodInfo method, object? target) where T : Delegate => method.CreateDelegate<T>(For(method, target));

    public static Delegate CreateDelegate(Type type, object? target, MethodInfo method) => Delegate.CreateDelegate(type, For(method, target), method);

    /// <summary>
    /// Tries the target as given first, where a failed binding yields null instead of an exception.
    /// The second try uses the script's view and throws if the name doesn't bind there either.
    /// </summary>
    public static Delegate CreateDelegate(Type type, object target, string name) =>
        Delegate.CreateDelegate(type, target, name, ignoreCase: false, throwOnBindFailure: false) ?? Delegate.CreateDelegate(type, ScriptRuntime.ToScript(target), name);

    public static object? DynamicInvoke(Delegate callback, object?[]? arguments)
    {
        // The method behind the delegate decides about the arguments, not the delegate's type.
        object?[]? given = For(callback.Method, arguments);
        return Answer(callback.DynamicInvoke(given), given, arguments);
    }

    /// <summary>The view of an object that a place of this type holds.</summary>
    static object? As(Type? type, object? value) => type != null && IsOfHostClass(type) ? ScriptRuntime.Show(ScriptRuntime.ToScript(value)) : ScriptRuntime.ToScript(value);

    /// <summary>
    /// Interfaces don't count, so As gives the script's view for them.
    /// </summary>
    static bool IsOfHostClass(Type type) => !type.IsInterface && ModuleContext.Of(type) == null;

    /// <summary>The view of an object that this member works with.</summary>
    static object? For(MemberInfo member, object? value) => IsOfModule(member) ? ScriptRuntime.ToScript(value) : ScriptRuntime.Show(value);

    // The array holds the host's view, and keeps it.
    static object?[]? For(MemberInfo member, object?[]? arguments) =>
        arguments != null && IsOfModule(member) && Array.Exists(arguments, argument => argument is IScriptBacked) ? Array.ConvertAll(arguments, ScriptRuntime.ToScript) : arguments;

    // List<Ball>.Add is one too.
    static bool IsOfModule(MemberInfo member) => (member as Type ?? member.DeclaringType) is { } owner && HostTypes.NamesModule(owner);

    /// <summary>
    /// If For made a converted copy, by-reference results were written there, so its items go back
    /// into the caller's array in the host's view. When no copy was made, null arguments included,
    /// both references are equal and nothing is copied. A call that throws never gets here.
    /// </summary>
    static object? Answer(object? result, object?[]? given, object?[]? arguments)
    {
        if (given != arguments) Array.ConvertAll(given!, ScriptRuntime.Show).CopyTo(arguments!, 0);     // for those by reference
        return ScriptRuntime.ToScript(result);
    }
}
