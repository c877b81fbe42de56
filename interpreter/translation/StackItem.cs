using System.Reflection;

namespace Interpreter;

/// <summary>What is known of a value on the evaluation stack. Small numbers are there as int, reals as double.</summary>
/// <param name="Type">For a boxed value its own type.</param>
/// <param name="Function">The method that a function pointer leads to, if the code has just loaded it.</param>
readonly record struct StackItem(Type Type, bool IsBoxed = false, MethodBase? Function = null)
{
    /// <summary>The null reference fits every class.</summary>
    public static readonly StackItem Null = new(typeof(void));

    public static readonly StackItem Int = new(typeof(int)), Long = new(typeof(long)), Native = new(typeof(nint)), Real = new(typeof(double));

    /// <summary>A value of a declared type as it lies on the stack.</summary>
    public static StackItem Of(Type type) => new(Reduce(type));

    public bool IsReference => IsBoxed || Type == typeof(void) || IsClass(Type);
    public bool IsNative => IsNativeNumber(Type) && !IsBoxed;
    public bool IsNumber => !IsBoxed && (Type == typeof(int) || Type == typeof(long) || Type == typeof(double) || IsNative);
    public bool IsAddress => Type.IsByRef;

    /// <summary>The value may be stored where a value of this type is declared.</summary>
    public bool Fits(Type declared)
    {
        if (declared.IsByRef) return IsNative || IsAddress && AreAlike(Type.GetElementType()!, declared.GetElementType()!);

        Type wanted = Reduce(declared);
        if (IsNativeNumber(wanted)) return IsNative || IsAddress || this == Int;
        if (!IsClass(wanted)) return !IsBoxed && Type == wanted || this == Null && wanted.IsGenericParameter;

        // Calls through interfaces find out by themselves whether the object has the method.
        return IsReference && (this == Null || wanted == typeof(object) || wanted.IsInterface || wanted.IsAssignableFrom(Type));
    }

    /// <summary>What two ways through the code have in common, or null if nothing.</summary>
    public static StackItem? Merge(StackItem a, StackItem b)
    {
        if (a == b || b == Null && a.IsReference) return a;
        if (a == Null && b.IsReference) return b;
        if (a.IsNative && (b.IsNative || b == Int) || a == Int && b.IsNative) return Native;
        if (a.IsAddress && b.IsAddress) return AreAlike(a.Type.GetElementType()!, b.Type.GetElementType()!) ? a : null;
        if (!a.IsReference || !b.IsReference) return null;

        if (b.Fits(a.Type) && !a.IsBoxed) return a;
        for (Type? common = a.IsBoxed ? typeof(ValueType) : a.Type; common != null; common = common.BaseType)
            if (b.Fits(common)) return new StackItem(common);
        return new StackItem(typeof(object));
    }

    /// <summary>Whoever has the address of one may read and write the other: the same type, or numbers of the same size.</summary>
    static bool AreAlike(Type a, Type b) => a == b || SizeOf(a) is > 0 and var size && size == SizeOf(b);

    /// <summary>The size of a plain number, 0 for everything else.</summary>
    public static int SizeOf(Type type)
    {
        if (IsNativeNumber(type)) return IntPtr.Size;
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean or TypeCode.SByte or TypeCode.Byte => 1,
            TypeCode.Char or TypeCode.Int16 or TypeCode.UInt16 => 2,
            TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Single => 4,
            TypeCode.Int64 or TypeCode.UInt64 or TypeCode.Double => 8,
            _ => 0,
        };
    }

    static Type Reduce(Type type)
    {
        if (type.IsByRef || IsNativeNumber(type)) return type;
        return Type.GetTypeCode(type) switch       // an enum has the code of its numbers
        {
            >= TypeCode.Boolean and <= TypeCode.UInt32 => typeof(int),
            TypeCode.Int64 or TypeCode.UInt64 => typeof(long),
            TypeCode.Single or TypeCode.Double => typeof(double),
            _ => type,
        };
    }

    static bool IsNativeNumber(Type type) => type.IsPointer || type.IsFunctionPointer || type == typeof(nint) || type == typeof(nuint);

    static bool IsClass(Type type)
    {
        if (!type.IsGenericParameter) return !type.IsValueType && !type.IsByRef && !IsNativeNumber(type);

        // Some constraints leave only classes.
        return (type.GenericParameterAttributes & GenericParameterAttributes.ReferenceTypeConstraint) != 0
            || type.BaseType != typeof(object) && type.BaseType != typeof(ValueType) && type.BaseType != typeof(Enum);
    }

    public override string ToString() => this == Null ? "null" : IsBoxed ? $"boxed {Type}" : Type.ToString();
}
