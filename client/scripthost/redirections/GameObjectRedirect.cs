/*
 * Answers the generic AddComponent and GetComponent calls that script code makes on a SceneObject.
 * Both handlers take the owner from the slot below top and the wanted class from the call's
 * generic argument. GetComponent then splits: a script class is looked up by Find among the
 * adaptor components, a host class by the engine itself.
 */
using System.Reflection;
using Engine;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script code add its own classes to scene objects and find them there.</summary>
public static unsafe class GameObjectRedirect
{
    static readonly List<ComponentAdaptor.ILComponentAdaptor> Adaptors = [];

    public static void RegisterScriptHostRedirection(ScriptDomain domain)
    {
        foreach (MethodInfo method in typeof(SceneObject).GetMethods())
        {
            // Leaves out overloads without a type parameter, since the handlers read
            // GenericArguments[0].
            if (!method.IsGenericMethod || method.GetGenericArguments().Length != 1) continue;

            if (method.Name == nameof(AddComponent)) domain.Redirect(method, AddComponent);
            else if (method.Name == nameof(GetComponent)) domain.Redirect(method, GetComponent);
        }
    }

    static StackSlot* AddComponent(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        SceneObject owner = TakeOwner(interpreter, top - 1);
        // The result takes the owner's slot, so one value goes, one comes, and top stays as it is.
        interpreter.StoreObject(top - 1, owner.AddComponent(method.GenericArguments[0].HostType));
        return top;
    }

    static StackSlot* GetComponent(ScriptInterpreter interpreter, StackSlot* top, List<object?> objects, CallInfo method, bool isNewObject)
    {
        SceneObject owner = TakeOwner(interpreter, top - 1);
        TypeRecord wanted = method.GenericArguments[0];
        interpreter.StoreObject(top - 1, wanted is ScriptType type ? Find(owner, type) : owner.GetComponent(wanted.HostType));
        return top;
    }

    /// <summary>The class must be the very one: a subclass does not count.</summary>
    static IScriptObject? Find(SceneObject owner, ScriptType type)
    {
        // Compares the type of the script instance behind each adaptor; the first match wins, and
        // none gives null.
        foreach (ComponentAdaptor.ILComponentAdaptor component in owner.GetComponents(Adaptors))
            if (component.ILInstance.Type == type) return component.ILInstance;
        return null;
    }

    static SceneObject TakeOwner(ScriptInterpreter interpreter, StackSlot* slot)
    {
        var owner = (SceneObject)interpreter.ToObject(slot)!;
        interpreter.Release(slot);
        return owner;
    }
}
