/*
 * Lets the interpreter hold a Color unboxed on its stack. Register names the constructors,
 * operators and static members to redirect, grouped by signature, while CopyToStack and
 * AssignFromStack move the four channels between a Color and its slots.
 */
using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class ColorBinder : ValueTypeBinder<Color>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Color>(this, domain);
        members.RegisterConstructorRedirection((r, g, b, a) => new Color(r, g, b, a));
        members.RegisterConstructorRedirection((r, g, b) => new Color(r, g, b));
        // The last type is the result and those before it are the parameters, so operators with
        // the same signature share a line.
        members.RegisterMethodRedirection<Color, Color, Color>("op_Addition", "op_Subtraction", "op_Multiply");
        members.RegisterMethodRedirection<Color, float, Color>("op_Multiply", "op_Division");
        members.RegisterMethodRedirection<float, Color, Color>("op_Multiply");
        members.RegisterMethodRedirection<Color, Color, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection<Color, Vector4>("op_Implicit");
        members.RegisterMethodRedirection<Vector4, Color>("op_Implicit");
        members.RegisterMethodRedirection("get_red", "get_green", "get_blue", "get_white", "get_black",
            "get_yellow", "get_cyan", "get_magenta", "get_gray", "get_grey", "get_clear");
        members.RegisterMethodRedirection<Color, Color, float, Color>("Lerp", "LerpUnclamped");
        members.RegisterMethodRedirection<float, float, float, Color>("HSVToRGB");
        members.RegisterMethodRedirection<float, float, float, bool, Color>("HSVToRGB");
    }

    public override void CopyToStack(ref Color value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        // Field 1 is valueBase[-1]: a red of 1.0 is stored there as the integer 1065353216, its
        // float bits.
        slots[1] = value.r;
        slots[2] = value.g;
        slots[3] = value.b;
        slots[4] = value.a;
    }

    public override void AssignFromStack(ref Color value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        // The order must mirror CopyToStack, or channels would change places.
        value = new Color(slots[1], slots[2], slots[3], slots[4]);
    }
}
