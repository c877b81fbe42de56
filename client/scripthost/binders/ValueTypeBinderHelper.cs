using System.Reflection;
using Interpreter;

namespace ScriptHost;

/// <summary>
/// Redirects the members of a value type for its binder, so that script calls take and leave the values unboxed. Members
/// are found by name and exact parameters; one that the type lacks is left out.
/// </summary>
sealed unsafe class ValueTypeBinderHelper<T>(ValueTypeBinder<T> binder, ScriptDomain domain) where T : unmanaged
{
    const BindingFlags flag = BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    static MethodInfo? Find(string name, params Type[] parameters) => typeof(T).GetMethod(name, flag, parameters);

    public void RegisterConstructorRedirection<T1, T2>(Func<T1, T2, T> make) where T1 : unmanaged where T2 : unmanaged =>
        domain.Forward(typeof(T).GetConstructor([typeof(T1), typeof(T2)]), (interpreter, top, _, _, isNewObject) =>
        {
            T2 second = SlotValue<T2>.Read(interpreter, top - 1);
            T1 first = SlotValue<T1>.Read(interpreter, top - 2);
            return Constructed(interpreter, top - 2, make(first, second), isNewObject);
        });

    public void RegisterConstructorRedirection(Func<T, T> copy) =>
        domain.Forward(typeof(T).GetConstructor([typeof(T)]), (interpreter, top, _, _, isNewObject) =>
            Constructed(interpreter, top - 1, copy(SlotValue<T>.Read(interpreter, top - 1)), isNewObject));

    public void RegisterConstructorRedirection(Func<float, float, float, T> make) =>
        domain.Forward(typeof(T).GetConstructor([typeof(float), typeof(float), typeof(float)]), (interpreter, top, _, _, isNewObject) =>
            Constructed(interpreter, top - 3, make(Float(top - 3), Float(top - 2), Float(top - 1)), isNewObject));

    public void RegisterConstructorRedirection(Func<float, float, float, float, T> make) =>
        domain.Forward(typeof(T).GetConstructor([typeof(float), typeof(float), typeof(float), typeof(float)]), (interpreter, top, _, _, isNewObject) =>
            Constructed(interpreter, top - 4, make(Float(top - 4), Float(top - 3), Float(top - 2), Float(top - 1)), isNewObject));

    static float Float(StackSlot* slot) => SlotValue<float>.Read(null!, slot);

    /// <summary>A new object takes the place of its first argument. Otherwise the slot below names the variable to fill.</summary>
    StackSlot* Constructed(ScriptInterpreter interpreter, StackSlot* first, T value, bool isNewObject)
    {
        if (isNewObject)
        {
            binder.Write(interpreter, first, value);
            return first + 1;
        }

        binder.CopyToStack(ref value, ScriptInterpreter.ValueBase(ScriptInterpreter.Resolve(first - 1)));
        return first - 1;
    }

    public void RegisterMethodRedirection(params string[] getters)
    {
        foreach (string name in getters)
        {
            if (Find(name) is not { } method) continue;

            var value = (T)method.Invoke(null, null)!;
            domain.Forward(method, (interpreter, top, _, _, _) =>
            {
                binder.Write(interpreter, top, value);
                return top + 1;
            });
        }
    }

    public void RegisterMethodRedirection<TResult>(string name, Func<T, TResult> get) where TResult : unmanaged => Redirect(Find(name), get);

    public void RegisterMethodRedirection<T1, TResult>(params string[] names) where T1 : unmanaged where TResult : unmanaged
    {
        foreach (string name in names)
            if (Find(name, typeof(T1)) is { } method) Redirect(method, method.CreateDelegate<Func<T1, TResult>>());
    }

    void Redirect<T1, TResult>(MethodInfo? method, Func<T1, TResult> call) where T1 : unmanaged where TResult : unmanaged
    {
        var result = new SlotValue<TResult>(domain);
        domain.Forward(method, (interpreter, top, _, _, _) => result.Write(interpreter, top - 1, call(SlotValue<T1>.Read(interpreter, top - 1))));
    }

    // Only the most recent value can be freed, so the last argument is read first.

    public void RegisterMethodRedirection<T1, T2, TResult>(params string[] names) where T1 : unmanaged where T2 : unmanaged where TResult : unmanaged
    {
        var result = new SlotValue<TResult>(domain);
        foreach (string name in names)
        {
            if (Find(name, typeof(T1), typeof(T2)) is not { } method) continue;

            var call = method.CreateDelegate<Func<T1, T2, TResult>>();
            domain.Forward(method, (interpreter, top, _, _, _) =>
            {
                T2 second = SlotValue<T2>.Read(interpreter, top - 1);
                T1 first = SlotValue<T1>.Read(interpreter, top - 2);
                return result.Write(interpreter, top - 2, call(first, second));
            });
        }
    }

    public void RegisterMethodRedirection<T1, T2, T3, TResult>(params string[] names)
        where T1 : unmanaged where T2 : unmanaged where T3 : unmanaged where TResult : unmanaged
    {
        var result = new SlotValue<TResult>(domain);
        foreach (string name in names)
        {
            if (Find(name, typeof(T1), typeof(T2), typeof(T3)) is not { } method) continue;

            var call = method.CreateDelegate<Func<T1, T2, T3, TResult>>();
            domain.Forward(method, (interpreter, top, _, _, _) =>
            {
                T3 third = SlotValue<T3>.Read(interpreter, top - 1);
                T2 second = SlotValue<T2>.Read(interpreter, top - 2);
                T1 first = SlotValue<T1>.Read(interpreter, top - 3);
                return result.Write(interpreter, top - 3, call(first, second, third));
            });
        }
    }

    public void RegisterMethodRedirection<T1, T2, T3, T4, TResult>(params string[] names)
        where T1 : unmanaged where T2 : unmanaged where T3 : unmanaged where T4 : unmanaged where TResult : unmanaged
    {
        var result = new SlotValue<TResult>(domain);
        foreach (string name in names)
        {
            if (Find(name, typeof(T1), typeof(T2), typeof(T3), typeof(T4)) is not { } method) continue;

            var call = method.CreateDelegate<Func<T1, T2, T3, T4, TResult>>();
            domain.Forward(method, (interpreter, top, _, _, _) =>
            {
                T4 fourth = SlotValue<T4>.Read(interpreter, top - 1);
                T3 third = SlotValue<T3>.Read(interpreter, top - 2);
                T2 second = SlotValue<T2>.Read(interpreter, top - 3);
                T1 first = SlotValue<T1>.Read(interpreter, top - 4);
                return result.Write(interpreter, top - 4, call(first, second, third, fourth));
            });
        }
    }
}
