/*
 * Declares the small value types that Transform and other engine code calculate with: vectors,
 * rotations, colours and rectangles. Their state is in public float fields, so assigning one
 * copies it and default gives fields of 0 without running a constructor. The constructors,
 * operators, methods and properties throw NotImplementedException when called; what the compiler
 * takes from here is the signatures and the implicit conversions, which decide which mixed
 * expressions compile and what type they have.
 */
namespace Engine;

/// <summary>
/// Being a struct, it is copied out of a property: writing to SizeDelta.x on a Transform does not
/// compile. SetSize therefore changes a local copy and assigns the whole value, which also runs the
/// setter.
/// </summary>
public struct Vector2 
{
    public float x,y;
    public Vector2(float a0, float a1) { throw new NotImplementedException(); }
    /// <summary>
    /// The target has no z, so a component is dropped without a cast to show it. With conversions
    /// in both directions, Vector3 - Vector2 is ambiguous to the compiler, which is why Transform
    /// writes (Vector2)value - AnchorPoint.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => throw new NotImplementedException();
    /// <summary>
    /// A Vector2 has no z to hand over. Where z matters it must be given separately, as the getter
    /// of Transform.LocalPosition does with _position.z.
    /// </summary>
    public static implicit operator Vector3(Vector2 v) => throw new NotImplementedException();
    public static Vector2 operator +(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 operator -(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    /// <summary>
    /// Transform counts on x being paired with x and y with y: a size of (100, 50) and a pivot of
    /// (0.5, 0) must give (50, 0) for its offsets to be right. Vector2 * Vector3 also compiles,
    /// through the conversion, and is a Vector2.
    /// </summary>
    public static Vector2 operator *(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 Scale(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 Reflect(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 Min(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 Max(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 operator *(Vector2 a0, float a1) => throw new NotImplementedException();
    public static Vector2 operator /(Vector2 a0, float a1) => throw new NotImplementedException();
    public static Vector2 ClampMagnitude(Vector2 a0, float a1) => throw new NotImplementedException();
    /// <summary>
    /// C# does not swap operands by itself, so the number needs an operator of its own for each
    /// side.
    /// </summary>
    public static Vector2 operator *(float a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 operator -(Vector2 a0) => throw new NotImplementedException();
    public static Vector2 Perpendicular(Vector2 a0) => throw new NotImplementedException();
    /// <summary>
    /// Equals and GetHashCode are not overridden, so collections compare through ValueType and not
    /// through this operator. Transform.Change uses neither and compares x and y directly.
    /// </summary>
    public static bool operator ==(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static bool operator !=(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static float Dot(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static float Distance(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static float Angle(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static float SignedAngle(Vector2 a0, Vector2 a1) => throw new NotImplementedException();
    public static float SqrMagnitude(Vector2 a0) => throw new NotImplementedException();
    public static Vector2 Lerp(Vector2 a0, Vector2 a1, float a2) => throw new NotImplementedException();
    public static Vector2 LerpUnclamped(Vector2 a0, Vector2 a1, float a2) => throw new NotImplementedException();
    public static Vector2 MoveTowards(Vector2 a0, Vector2 a1, float a2) => throw new NotImplementedException();
    /// <summary>
    /// A property and not a constant, so it can't serve as the default value of a parameter;
    /// default can.
    /// </summary>
    public static Vector2 zero => throw new NotImplementedException();
    public static Vector2 one => throw new NotImplementedException();
    public static Vector2 up => throw new NotImplementedException();
    public static Vector2 down => throw new NotImplementedException();
    public static Vector2 left => throw new NotImplementedException();
    public static Vector2 right => throw new NotImplementedException();
    public static Vector2 positiveInfinity => throw new NotImplementedException();
    public static Vector2 negativeInfinity => throw new NotImplementedException();
    public float magnitude => throw new NotImplementedException();
    public float sqrMagnitude => throw new NotImplementedException();
    public Vector2 normalized => throw new NotImplementedException();
}

/// <summary>
/// Has no operator for a product or quotient of two Vector3, and the one of Vector2 is not
/// considered for them. Transform.Unscale divides axis by axis, which also lets it treat a scale of
/// 0 separately.
/// </summary>
public struct Vector3 
{
    /// <summary>
    /// Transform.LocalAxes pairs x, y and z with the matrix rows 0, 1 and 2.
    /// </summary>
    public float x,y,z;
    public Vector3(float a0, float a1, float a2) { throw new NotImplementedException(); }
    /// <summary>
    /// Because of this overload the compiler does not report a forgotten z.
    /// </summary>
    public Vector3(float a0, float a1) { throw new NotImplementedException(); }
    public static Vector3 operator +(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 operator -(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 Cross(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 Reflect(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 Project(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 ProjectOnPlane(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 Min(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 Max(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    /// <summary>
    /// Transform.ScreenToWorld goes along a ray with this; its distance counts in lengths of the
    /// direction, which need not be 1.
    /// </summary>
    public static Vector3 operator *(Vector3 a0, float a1) => throw new NotImplementedException();
    public static Vector3 operator /(Vector3 a0, float a1) => throw new NotImplementedException();
    public static Vector3 ClampMagnitude(Vector3 a0, float a1) => throw new NotImplementedException();
    public static Vector3 operator *(float a0, Vector3 a1) => throw new NotImplementedException();
    public static Vector3 operator -(Vector3 a0) => throw new NotImplementedException();
    public static Vector3 Normalize(Vector3 a0) => throw new NotImplementedException();
    public static bool operator ==(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static bool operator !=(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    /// <summary>
    /// Transform.MeetsPlane divides one of these by another. For a plane through z = 10 that faces
    /// along z, and a ray from z = 4 with direction (0, 0, 2), it needs 6 / 2 = 3, and 4 + 3 * 2 is
    /// 10 again.
    /// </summary>
    public static float Dot(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static float Distance(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static float Angle(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static float SignedAngle(Vector3 a0, Vector3 a1, Vector3 a2) => throw new NotImplementedException();
    public static float Magnitude(Vector3 a0) => throw new NotImplementedException();
    public static float SqrMagnitude(Vector3 a0) => throw new NotImplementedException();
    public static Vector3 Lerp(Vector3 a0, Vector3 a1, float a2) => throw new NotImplementedException();
    public static Vector3 LerpUnclamped(Vector3 a0, Vector3 a1, float a2) => throw new NotImplementedException();
    public static Vector3 MoveTowards(Vector3 a0, Vector3 a1, float a2) => throw new NotImplementedException();
    public static Vector3 Slerp(Vector3 a0, Vector3 a1, float a2) => throw new NotImplementedException();
    public static Vector3 SlerpUnclamped(Vector3 a0, Vector3 a1, float a2) => throw new NotImplementedException();
    public static Vector3 RotateTowards(Vector3 a0, Vector3 a1, float a2, float a3) => throw new NotImplementedException();
    public static Vector3 zero => throw new NotImplementedException();
    /// <summary>
    /// The starting scale of a Transform. Left at default, the scale would be 0 on each axis, and
    /// Unscale would put every point at 0.
    /// </summary>
    public static Vector3 one => throw new NotImplementedException();
    public static Vector3 up => throw new NotImplementedException();
    public static Vector3 down => throw new NotImplementedException();
    public static Vector3 left => throw new NotImplementedException();
    public static Vector3 right => throw new NotImplementedException();
    /// <summary>
    /// Transform.ScaleOf sends right, up and forward through a matrix and reads x, y and z of the
    /// results in that order, so the three have to stay matched to those axes.
    /// </summary>
    public static Vector3 forward => throw new NotImplementedException();
    public static Vector3 back => throw new NotImplementedException();
    public static Vector3 positiveInfinity => throw new NotImplementedException();
    public static Vector3 negativeInfinity => throw new NotImplementedException();
    public float magnitude => throw new NotImplementedException();
    public float sqrMagnitude => throw new NotImplementedException();
    public Vector3 normalized => throw new NotImplementedException();
}

/// <summary>
/// Vector2 and Vector3 convert to it implicitly, but no conversion leads back to them; build the
/// smaller one from the fields.
/// </summary>
public struct Vector4 
{
    public float x,y,z,w;
    public Vector4(float a0, float a1, float a2, float a3) { throw new NotImplementedException(); }
    public Vector4(float a0, float a1, float a2) { throw new NotImplementedException(); }
    public Vector4(float a0, float a1) { throw new NotImplementedException(); }
    /// <summary>
    /// A Vector3 carries no w. Where a certain w is needed, as for telling points from directions,
    /// use the constructor with four values.
    /// </summary>
    public static implicit operator Vector4(Vector3 v) => throw new NotImplementedException();
    public static implicit operator Vector4(Vector2 v) => throw new NotImplementedException();
    public static Vector4 operator +(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 operator -(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    /// <summary>
    /// The operators take only a number as the other factor, so two Vector4 are combined through
    /// this method.
    /// </summary>
    public static Vector4 Scale(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 Project(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 Min(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 Max(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 operator *(Vector4 a0, float a1) => throw new NotImplementedException();
    public static Vector4 operator /(Vector4 a0, float a1) => throw new NotImplementedException();
    public static Vector4 operator *(float a0, Vector4 a1) => throw new NotImplementedException();
    public static Vector4 operator -(Vector4 a0) => throw new NotImplementedException();
    public static Vector4 Normalize(Vector4 a0) => throw new NotImplementedException();
    public static bool operator ==(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static bool operator !=(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static float Dot(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static float Distance(Vector4 a0, Vector4 a1) => throw new NotImplementedException();
    public static float Magnitude(Vector4 a0) => throw new NotImplementedException();
    public static Vector4 Lerp(Vector4 a0, Vector4 a1, float a2) => throw new NotImplementedException();
    public static Vector4 LerpUnclamped(Vector4 a0, Vector4 a1, float a2) => throw new NotImplementedException();
    public static Vector4 MoveTowards(Vector4 a0, Vector4 a1, float a2) => throw new NotImplementedException();
    public static Vector4 zero => throw new NotImplementedException();
    public static Vector4 one => throw new NotImplementedException();
    public static Vector4 positiveInfinity => throw new NotImplementedException();
    public static Vector4 negativeInfinity => throw new NotImplementedException();
    public float magnitude => throw new NotImplementedException();
    public float sqrMagnitude => throw new NotImplementedException();
    public Vector4 normalized => throw new NotImplementedException();
}

/// <summary>
/// default has four zeros, which is no rotation at all. Fields of this type need identity as their
/// start, as Transform._rotation has.
/// </summary>
public struct Quaternion 
{
    /// <summary>
    /// Not angles. Degrees go in through Euler and come out through eulerAngles, as in
    /// Transform.LocalEulerAngles.
    /// </summary>
    public float x,y,z,w;
    public Quaternion(float a0, float a1, float a2, float a3) { throw new NotImplementedException(); }
    /// <summary>
    /// The order matters. Transform puts the parent on the left, and undoes it with the inverse on
    /// the left: below a parent turned by 90 degrees about y, a world rotation of 120 about y needs
    /// a local one of 30.
    /// </summary>
    public static Quaternion operator *(Quaternion a0, Quaternion a1) => throw new NotImplementedException();
    /// <summary>
    /// The rotation must stand on the left; the other order does not compile. In a * b * v the two
    /// rotations are multiplied first.
    /// </summary>
    public static Vector3 operator *(Quaternion a0, Vector3 a1) => throw new NotImplementedException();
    /// <summary>
    /// A quaternion and its negation stand for the same rotation though their fields differ, so
    /// equal fields are a stricter test than equal rotation.
    /// </summary>
    public static bool operator ==(Quaternion a0, Quaternion a1) => throw new NotImplementedException();
    public static bool operator !=(Quaternion a0, Quaternion a1) => throw new NotImplementedException();
    public static float Dot(Quaternion a0, Quaternion a1) => throw new NotImplementedException();
    public static float Angle(Quaternion a0, Quaternion a1) => throw new NotImplementedException();
    public static Quaternion Inverse(Quaternion a0) => throw new NotImplementedException();
    public static Quaternion Normalize(Quaternion a0) => throw new NotImplementedException();
    public static Quaternion Slerp(Quaternion a0, Quaternion a1, float a2) => throw new NotImplementedException();
    public static Quaternion SlerpUnclamped(Quaternion a0, Quaternion a1, float a2) => throw new NotImplementedException();
    public static Quaternion Lerp(Quaternion a0, Quaternion a1, float a2) => throw new NotImplementedException();
    public static Quaternion LerpUnclamped(Quaternion a0, Quaternion a1, float a2) => throw new NotImplementedException();
    public static Quaternion RotateTowards(Quaternion a0, Quaternion a1, float a2) => throw new NotImplementedException();
    public static Quaternion Euler(float a0, float a1, float a2) => throw new NotImplementedException();
    public static Quaternion Euler(Vector3 a0) => throw new NotImplementedException();
    public static Quaternion LookRotation(Vector3 a0) => throw new NotImplementedException();
    public static Quaternion AngleAxis(float a0, Vector3 a1) => throw new NotImplementedException();
    public static Quaternion FromToRotation(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Quaternion LookRotation(Vector3 a0, Vector3 a1) => throw new NotImplementedException();
    public static Quaternion identity => throw new NotImplementedException();
    /// <summary>
    /// Gives a result to be used, as a property does. Transform.Rotation takes it from the product
    /// before storing, so that rounding errors don't build up in the local rotation.
    /// </summary>
    public Quaternion normalized => throw new NotImplementedException();
    /// <summary>
    /// Several triples of angles describe one rotation, so don't expect to read back the numbers
    /// that were given to Euler.
    /// </summary>
    public Vector3 eulerAngles => throw new NotImplementedException();
}

/// <summary>
/// default has an alpha of 0 as well as no colour.
/// </summary>
public struct Color 
{
    public float r,g,b,a;
    public Color(float a0, float a1, float a2, float a3) { throw new NotImplementedException(); }
    public Color(float a0, float a1, float a2) { throw new NotImplementedException(); }
    /// <summary>
    /// C# chains no two conversions of this kind: a Vector3 becomes a Color only with a cast to
    /// Vector4 in between. As the way back is implicit too, Color + Vector4 is ambiguous and needs
    /// a cast.
    /// </summary>
    public static implicit operator Color(Vector4 v) => throw new NotImplementedException();
    public static implicit operator Vector4(Color v) => throw new NotImplementedException();
    public static Color operator +(Color a0, Color a1) => throw new NotImplementedException();
    public static Color operator -(Color a0, Color a1) => throw new NotImplementedException();
    /// <summary>
    /// Vector4 has no product of two vectors, so Color * Vector4 is not ambiguous: it takes this
    /// operator and is a Color.
    /// </summary>
    public static Color operator *(Color a0, Color a1) => throw new NotImplementedException();
    public static Color operator *(Color a0, float a1) => throw new NotImplementedException();
    public static Color operator /(Color a0, float a1) => throw new NotImplementedException();
    public static Color operator *(float a0, Color a1) => throw new NotImplementedException();
    public static bool operator ==(Color a0, Color a1) => throw new NotImplementedException();
    public static bool operator !=(Color a0, Color a1) => throw new NotImplementedException();
    public static Color Lerp(Color a0, Color a1, float a2) => throw new NotImplementedException();
    public static Color LerpUnclamped(Color a0, Color a1, float a2) => throw new NotImplementedException();
    public static Color HSVToRGB(float a0, float a1, float a2) => throw new NotImplementedException();
    public static Color HSVToRGB(float a0, float a1, float a2, bool a3) => throw new NotImplementedException();
    public static Color red => throw new NotImplementedException();
    public static Color green => throw new NotImplementedException();
    public static Color blue => throw new NotImplementedException();
    public static Color white => throw new NotImplementedException();
    public static Color black => throw new NotImplementedException();
    public static Color yellow => throw new NotImplementedException();
    public static Color cyan => throw new NotImplementedException();
    public static Color magenta => throw new NotImplementedException();
    public static Color gray => throw new NotImplementedException();
    /// <summary>
    /// Has its own body beside gray, so a change to one spelling does not reach the other.
    /// </summary>
    public static Color grey => throw new NotImplementedException();
    public static Color clear => throw new NotImplementedException();
}

/// <summary>
/// Holds one corner and a size, not two corners. Transform.GetCorners gets the others by adding:
/// with x = -100 and width = 200, right is 100.
/// </summary>
public struct Rect 
{
    public float x,y,width,height;
    public Rect(float a0, float a1, float a2, float a3) { throw new NotImplementedException(); }
    /// <summary>
    /// Transform.Rect passes the corner first and the size second: size (200, 100) with pivot (0.5,
    /// 0) has its corner at (-100, 0). Both are of one type, so the compiler can't notice a swap.
    /// </summary>
    public Rect(Vector2 a0, Vector2 a1) { throw new NotImplementedException(); }
    /// <summary>
    /// Plain assignment copies a Rect as well, since it is a struct.
    /// </summary>
    public Rect(Rect a0) { throw new NotImplementedException(); }
    public static bool operator ==(Rect a0, Rect a1) => throw new NotImplementedException();
    public static bool operator !=(Rect a0, Rect a1) => throw new NotImplementedException();
    /// <summary>
    /// Takes four floats as the first constructor does, so the compiler can't tell when the values
    /// meant for one are given to the other.
    /// </summary>
    public static Rect MinMaxRect(float a0, float a1, float a2, float a3) => throw new NotImplementedException();
    public static Vector2 NormalizedToPoint(Rect a0, Vector2 a1) => throw new NotImplementedException();
    public static Vector2 PointToNormalized(Rect a0, Vector2 a1) => throw new NotImplementedException();
    public static Rect zero => throw new NotImplementedException();
}
