/*
 * Handles Vector on the slot stack without calling its members through reflection. A vector's
 * components lie below its value base, X at -1, Y at -2 and Z at -3, with the float's bits in
 * Value. Register connects the members to handlers, which read their operands from below top,
 * write the result over the lowest one and return the new top.
 */
using System.Reflection;
using Host;
using Interpreter;

namespace InterpreterTests;

/// <summary>Runs the vector's constructors, operators and getters on the slot stack, as the client does for its own value types.</summary>
/// <param name="forwards">It says that its handlers give what the members give, as the client's do.</param>
sealed unsafe class VectorBinder(bool forwards = false) : ValueTypeBinder<Vector>
{
    /// <summary>Tells tests that calls come this way.</summary>
    public int Calls;

    public override void CopyToStack(ref Vector value, StackSlot* valueBase)
    {
        // Only Value is written, so the slot's Kind has to be set already. For example, 1f is
        // stored as the integer 1065353216.
        valueBase[-1].Value = BitConverter.SingleToInt32Bits(value.X);
        valueBase[-2].Value = BitConverter.SingleToInt32Bits(value.Y);
        valueBase[-3].Value = BitConverter.SingleToInt32Bits(value.Z);
    }

    public override void AssignFromStack(ref Vector value, StackSlot* valueBase)
    {
        value.X = Float(valueBase - 1);
        value.Y = Float(valueBase - 2);
        value.Z = Float(valueBase - 3);
    }

    public override void Register(ScriptDomain domain)
    {
        // Both domain methods take the same handlers, so one list of registrations serves either
        // mode.
        Action<MethodBase?, SlotHandler> register = forwards ? domain.Forward : domain.Redirect;
        register(typeof(Vector).GetConstructor([typeof(float), typeof(float), typeof(float)]), (i, top, _, _, isNew) => Construct(i, top, 3, isNew));
        register(typeof(Vector).GetConstructor([typeof(float), typeof(float)]), (i, top, _, _, isNew) => Construct(i, top, 2, isNew));
        // Both operands are read before Answer overwrites the slot of a. Two slots become one, so
        // the new top is top - 1.
        register(typeof(Vector).GetMethod("op_Addition"), (i, top, _, _, _) => { Vector b = Read(i, top - 1), a = Read(i, top - 2); return Answer(i, top - 2, a + b); });
        register(typeof(Vector).GetMethod("op_Multiply", [typeof(Vector), typeof(float)]), (i, top, _, _, _) => { float f = Float(top - 1); return Answer(i, top - 2, Read(i, top - 2) * f); });
        register(typeof(Vector).GetMethod("op_Equality"), (i, top, _, _, _) => { Vector b = Read(i, top - 1), a = Read(i, top - 2); top[-2] = new StackSlot { Kind = SlotKind.Integer, Value = a == b ? 1 : 0 }; return top - 1; });
        register(typeof(Vector).GetMethod("get_Length"), (i, top, _, _, _) => { float length = Read(i, top - 1).Length; top[-1] = new StackSlot { Kind = SlotKind.Float, Value = BitConverter.SingleToInt32Bits(length) }; return top; });
        // Read once here and captured, so the handler below does not run the getter.
        Vector one = Vector.One;
        register(typeof(Vector).GetMethod("get_One"), (i, top, _, _, _) => Answer(i, top, one));
        // GetMethod gives null for a name it does not find, so this registers a handler for a null
        // method.
        register(typeof(Vector).GetMethod("no_such_member"), (_, top, _, _, _) => top);
    }

    /// <summary>
    /// For a new object the vector replaces its arguments. Otherwise the slot below the arguments
    /// refers to an existing vector, which is filled in place, and that slot is consumed too. With
    /// two arguments and top at 10, the first case returns 9 and the second 7.
    /// </summary>
    StackSlot* Construct(ScriptInterpreter interpreter, StackSlot* top, int count, bool isNewObject)
    {
        StackSlot* first = top - count;
        if (isNewObject) return Answer(interpreter, first, new Vector(Float(first), Float(first + 1), count == 3 ? Float(first + 2) : 0));

        Calls++;
        StackSlot* target = ScriptInterpreter.ValueBase(ScriptInterpreter.Resolve(first - 1));
        for (int i = 0; i < count; i++) target[-1 - i] = first[i];
        // The two-argument constructor leaves Z at zero, and the slot may still hold an old value.
        if (count == 2) target[-3].Value = 0;
        return first - 1;
    }

    StackSlot* Answer(ScriptInterpreter interpreter, StackSlot* slot, Vector value)
    {
        Calls++;
        Write(interpreter, slot, value);
        return slot + 1;
    }

    /// <summary>
    /// Resolve comes first because the slot may refer to another slot that holds the float.
    /// </summary>
    static float Float(StackSlot* slot) => BitConverter.Int32BitsToSingle(ScriptInterpreter.Resolve(slot)->Value);
}
