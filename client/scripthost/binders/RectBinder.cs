using Engine;
using Interpreter;

namespace ScriptHost;

/// <inheritdoc/>
public sealed unsafe class RectBinder : ValueTypeBinder<Rect>
{
    public override void Register(ScriptDomain domain)
    {
        var members = new ValueTypeBinderHelper<Rect>(this, domain);
        members.RegisterConstructorRedirection((x, y, width, height) => new Rect(x, y, width, height));
        members.RegisterConstructorRedirection<Vector2, Vector2>((position, size) => new Rect(position, size));
        members.RegisterConstructorRedirection(source => new Rect(source));
        members.RegisterMethodRedirection<Rect, Rect, bool>("op_Equality", "op_Inequality");
        members.RegisterMethodRedirection("get_zero");
        members.RegisterMethodRedirection<float, float, float, float, Rect>("MinMaxRect");
        members.RegisterMethodRedirection<Rect, Vector2, Vector2>("NormalizedToPoint", "PointToNormalized");
    }

    public override void CopyToStack(ref Rect value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        slots[1] = value.height;
        slots[2] = value.x;
        slots[3] = value.y;
        slots[4] = value.width;
    }

    public override void AssignFromStack(ref Rect value, StackSlot* valueBase)
    {
        var slots = new FloatSlots(valueBase);
        value = new Rect(slots[2], slots[3], slots[4], slots[1]);
    }
}
