/*
 * Checks the binders through which interpreted code handles the engine's small value types. One
 * test walks a table of member signatures for each type, resolves every entry by reflection and
 * asks the script domain whether it has a redirection for it. The other sends a value through a
 * binder onto raw stack slots and back, and reads the slots to see which field lies where. The
 * first needs a loaded domain and so calls Init itself; the second uses the binders directly, on
 * stack memory of its own.
 */
using System.Reflection;
using Engine;
using Interpreter;
using ScriptHost;

namespace ClientTests;

/// <summary>The value types that script code computes with, unboxed.</summary>
public sealed unsafe class BinderTests : ScriptTest
{
    /// <summary>
    /// One letter for each parameter type, so "33f" reads as Vector3, Vector3, float. The same
    /// letters name the type under test. A letter that is not in the table throws, so a typing
    /// error in the data can't pass as a skipped member.
    /// </summary>
    static readonly Dictionary<char, Type> Letters = new()
    {
        ['f'] = typeof(float),
        ['b'] = typeof(bool),
        ['2'] = typeof(Vector2),
        ['3'] = typeof(Vector3),
        ['4'] = typeof(Vector4),
        ['q'] = typeof(Quaternion),
        ['c'] = typeof(Color),
        ['r'] = typeof(Rect),
    };

    /// <summary>Parameters by their letters, then the members that take them. One that the engine lacked would be left out silently.</summary>
    [Theory]
    [InlineData('2', "ff:.ctor 22:op_Addition,op_Subtraction,op_Multiply,op_Equality,op_Inequality,Dot,Distance,Scale,Reflect,Angle,SignedAngle,Min,Max " +
        "2f:op_Multiply,op_Division,ClampMagnitude f2:op_Multiply 2:op_UnaryNegation,op_Implicit,Perpendicular,SqrMagnitude 3:op_Implicit 22f:Lerp,LerpUnclamped,MoveTowards " +
        ":get_one,get_zero,get_up,get_down,get_left,get_right,get_positiveInfinity,get_negativeInfinity,get_magnitude,get_sqrMagnitude,get_normalized")]
    [InlineData('3', "fff:.ctor ff:.ctor 33:op_Addition,op_Subtraction,op_Equality,op_Inequality,Dot,Cross,Distance,Reflect,Project,ProjectOnPlane,Angle,Min,Max " +
        "3f:op_Multiply,op_Division,ClampMagnitude f3:op_Multiply 3:op_UnaryNegation,Magnitude,SqrMagnitude,Normalize 33ff:RotateTowards 333:SignedAngle " +
        "33f:Lerp,LerpUnclamped,MoveTowards,SlerpUnclamped,Slerp :get_negativeInfinity,get_positiveInfinity,get_right,get_left,get_down,get_up,get_back,get_forward," +
        "get_zero,get_one,get_magnitude,get_normalized,get_sqrMagnitude")]
    [InlineData('4', "ffff:.ctor fff:.ctor ff:.ctor 44:op_Addition,op_Subtraction,op_Equality,op_Inequality,Scale,Dot,Project,Distance,Min,Max 4f:op_Multiply,op_Division " +
        "f4:op_Multiply 4:op_UnaryNegation,Normalize,Magnitude 3:op_Implicit 2:op_Implicit 44f:Lerp,LerpUnclamped,MoveTowards " +
        ":get_one,get_zero,get_negativeInfinity,get_positiveInfinity,get_normalized,get_magnitude,get_sqrMagnitude")]
    [InlineData('q', "ffff:.ctor qq:op_Multiply,op_Equality,op_Inequality,Dot,Angle q3:op_Multiply 3:Euler,LookRotation fff:Euler 33:FromToRotation,LookRotation " +
        "q:Inverse,Normalize qqf:Slerp,SlerpUnclamped,Lerp,LerpUnclamped,RotateTowards f3:AngleAxis :get_identity,get_normalized,get_eulerAngles")]
    [InlineData('c', "ffff:.ctor fff:.ctor,HSVToRGB cc:op_Addition,op_Subtraction,op_Multiply,op_Equality,op_Inequality cf:op_Multiply,op_Division fc:op_Multiply c:op_Implicit " +
        "4:op_Implicit ccf:Lerp,LerpUnclamped fffb:HSVToRGB :get_red,get_green,get_blue,get_white,get_black,get_yellow,get_cyan,get_magenta,get_gray,get_grey,get_clear")]
    [InlineData('r', "ffff:.ctor,MinMaxRect 22:.ctor r:.ctor rr:op_Equality,op_Inequality r2:NormalizedToPoint,PointToNormalized :get_zero")]
    public void Every_member_is_found_and_redirected(char type, string members)
    {
        // The domain exists only after this, and the lookups below take it as not null.
        ScriptHostManager.Init();
        foreach (string group in members.Split(' '))
        {
            // Each group is "parameters:names". A group such as ":get_one,get_zero" has an empty
            // first part, which becomes an empty type array and so finds members without
            // parameters.
            string[] parts = group.Split(':');
            Type[] parameters = [.. parts[0].Select(letter => Letters[letter])];
            foreach (string name in parts[1].Split(','))
            {
                // The exact parameter types choose the overload, as "2f" and "f2" both have an
                // op_Multiply. Constructors need a lookup of their own. A null member fails in the
                // assertion below, with its signature in the message.
                MethodBase? member = name == ".ctor" ? Letters[type].GetConstructor(parameters) : Letters[type].GetMethod(name, parameters);
                Assert.True(member != null && ScriptHostManager.appdomain!.GetRedirection(member) != null, $"{Letters[type].Name}.{name}({parts[0]})");
            }
        }
    }

    [Fact]
    public void Fields_have_their_order_below_the_base()
    {
        string Fields<T>(ValueTypeBinder<T> binder, T value, int count) where T : unmanaged
        {
            // Four slots for the widest types and one for the base. Field n is read at slots[4 -
            // n], so four fields fill the indices 3 down to 0.
            StackSlot* slots = stackalloc StackSlot[5];
            binder.CopyToStack(ref value, slots + 4);
            T back = default;
            binder.AssignFromStack(ref back, slots + 4);
            // The round trip alone would pass for any order that both directions share, which is
            // why the slots are also read one by one.
            Assert.Equal(value, back);
            return string.Join(' ', Enumerable.Range(1, count).Select(field => BitConverter.Int32BitsToSingle(slots[4 - field].Value)));
        }

        // Rect puts its fourth constructor argument nearest to the base, so its order is not that
        // of the constructor.
        Assert.Equal("4 1 2 3", Fields(new RectBinder(), new Rect(1, 2, 3, 4), 4));
        Assert.Equal("1 2", Fields(new Vector2Binder(), new Vector2(1, 2), 2));
        Assert.Equal("1 2 0", Fields(new Vector3Binder(), new Vector3(1, 2), 3));
        Assert.Equal("1 2 3 0", Fields(new Vector4Binder(), new Vector4(1, 2, 3), 4));
        Assert.Equal("1 2 3 4", Fields(new QuaternionBinder(), new Quaternion(1, 2, 3, 4), 4));
        Assert.Equal("1 2 3 1", Fields(new ColorBinder(), new Color(1, 2, 3), 4));
    }
}
