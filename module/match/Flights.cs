using Engine;
using Newtonsoft.Json.Linq;
using Q7B3.Res;
using Utility;

namespace Q7B3;

/// <summary>How a shot flies, as the scripts want it, from its trajectory record.</summary>
public class Flight
{
    // The records' angles and speeds are those of a flight of so many metres
    const float Length = 9;

    public readonly CurveShapeBase Shape;

    /// <summary>The rise is how far its middle lies above the straight way.</summary>
    public readonly float Seconds, Rise;

    Flight(NormalCurveShape shape)
    {
        Shape = shape;
        Seconds = (shape.firstHalfSegmentTime + shape.lastHalfSegmentTime) / 1000f;
        Rise = Length * MathF.Tan(shape.angle * MathF.PI / 180) / 4;
    }

    /// <summary>Its lengths are centimetres.</summary>
    Flight(ParabolaDownCurveShape shape)
    {
        Shape = shape;
        Seconds = Length * 100 / shape.velocity;
        Rise = shape.parabolaMaxA / 100f;
    }

    /// <summary>In the order of <see cref="Shot"/>.</summary>
    public static Flight[] Load()
    {
        var records = JObject.Parse(ResManager.Instance.Load<TextAsset>("JsonData/Trajectories")!.Text);
        return
        [
            new(NormalCurveShape.ParserFromJsonData(records["Clear"]!)),
            new(NormalCurveShape.ParserFromJsonData(records["Drop"]!)),
            new(ParabolaDownCurveShape.ParserFromJsonData(records["Smash"]!)),
        ];
    }
}
