using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class QuaternionBinder : ValueTypeBinder<Quaternion>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Quaternion>(this, domain);
        members.Constructor((x, y, z, w) => new Quaternion(x, y, z, w));
        members.Functions<Quaternion, Quaternion, Quaternion>("op_Multiply");
        members.Functions<Quaternion, Vector3, Vector3>("op_Multiply");
        members.Functions<Quaternion, Quaternion, bool>("op_Equality", "op_Inequality");
        members.Constants("get_identity");
        members.Functions<Vector3, Quaternion>("Euler", "LookRotation");
        members.Functions<float, float, float, Quaternion>("Euler");
        members.Functions<Quaternion, Quaternion, float>("Dot", "Angle");
        members.Functions<Vector3, Vector3, Quaternion>("FromToRotation", "LookRotation");
        members.Functions<Quaternion, Quaternion>("Inverse", "Normalize");
        members.Functions<Quaternion, Quaternion, float, Quaternion>("Slerp", "SlerpUnclamped", "Lerp", "LerpUnclamped", "RotateTowards");
        members.Functions<float, Vector3, Quaternion>("AngleAxis");
        members.Getter("get_normalized", q => q.normalized);
        members.Getter("get_eulerAngles", q => q.eulerAngles);
    }

    public override void CopyToStack(ref Quaternion value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        slots[1] = value.x;
        slots[2] = value.y;
        slots[3] = value.z;
        slots[4] = value.w;
    }

    public override void AssignFromStack(ref Quaternion value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        value = new Quaternion(slots[1], slots[2], slots[3], slots[4]);
    }
}
