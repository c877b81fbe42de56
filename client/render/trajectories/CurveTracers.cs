using Engine;

namespace Utility;

/// <summary>Names each kind of shape, with the first of its ids and its tracer.</summary>
public class CurveShapeSelector : Component
{
    public record struct TypeBinder(int curveIdSeg, Type tracerType);

    public readonly Dictionary<string, TypeBinder> shapeTypes = new()
    {
        ["常规"] = new(1000, typeof(NormalCurveTracer)),
        ["落点不变拐弯型"] = new(3000, typeof(TurnAroundCurveTracer)),
        ["抛物线下压型"] = new(4000, typeof(ParabolaDownCurveTracer)),
        ["直线下坠型"] = new(5000, typeof(FallingCurveTracer)),
        ["常规（带假落点）"] = new(6000, typeof(NormalFakeDropCurveTracer)),
    };
}

/// <summary>Keeps the flight that the game logic has computed last.</summary>
public class BadmintonTracerBase : Component
{
    public object? calcCurveResMsg;

    public void SetCalcCurveResMsg(object? message) => calcCurveResMsg = message;
}

public class NormalCurveTracer : BadmintonTracerBase;

public class TurnAroundCurveTracer : BadmintonTracerBase;

public class ParabolaDownCurveTracer : BadmintonTracerBase;

public class FallingCurveTracer : BadmintonTracerBase;

public class NormalFakeDropCurveTracer : BadmintonTracerBase;

// Marks in the scene for editing flights

public class DropArea : Component;

public class ActionPreviewTools : Component;
