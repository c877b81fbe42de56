using Engine;

/// <summary>One setting of the grading. Templates give it as a record: "saturation  value=10".</summary>
[Stored]
public class Parameter<T>(T start)
{
    [Stored] T value = start;

    /// <summary>For tools that blend settings; the setups read the value either way.</summary>
    public bool overrideState;

    public virtual T Value { get => value; set => this.value = value; }
}

/// <summary>It reads within its range, whatever was set or stored.</summary>
public class ClampedParameter(float start, float min, float max) : Parameter<float>(start)
{
    public override float Value => Math.Clamp(base.Value, min, max);
}

public class TonemappingModeParameter(TonemappingMode start) : Parameter<TonemappingMode>(start);

public class TextureCurveParameter(TextureCurve start) : Parameter<TextureCurve>(start);
