using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class Vector4Binder : ValueTypeBinder<Vector4>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Vector4>(this, domain);
        members.RegisterConstructorRedirection((x, y, z, w) => new Vector4(x, y, z, w));
        members.RegisterConstructorRedirection((x, y, z) => new Vector4(x, y, z));
        members.RegisterConstructorRedirection<float, float>((x, y) => new Vector4(x, y));
        members.RegisterMethodRedirection<Vector4, Vector4, Vector4>("op_Addition", "op_Subtraction", "Scale", "Project", "Min", "Max");
        members.RegisterMethodRedirection<Vector4, float, Vector4>("op_Multiply", "op_Division");
        members.RegisterMethodRedirection<float, Vector4, Vector4>("op_Multiply");
        members.RegisterMethodRedirection<Vector4, Vector4>("op_UnaryNegation", "Normalize");
        members.RegisterMethodRedirection<Vector4, Vector4, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection<Vector3, Vector4>("op_Implicit");
        members.RegisterMethodRedirection<Vector2, Vector4>("op_Implicit");
        members.RegisterMethodRedirection("get_one", "get_zero", "get_negativeInfinity", "get_positiveInfinity");
        members.RegisterMethodRedirection<Vector4, Vector4, float, Vector4>("Lerp", "LerpUnclamped", "MoveTowards");
        members.RegisterMethodRedirection<Vector4, Vector4, float>("Dot", "Distance");
        members.RegisterMethodRedirection<Vector4, float>("Magnitude");
        members.RegisterMethodRedirection("get_normalized", v => v.normalized);
        members.RegisterMethodRedirection("get_magnitude", v => v.magnitude);
        members.RegisterMethodRedirection("get_sqrMagnitude", v => v.sqrMagnitude);
    }

    public override void CopyToStack(ref Vector4 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        slots[1] = value.x;
        slots[2] = value.y;
        slots[3] = value.z;
        slots[4] = value.w;
    }

    public override void AssignFromStack(ref Vector4 value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        value = new Vector4(slots[1], slots[2], slots[3], slots[4]);
    }
}
