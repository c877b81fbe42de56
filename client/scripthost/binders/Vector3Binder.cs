using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class Vector3Binder : ValueTypeBinder<Vector3>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Vector3>(this, domain);
        members.RegisterConstructorRedirection((x, y, z) => new Vector3(x, y, z));
        members.RegisterConstructorRedirection<float, float>((x, y) => new Vector3(x, y));
        members.RegisterMethodRedirection<Vector3, Vector3, Vector3>("op_Addition", "op_Subtraction", "Cross", "Reflect", "Project", "ProjectOnPlane", "Min", "Max");
        members.RegisterMethodRedirection<Vector3, float, Vector3>("op_Multiply", "op_Division", "ClampMagnitude");
        members.RegisterMethodRedirection<float, Vector3, Vector3>("op_Multiply");
        members.RegisterMethodRedirection<Vector3, Vector3>("op_UnaryNegation", "Normalize");
        members.RegisterMethodRedirection<Vector3, Vector3, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection("get_negativeInfinity", "get_positiveInfinity", "get_right", "get_left",
            "get_down", "get_up", "get_back", "get_forward", "get_zero", "get_one");
        members.RegisterMethodRedirection<Vector3, Vector3, float, float, Vector3>("RotateTowards");
        members.RegisterMethodRedirection<Vector3, Vector3, float>("Dot", "Distance", "Angle");
        members.RegisterMethodRedirection<Vector3, Vector3, float, Vector3>("Lerp", "LerpUnclamped", "MoveTowards", "SlerpUnclamped", "Slerp");
        members.RegisterMethodRedirection<Vector3, Vector3, Vector3, float>("SignedAngle");
        members.RegisterMethodRedirection<Vector3, float>("Magnitude", "SqrMagnitude");
        members.RegisterMethodRedirection("get_magnitude", v => v.magnitude);
        members.RegisterMethodRedirection("get_normalized", v => v.normalized);
        members.RegisterMethodRedirection("get_sqrMagnitude", v => v.sqrMagnitude);
    }

    public override void CopyToStack(ref Vector3 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        slots[1] = value.x;
        slots[2] = value.y;
        slots[3] = value.z;
    }

    public override void AssignFromStack(ref Vector3 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        value = new Vector3(slots[1], slots[2], slots[3]);
    }
}
