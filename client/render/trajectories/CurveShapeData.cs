/*
 * Wraps the list of each kind of shape and hands it out as a list of the base type, so that
 * callers can treat the kinds alike. A List of a subclass is no List of the base class, so the
 * first call copies the references into a new list, and later calls return that one. Both lists
 * share the shapes: a changed field shows in both, a shape added to shapeData afterwards does not.
 */
using Engine;

namespace Utility;

/// <summary>The shapes of one kind.</summary>
public interface ICurveShapeData
{
    /// <summary>As they were at the first call. A copy of the table that was made before it has a list of its own.</summary>
    List<CurveShapeBase> GetAllShapeData();
}

[Stored]
public struct NormalCurveShapeData : ICurveShapeData
{
    public List<NormalCurveShape> shapeData;
    List<CurveShapeBase>? m_BaseShapeData;

    /// <summary>
    /// In a default struct shapeData is null, which counts as empty.
    /// </summary>
    public List<CurveShapeBase> GetAllShapeData() => m_BaseShapeData ??= [.. shapeData ?? []];
}

[Stored]
public struct NormalFakeDropCurveShapeData : ICurveShapeData
{
    public List<NormalFakeDropCurveShape> shapeData;
    List<CurveShapeBase>? m_BaseShapeData;

    public List<CurveShapeBase> GetAllShapeData() => m_BaseShapeData ??= [.. shapeData ?? []];
}

[Stored]
public struct TurnAroundCurveShapeData : ICurveShapeData
{
    public List<TurnAroundCurveShape> shapeData;
    List<CurveShapeBase>? m_BaseShapeData;

    public List<CurveShapeBase> GetAllShapeData() => m_BaseShapeData ??= [.. shapeData ?? []];
}

[Stored]
public struct ParabolaDownCurveShapeData : ICurveShapeData
{
    public List<ParabolaDownCurveShape> shapeData;
    List<CurveShapeBase>? m_BaseShapeData;

    public List<CurveShapeBase> GetAllShapeData() => m_BaseShapeData ??= [.. shapeData ?? []];
}

[Stored]
public struct FallingCurveShapeData : ICurveShapeData
{
    public List<FallingCurveShape> shapeData;
    List<CurveShapeBase>? m_BaseShapeData;

    public List<CurveShapeBase> GetAllShapeData() => m_BaseShapeData ??= [.. shapeData ?? []];
}
