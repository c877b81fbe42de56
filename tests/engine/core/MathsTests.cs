/*
 * Checks the maths types from two sides. The Binders tests use reflection to see that methods,
 * fields, properties and constructors exist under the exact names and types that scripts look up,
 * listed in compact strings. The other tests compare results with values worked out by hand, for
 * rotations, vectors, colours, matrices and curves, mostly within a small tolerance because floats
 * round. Angles are in degrees, and no test depends on another.
 */
using System.Reflection;
using Engine;

namespace EngineTests;

public class MathsTests
{
    /// <summary>
    /// Operators are public static methods named op_ and so on, so one search covers them too.
    /// DeclaredOnly leaves out what is inherited.
    /// </summary>
    const BindingFlags Static = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// What script binders look up by name and parameter types, and silently skip where it is missing.
    /// "V" is the type itself, "f" a float, "b" a bool, a number a vector of that size.
    /// </summary>
    [Theory]
    [InlineData(typeof(Vector2), "2,2:2 op_Addition op_Subtraction op_Multiply Scale Reflect Min Max; 2,f:2 op_Multiply op_Division ClampMagnitude; f,2:2 op_Multiply; 2:2 op_UnaryNegation Perpendicular; 2,2:b op_Equality op_Inequality; 2,2:f Dot Distance Angle SignedAngle; 2:f SqrMagnitude; 2,2,f:2 Lerp LerpUnclamped MoveTowards; 3:2 op_Implicit; 2:3 op_Implicit")]
    [InlineData(typeof(Vector3), "3,3:3 op_Addition op_Subtraction Cross Reflect Project ProjectOnPlane Min Max; 3,f:3 op_Multiply op_Division ClampMagnitude; f,3:3 op_Multiply; 3:3 op_UnaryNegation Normalize; 3,3:b op_Equality op_Inequality; 3,3:f Dot Distance Angle; 3,3,3:f SignedAngle; 3:f Magnitude SqrMagnitude; 3,3,f:3 Lerp LerpUnclamped MoveTowards Slerp SlerpUnclamped; 3,3,f,f:3 RotateTowards")]
    [InlineData(typeof(Vector4), "4,4:4 op_Addition op_Subtraction Scale Project Min Max; 4,f:4 op_Multiply op_Division; f,4:4 op_Multiply; 4:4 op_UnaryNegation Normalize; 4,4:b op_Equality op_Inequality; 4,4:f Dot Distance; 4:f Magnitude; 4,4,f:4 Lerp LerpUnclamped MoveTowards; 3:4 op_Implicit; 2:4 op_Implicit")]
    [InlineData(typeof(Quaternion), "V,V:V op_Multiply; V,3:3 op_Multiply; V,V:b op_Equality op_Inequality; V,V:f Dot Angle; V:V Inverse Normalize; V,V,f:V Slerp SlerpUnclamped Lerp LerpUnclamped RotateTowards; f,f,f:V Euler; 3:V Euler LookRotation; f,3:V AngleAxis; 3,3:V FromToRotation LookRotation")]
    [InlineData(typeof(Color), "V,V:V op_Addition op_Subtraction op_Multiply; V,f:V op_Multiply op_Division; f,V:V op_Multiply; V,V:b op_Equality op_Inequality; V,V,f:V Lerp LerpUnclamped; f,f,f:V HSVToRGB; f,f,f,b:V HSVToRGB; 4:V op_Implicit; V:4 op_Implicit")]
    [InlineData(typeof(Rect), "V,V:b op_Equality op_Inequality; f,f,f,f:V MinMaxRect; V,2:2 NormalizedToPoint PointToNormalized")]
    public void Binders_find_each_method(Type type, string methods)
    {
        // Groups are split at a semicolon and a space. In "2,f:2 op_Multiply op_Division" the
        // first word is the signature, and each name after it must exist with it: taking a Vector2
        // and a float, in that order, and returning a Vector2.
        foreach (string group in methods.Split("; "))
        {
            string[] words = group.Split(' '), signature = words[0].Split(':');
            Type[] parameters = [.. signature[0].Split(',').Select(TypeOf)];
            // A type may have several methods of one name, so all are searched for one that fits
            // in name, result and parameters alike. The message names the type, method and
            // signature that failed.
            foreach (string name in words[1..])
                Assert.True(type.GetMethods(Static).Any(method => method.Name == name && method.ReturnType == TypeOf(signature[1])
                    && method.GetParameters().Select(parameter => parameter.ParameterType).SequenceEqual(parameters)), $"{type.Name}.{name} {words[0]}");
        }

        // Any word not listed, not only "V", stands for the tested type, so a mistyped letter
        // would be taken for it as well.
        Type TypeOf(string letter) => letter switch
        {
            "f" => typeof(float),
            "b" => typeof(bool),
            "2" => typeof(Vector2),
            "3" => typeof(Vector3),
            "4" => typeof(Vector4),
            _ => type,
        };
    }

    [Theory]
    [InlineData(typeof(Vector2), "x y", "zero one up down left right positiveInfinity negativeInfinity", "magnitude sqrMagnitude normalized")]
    [InlineData(typeof(Vector3), "x y z", "zero one up down left right forward back positiveInfinity negativeInfinity", "magnitude sqrMagnitude normalized")]
    [InlineData(typeof(Vector4), "x y z w", "zero one positiveInfinity negativeInfinity", "magnitude sqrMagnitude normalized")]
    [InlineData(typeof(Quaternion), "x y z w", "identity", "normalized eulerAngles")]
    [InlineData(typeof(Color), "r g b a", "red green blue white black yellow cyan magenta gray grey clear", "")]
    [InlineData(typeof(Rect), "x y width height", "zero", "")]
    public void Binders_find_each_value(Type type, string fields, string values, string reads)
    {
        // A missing field gives null, which differs from float, so absence and a wrong type fail
        // in the same way. The same holds for the properties below.
        Assert.All(fields.Split(' '), name => Assert.Equal(typeof(float), type.GetField(name)?.FieldType));
        // These must be static properties declared on the type that return the type itself; a
        // static field of that name would not be found.
        Assert.All(values.Split(' '), name => Assert.Equal(type, type.GetProperty(name, Static)?.PropertyType));
        // Color and Rect list nothing here, and without the option Split would still hand over one
        // name to look up.
        Assert.All(reads.Split(' ', StringSplitOptions.RemoveEmptyEntries), name => Assert.NotNull(type.GetProperty(name)));
        // One float for each field: three for Vector3, four for Rect.
        Assert.NotNull(type.GetConstructor([.. fields.Split(' ').Select(_ => typeof(float))]));
    }

    /// <summary>
    /// About 0.7071, the sine and cosine of 45 degrees: the two parts of a unit vector halfway
    /// between two axes.
    /// </summary>
    static readonly float Root = MathF.Sqrt(0.5f);

    /// <summary>Left-handed: x points right, y up, z into the picture.</summary>
    public static TheoryData<Vector3, Vector3> Turned => new()
    {
        { Quaternion.Euler(0, 90, 0) * Vector3.forward, Vector3.right },
        { Quaternion.Euler(90, 0, 0) * Vector3.forward, Vector3.down },
        { Quaternion.Euler(0, 0, 90) * Vector3.right, Vector3.up },
        { Quaternion.Euler(90, 90, 0) * Vector3.up, Vector3.right },    // x first, then y
        { Quaternion.Euler(90, 0, 90) * Vector3.right, Vector3.forward },    // z first, then x
        { Quaternion.LookRotation(Vector3.right) * Vector3.forward, Vector3.right },
        { Quaternion.LookRotation(Vector3.down, Vector3.forward) * Vector3.up, Vector3.forward },
        { Quaternion.LookRotation(Vector3.back) * Vector3.up, Vector3.up },
        { Quaternion.LookRotation(Vector3.zero) * Vector3.up, Vector3.up },
        { Quaternion.FromToRotation(Vector3.up, Vector3.down) * Vector3.up, Vector3.down },
        { Quaternion.Slerp(Quaternion.identity, Quaternion.Euler(0, 90, 0), 0.5f) * Vector3.forward, new(Root, 0, Root) },
        { Quaternion.RotateTowards(Quaternion.identity, Quaternion.Euler(0, 170, 0), 45) * Vector3.forward, new(Root, 0, Root) },
        { Quaternion.Slerp(Quaternion.Euler(0, 350, 0), Quaternion.Euler(0, 10, 0), 0.5f) * Vector3.forward, Vector3.forward },
        { Vector3.Slerp(Vector3.forward, Vector3.right * 3, 0.5f), new(2 * Root, 0, 2 * Root) },
        { Vector3.RotateTowards(Vector3.forward, Vector3.right * 3, 45, 1), new(2 * Root, 0, 2 * Root) },
        { Vector3.Project(new(2, 5, 1), Vector3.up * 7), Vector3.up * 5 },
        { Vector3.Reflect(new(1, -1), Vector3.up), new(1, 1) },
        { Vector3.MoveTowards(Vector3.zero, Vector3.one, 9), Vector3.one },
        { new Vector3(3e-6f, 4e-6f).normalized, Vector3.zero },
        { new Vector3(300, 400).normalized, new(0.6f, 0.8f) },
    };

    /// <summary>
    /// Slerp between vectors blends the length along with the direction: halfway from length 1 to
    /// length 3 it is 2, at 45 degrees, hence 2 * Root on both axes. RotateTowards reaches the same
    /// point with 45 degrees and 1 unit of length. From 350 to 10 degrees the turn takes the short
    /// way through 0. MoveTowards stops at its target instead of passing it. A vector as short as
    /// 5e-6 normalizes to zero, while (300, 400) has length 500 and gives (0.6, 0.8).
    /// </summary>
    [Theory]
    [MemberData(nameof(Turned), DisableDiscoveryEnumeration = true)]
    public void Vectors_turn_and_move(Vector3 result, Vector3 expected) => Assert.InRange(Vector3.Distance(result, expected), 0, 2e-6f);

    /// <summary>
    /// With x at 90 or 270, y and z turn about the same axis and cannot be told apart, so those
    /// cases keep z at 0 and expect the whole turn in y. Near these angles small rounding errors
    /// grow, which the wide tolerance of 0.02 allows for.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 40, 50)]
    [InlineData(330, 200, 100)]
    [InlineData(90, 70, 0)]
    [InlineData(270, 300, 0)]
    [InlineData(0, 0, 270)]
    public void Angles_come_back_from_0_up_to_360(float x, float y, float z) =>
        Assert.InRange(Vector3.Distance(Quaternion.Euler(x, y, z).eulerAngles, new(x, y, z)), 0, 0.02f);

    /// <summary>
    /// Hue runs once round from 0 to 1, so both ends are red and a third is green. The greatest
    /// channel equals value and the least is value * (1 - saturation): 0.8 and 0.5 give 0.4.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, 1, 0, 0)]
    [InlineData(1 / 3f, 1, 1, 0, 1, 0)]
    [InlineData(0.5f, 0.5f, 0.8f, 0.4f, 0.8f, 0.8f)]
    [InlineData(5 / 6f, 1, 1, 1, 0, 1)]
    [InlineData(1, 1, 1, 1, 0, 0)]
    public void Hue_makes_colours(float hue, float saturation, float value, float r, float g, float b) =>
        Assert.True(Color.HSVToRGB(hue, saturation, value) == new Color(r, g, b));

    [Fact]
    public void Matrix_places_and_finds_back()
    {
        // The outer scale differs by axis, so its inverse has to undo scale and rotation
        // separately and in the right order.
        Matrix outer = Matrix.Place(new(1, 2, 3), Quaternion.Euler(10, 20, 30), new(1, 2, 3)), inner = Matrix.Place(Vector3.one, Quaternion.Euler(0, 90, 0), Vector3.one * 2);
        var point = new Vector3(4, 5, 6);
        // In a product the right matrix acts first, as when the points are passed on by hand.
        Assert.True((outer * inner).Point(point) == outer.Point(inner.Point(point)));
        Assert.InRange(Vector3.Distance((outer * inner).Inverse().Point((outer * inner).Point(point)), point), 0, 1e-4f);
        // The index is row, then column, and the last column holds the position.
        Assert.Equal((1, 2, 3), (outer[0, 3], outer[1, 3], outer[2, 3]));
    }

    [Fact]
    public void Curve_goes_through_its_keys_and_holds_beyond_them()
    {
        var curve = Curve.Linear(1, 10, 3, 20);
        // The line rises by 5 for each unit of time, so time 2 gives 15. Before the first key and
        // after the last, the curve keeps the value of that key.
        Assert.Equal([10, 10, 15, 20, 20], new float[] { 0, 1, 2, 3, 9 }.Select(curve.Evaluate));

        // Add returns the index of the new key; keys are kept in order of time, so 2 lands between
        // 1 and 3. A time that already has a key is refused with -1.
        Assert.Equal(1, curve.Add(new() { Time = 2, Value = 0 }));
        Assert.Equal(-1, curve.Add(new() { Time = 2, Value = 7 }));
        curve.Smooth(1, 0);
        // The keys are now 10, 0 and 20 at times 1, 2 and 3. The slopes beside the middle one are
        // -10 and 20, and their mean is 5.
        Assert.Equal(5, curve[1].InSlope);
        // Time 4 lies behind the key at 3, so the moved key changes its index from 1 to 2. An
        // infinite slope turns the stretch before it into a step: 20 is held up to 3.9 and beyond,
        // and 1 applies from time 4.
        Assert.Equal(2, curve.Move(1, new() { Time = 4, Value = 1, InSlope = float.PositiveInfinity }));
        Assert.Equal([20, 20, 1], new float[] { 3, 3.9f, 4 }.Select(curve.Evaluate));
    }
}
