using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class Vector2Binder : ValueTypeBinder<Vector2>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Vector2>(this, domain);
        members.RegisterConstructorRedirection<float, float>((x, y) => new Vector2(x, y));
        members.RegisterMethodRedirection<Vector2, Vector2, Vector2>("op_Addition", "op_Subtraction", "op_Multiply", "Scale", "Reflect", "Min", "Max");
        members.RegisterMethodRedirection<Vector2, float, Vector2>("op_Multiply", "op_Division", "ClampMagnitude");
        members.RegisterMethodRedirection<float, Vector2, Vector2>("op_Multiply");
        members.RegisterMethodRedirection<Vector2, Vector2>("op_UnaryNegation", "Perpendicular");
        members.RegisterMethodRedirection<Vector2, Vector2, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection<Vector2, Vector3>("op_Implicit");
        members.RegisterMethodRedirection<Vector3, Vector2>("op_Implicit");
        members.RegisterMethodRedirection("get_one", "get_zero", "get_up", "get_down", "get_left", "get_right", "get_positiveInfinity", "get_negativeInfinity");
        members.RegisterMethodRedirection<Vector2, Vector2, float>("Dot", "Distance", "Angle", "SignedAngle");
        members.RegisterMethodRedirection<Vector2, Vector2, float, Vector2>("Lerp", "LerpUnclamped", "MoveTowards");
        members.RegisterMethodRedirection<Vector2, float>("SqrMagnitude");
        members.RegisterMethodRedirection("get_magnitude", v => v.magnitude);
        members.RegisterMethodRedirection("get_sqrMagnitude", v => v.sqrMagnitude);
        members.RegisterMethodRedirection("get_normalized", v => v.normalized);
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
