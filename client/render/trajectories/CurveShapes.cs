/*
 * Defines the kinds of flight shape and reads each from JSON. A kind's ParserFromJsonData has the
 * generic parser of CurveShapeBase create the object and read the common fields, then adds its
 * own; the normal kind and the two derived from it share ReadNormal for this. The readers are
 * those of the base class, so an absent number or flag gives 0 or false, and a wrong kind throws
 * before a shape is returned.
 */
using Engine;
using Newtonsoft.Json.Linq;

namespace Utility;

[Stored]
public class NormalCurveShape : CurveShapeBase
{
    public int angle;
    public bool crossNetFix;
    public int fixAmplitude;
    public bool specialSpeed;
    public int minChangeThreshold, firstHalfSegmentTime, speedLerpFactor, lastHalfSegmentTime;

    public static NormalCurveShape ParserFromJsonData(JToken json) => ReadNormal<NormalCurveShape>(json);

    /// <summary>
    /// Creates a T and not a NormalCurveShape, so that a subclass gets an object of its own type
    /// and has only its additional fields left to read.
    /// </summary>
    protected static T ReadNormal<T>(JToken json) where T : NormalCurveShape, new()
    {
        // With a type argument the name means the generic parser of the base class, not the method
        // above, which would lead back here.
        T shape = ParserFromJsonData<T>(json);
        shape.angle = GetIntFromJson(json, "angle");
        shape.crossNetFix = GetBoolFromJson(json, "crossNetFix");
        shape.fixAmplitude = GetIntFromJson(json, "fixAmplitude");
        shape.specialSpeed = GetBoolFromJson(json, "specialSpeed");
        shape.minChangeThreshold = GetIntFromJson(json, "minChangeThreshold");
        shape.firstHalfSegmentTime = GetIntFromJson(json, "firstHalfSegmentTime");
        shape.speedLerpFactor = GetIntFromJson(json, "speedLerpFactor");
        shape.lastHalfSegmentTime = GetIntFromJson(json, "lastHalfSegmentTime");
        return shape;
    }
}

/// <summary>Seems to land elsewhere at first.</summary>
[Stored]
public class NormalFakeDropCurveShape : NormalCurveShape
{
    public float offset, backTime;

    /// <summary>
    /// This hides the inherited parser and does not override it, so the class named in the call
    /// decides. NormalCurveShape.ParserFromJsonData reads the same JSON into a plain
    /// NormalCurveShape, without offset and backTime.
    /// </summary>
    public static new NormalFakeDropCurveShape ParserFromJsonData(JToken json)
    {
        var shape = ReadNormal<NormalFakeDropCurveShape>(json);
        (shape.offset, shape.backTime) = (GetFloatFromJson(json, "offset"), GetFloatFromJson(json, "backTime"));
        return shape;
    }
}

/// <summary>Swerves, and lands where it would have.</summary>
[Stored]
public class TurnAroundCurveShape : NormalCurveShape
{
    public float offset, backTime;

    public static new TurnAroundCurveShape ParserFromJsonData(JToken json)
    {
        var shape = ReadNormal<TurnAroundCurveShape>(json);
        (shape.offset, shape.backTime) = (GetFloatFromJson(json, "offset"), GetFloatFromJson(json, "backTime"));
        return shape;
    }
}

[Stored]
public class ParabolaDownCurveShape : CurveShapeBase
{
    /// <summary>
    /// This crossNetFix is read from the same key as that of NormalCurveShape but is a separate
    /// field, as the two classes have only CurveShapeBase in common.
    /// </summary>
    public bool crossNetFix, dropPosFix;
    public int parabolaMinA, parabolaMaxA, velocity;

    public static ParabolaDownCurveShape ParserFromJsonData(JToken json)
    {
        var shape = ParserFromJsonData<ParabolaDownCurveShape>(json);
        shape.crossNetFix = GetBoolFromJson(json, "crossNetFix");
        shape.dropPosFix = GetBoolFromJson(json, "dropPosFix");
        shape.parabolaMinA = GetIntFromJson(json, "parabolaMinA");
        shape.parabolaMaxA = GetIntFromJson(json, "parabolaMaxA");
        shape.velocity = GetIntFromJson(json, "velocity");
        return shape;
    }
}

[Stored]
public class FallingCurveShape : CurveShapeBase
{
    public int startHeight, startVelocity;
    public float gravity;

    public static FallingCurveShape ParserFromJsonData(JToken json)
    {
        var shape = ParserFromJsonData<FallingCurveShape>(json);
        // The kinds of number differ within this class: startHeight takes 2 and throws on 2.0,
        // gravity takes 9.8 and throws on 9.
        shape.startHeight = GetIntFromJson(json, "startHeight");
        shape.startVelocity = GetIntFromJson(json, "startVelocity");
        shape.gravity = GetFloatFromJson(json, "gravity");
        return shape;
    }
}
