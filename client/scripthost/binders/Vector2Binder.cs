using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class Vector2Binder : ValueTypeBinder<Vector2>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Vector2>(this, domain);
        members.Constructor<float, float>((x, y) => new Vector2(x, y));
        members.Functions<Vector2, Vector2, Vector2>("op_Addition", "op_Subtraction", "op_Multiply", "Scale", "Reflect", "Min", "Max");
        members.Functions<Vector2, float, Vector2>("op_Multiply", "op_Division", "ClampMagnitude");
        members.Functions<float, Vector2, Vector2>("op_Multiply");
        members.Functions<Vector2, Vector2>("op_UnaryNegation", "Perpendicular");
        members.Functions<Vector2, Vector2, bool>("op_Equality", "op_Inequality");
        members.Functions<Vector2, Vector3>("op_Implicit");
        members.Functions<Vector3, Vector2>("op_Implicit");
        members.Constants("get_one", "get_zero", "get_up", "get_down", "get_left", "get_right", "get_positiveInfinity", "get_negativeInfinity");
        members.Functions<Vector2, Vector2, float>("Dot", "Distance", "Angle", "SignedAngle");
        members.Functions<Vector2, Vector2, float, Vector2>("Lerp", "LerpUnclamped", "MoveTowards");
        members.Functions<Vector2, float>("SqrMagnitude");
        members.Getter("get_magnitude", v => v.magnitude);
        members.Getter("get_sqrMagnitude", v => v.sqrMagnitude);
        members.Getter("get_normalized", v => v.normalized);
    }

    public override void CopyToStack(ref Vector2 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        slots[1] = value.x;
        slots[2] = value.y;
    }

    public override void AssignFromStack(ref Vector2 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        value = new Vector2(slots[1], slots[2]);
    }
}
