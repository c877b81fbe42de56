using Engine;

namespace Q7B3.UI;

/// <summary>Hands values to the material of its object's graphic in each frame, so that clips can move them. An empty name is left out.</summary>
public class UIMatParameter : Component
{
    public string parameter1 = "", parameter2 = "", parameter3 = "", parameter4 = "";
    public Vector4 value1, value2, value3, value4;
    public string parameter5 = "", parameter6 = "";
    public Color value5, value6;

    Graphic? _graphic;

    protected override void OnCreated() => ApplyParameters();

    protected override void OnFrame() => ApplyParameters();

    public void ApplyParameters()
    {
        if (_graphic == null) _graphic = Owner.GetComponent<Graphic>();
        if (_graphic == null) return;

        ShaderValues values = _graphic.DrawnMaterial.Values;
        if (parameter1 != "") values.Set(parameter1, value1);
        if (parameter2 != "") values.Set(parameter2, value2);
        if (parameter3 != "") values.Set(parameter3, value3);
        if (parameter4 != "") values.Set(parameter4, value4);
        if (parameter5 != "") values.Set(parameter5, value5);
        if (parameter6 != "") values.Set(parameter6, value6);
    }
}
