/*
 * Lets the interpreter keep a Quaternion as four stack slots instead of a boxed object. Register
 * lists the members to redirect by signature, and the two copy methods turn the slots into a
 * Quaternion and back, both using the order x, y, z, w.
 */
using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class QuaternionBinder : ValueTypeBinder<Quaternion>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Quaternion>(this, domain);
        members.RegisterConstructorRedirection((x, y, z, w) => new Quaternion(x, y, z, w));
        members.RegisterMethodRedirection<Quaternion, Quaternion, Quaternion>("op_Multiply");
        members.RegisterMethodRedirection<Quaternion, Vector3, Vector3>("op_Multiply");
        members.RegisterMethodRedirection<Quaternion, Quaternion, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection("get_identity");
        // Overloads need a registration each: Euler is named here for one vector and below for
        // three floats, and LookRotation here for one vector and below for two.
        members.RegisterMethodRedirection<Vector3, Quaternion>("Euler", "LookRotation");
        members.RegisterMethodRedirection<float, float, float, Quaternion>("Euler");
        members.RegisterMethodRedirection<Quaternion, Quaternion, float>("Dot", "Angle");
        members.RegisterMethodRedirection<Vector3, Vector3, Quaternion>("FromToRotation", "LookRotation");
        members.RegisterMethodRedirection<Quaternion, Quaternion>("Inverse", "Normalize");
        members.RegisterMethodRedirection<Quaternion, Quaternion, float, Quaternion>("Slerp", "SlerpUnclamped", "Lerp", "LerpUnclamped", "RotateTowards");
        members.RegisterMethodRedirection<float, Vector3, Quaternion>("AngleAxis");
        // An instance property is given with a function that reads it, unlike the static
        // get_identity, which needs only its name.
        members.RegisterMethodRedirection("get_normalized", q => q.normalized);
        members.RegisterMethodRedirection("get_eulerAngles", q => q.eulerAngles);
    }

    public override void CopyToStack(ref Quaternion value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        // The slots run downwards, from x at valueBase[-1] to w at valueBase[-4].
        slots[1] = value.x;
        slots[2] = value.y;
        slots[3] = value.z;
        slots[4] = value.w;
    }

    public override void AssignFromStack(ref Quaternion value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        // The parts are taken as they stand; nothing is normalized here.
        value = new Quaternion(slots[1], slots[2], slots[3], slots[4]);
    }
}
