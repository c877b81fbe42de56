/*
 * Prepares a new domain for the test scripts. Make registers the adaptors, the delegate signatures
 * and converters, an optional vector binder and the redirected methods. GetStack and Log are two
 * of those redirects: they work directly on the slot stack and return its new top.
 */
using Host;
using Interpreter;

namespace InterpreterTests;

/// <summary>What a client registers with a new domain.</summary>
static unsafe class Registrations
{
    public static void Make(ScriptDomain domain, VectorBinder? binder = null)
    {
        domain.RegisterAdaptor(new ItemAdaptor());
        domain.RegisterAdaptor(new BagAdaptor());
        domain.RegisterAdaptor(new ShopAdaptor());
        domain.RegisterAdaptor(new ComponentAdaptor());
        domain.RegisterAdaptor(new ComparerAdaptor());
        domain.RegisterFunctionSignature<int, int>();
        domain.RegisterFunctionSignature<Item, int, int>();
        domain.RegisterMethodSignature<int>();
        domain.RegisterMethodSignature<string>();
        // The cast shows which delegate type the converter has to be handed, here a plain Action.
        domain.RegisterConverter<TimerHandler>(callback => new TimerHandler((Action)callback));
        domain.RegisterConverter<Rating>(callback => new Rating((Func<Item, int, int>)callback));
        domain.RegisterFunctionSignature<IScriptObject, IScriptObject, int>();
        domain.RegisterFunctionSignature<IScriptObject, bool>();
        // The cast sits inside the lambda, so a callback of the wrong type fails at the first
        // comparison, not at conversion as with the predicate below.
        domain.RegisterConverter<Comparison<IScriptObject>>(callback => new Comparison<IScriptObject>((a, b) => ((Func<IScriptObject, IScriptObject, int>)callback)(a, b)));
        domain.RegisterConverter<Predicate<IScriptObject>>(callback => new Predicate<IScriptObject>((Func<IScriptObject, bool>)callback));
        if (binder != null) domain.RegisterValueTypeBinder(binder);
        ComponentAdaptor.Redirect(domain);
        domain.Redirect(typeof(Journal).GetMethod("GetStack"), GetStack);
        domain.Redirect(typeof(Journal).GetMethod("Log"), Log);
    }

    static StackSlot* GetStack(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        // The method takes no argument, so the result goes into the first free slot and the top
        // rises by one.
        interpreter.StoreObject(top, interpreter.Domain.DebugService.GetStackTrace(interpreter));
        return top + 1;
    }

    static StackSlot* Log(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        // Read the message before releasing its slot. Log returns nothing, so the top falls by
        // one; a null message is logged as "script: NULL".
        object? message = interpreter.ToObject(top - 1);
        interpreter.Release(top - 1);
        Journal.Log("script: " + (message ?? "NULL"));
        return top - 1;
    }
}
