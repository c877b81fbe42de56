/*
 * Turns reflection types and method shapes into metadata tokens and ECMA-335 signature blobs. The
 * Find methods return tokens, and the Encode methods return blobs for signatures. The two sides
 * call each other: Find encodes a closed type to name it, while Write, which walks a type from the
 * outside in, goes back to Find for each definition it meets. Encoding can therefore add reference
 * rows to the AddedRows that the instance was given.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>Writes types as the module's metadata names them. Host types get a reference row when first met.</summary>
sealed class SignatureWriter(Module? module, AddedRows rows)
{
    /// <summary>The token of a type definition, or of a closed type.</summary>
    public EntityHandle Find(Type type)
    {
        // These have no definition row of their own, so a signature names them. The round trip
        // through Encode ends because WriteDefinition passes on only open definitions and plain
        // types: List<int> stops here, List<> goes on below.
        if (type.IsGenericType && !type.IsGenericTypeDefinition || type.HasElementType || type.IsGenericParameter) return rows.TypeInstance(Encode(type));
        if (type.Module == module) return MetadataTokens.EntityHandle(type.MetadataToken);

        // A nested type hangs on the row of its declaring type and carries no namespace.
        // Dictionary<,>.Enumerator gets the row of Dictionary<,> as its scope, and only that outer
        // row points to the assembly.
        var scope = type.DeclaringType != null ? Find(type.DeclaringType) : rows.Assembly(type.Assembly.GetName());
        return rows.Type(scope, type.DeclaringType == null ? type.Namespace ?? "" : "", type.Name);
    }

    /// <summary>The token of a static host method.</summary>
    public EntityHandle Find(MethodInfo method)
    {
        // A member row holds the signature of the open definition, in which the method's own
        // parameters still stand. The actual type arguments go into a separate row that points to
        // the member.
        var definition = method.IsGenericMethod ? method.GetGenericMethodDefinition() : method;
        var parameters = definition.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        int generic = method.IsGenericMethod ? method.GetGenericArguments().Length : 0;
        var token = rows.Member(Find(method.DeclaringType!), method.Name, EncodeStatic(definition.ReturnType, parameters, generic, 0));
        return generic == 0 ? token : rows.MethodInstance(token, EncodeArguments(method.GetGenericArguments()));
    }

    /// <summary>The token of a constructor of a host attribute that takes one text.</summary>
    public EntityHandle FindTextAttribute(Type type) =>
        rows.Member(Find(type), ConstructorInfo.ConstructorName, [(byte)SignatureAttributes.Instance, 1, (byte)SignatureTypeCode.Void, (byte)SignatureTypeCode.String]);

    /// <summary>
    /// Keeps class and method type parameters apart, unlike EncodeStatic, and leaves their
    /// positions unchanged.
    /// </summary>
    public byte[] Encode(Type type)
    {
        var blob = new BlobBuilder();
        Write(blob, type, 0);
        return blob.ToArray();
    }

    /// <summary>The arguments of a generic method.</summary>
    public byte[] EncodeArguments(IReadOnlyList<Type> arguments)
    {
        var blob = new BlobBuilder();
        // The kind byte comes first, then the count, then the types: the single argument int gives
        // 0A 01 08.
        blob.WriteByte((byte)SignatureKind.MethodSpecification);
        blob.WriteCompressedInteger(arguments.Count);
        foreach (var argument in arguments) Write(blob, argument, 0);
        return blob.ToArray();
    }

    /// <summary>
    /// The signature of a static method. The type parameters of a class count as the method's own: first come
    /// <paramref name="classParameters"/> of them, then those of the method that it stands for.
    /// </summary>
    public byte[] EncodeStatic(Type result, IReadOnlyList<Type> parameters, int genericParameters, int classParameters)
    {
        var blob = new BlobBuilder();
        // A reader expects the generic count only after the Generic flag, so both depend on the
        // same test. The result type comes before the parameters and isn't counted: int F(string)
        // becomes 00 01 08 0E. The count written is genericParameters as it stands, so it must
        // already include the class parameters.
        blob.WriteByte((byte)(genericParameters > 0 ? SignatureAttributes.Generic : SignatureAttributes.None));
        if (genericParameters > 0) blob.WriteCompressedInteger(genericParameters);
        blob.WriteCompressedInteger(parameters.Count);
        Write(blob, result, classParameters, merge: true);
        foreach (var parameter in parameters) Write(blob, parameter, classParameters, merge: true);
        return blob.ToArray();
    }

    void Write(BlobBuilder blob, Type type, int classParameters, bool merge = false)
    {
        // One prefix byte, then the element type: int[]& becomes 10 1D 08. This test must come
        // before IsArray, which is also true for one-dimensional arrays.
        if (type.IsByRef || type.IsPointer || type.IsSZArray)
        {
            blob.WriteByte((byte)(type.IsByRef ? SignatureTypeCode.ByReference : type.IsPointer ? SignatureTypeCode.Pointer : SignatureTypeCode.SZArray));
            Write(blob, type.GetElementType()!, classParameters, merge);
        }
        else if (type.IsArray)
        {
            // The element type comes before the shape: int[,] becomes 14 08 02 00 02 00 00.
            blob.WriteByte((byte)SignatureTypeCode.Array);
            Write(blob, type.GetElementType()!, classParameters, merge);
            blob.WriteCompressedInteger(type.GetArrayRank());
            blob.WriteCompressedInteger(0);                     // no sizes
            blob.WriteCompressedInteger(type.GetArrayRank());   // lower bounds, all 0
            blob.WriteBytes(0, type.GetArrayRank());
        }
        else if (type.IsGenericParameter)
        {
            // With merge, a class parameter is written as one of the method's, at its own
            // position, and the method's own ones move up behind it. With one class parameter, the
            // class's T at position 0 becomes method parameter 0, and the method's U at position 0
            // becomes 1.
            bool ofMethod = merge || type.IsGenericMethodParameter;
            blob.WriteByte((byte)(ofMethod ? SignatureTypeCode.GenericMethodParameter : SignatureTypeCode.GenericTypeParameter));
            blob.WriteCompressedInteger(type.GenericParameterPosition + (type.IsGenericMethodParameter ? classParameters : 0));
        }
        else if (type.IsFunctionPointer)
        {
            throw new NotSupportedException("Function pointers don't cross the border to the host.");
        }
        else if (type.IsGenericType)
        {
            // An open definition comes here too and is written as an instance over its own
            // parameters, as GetGenericArguments returns those.
            blob.WriteByte((byte)SignatureTypeCode.GenericTypeInstance);
            WriteDefinition(blob, type.GetGenericTypeDefinition());
            blob.WriteCompressedInteger(type.GetGenericArguments().Length);
            foreach (var argument in type.GetGenericArguments()) Write(blob, argument, classParameters, merge);
        }
        else if (Simple.TryGetValue(type, out var code))
        {
            // Signatures are compared by their encoding, so a type with a code of its own must use
            // it rather than a token.
            blob.WriteByte((byte)code);
        }
        else
        {
            WriteDefinition(blob, type);
        }
    }

    void WriteDefinition(BlobBuilder blob, Type type)
    {
        blob.WriteByte((byte)(type.IsValueType ? SignatureTypeKind.ValueType : SignatureTypeKind.Class));
        // The coded index holds the row shifted left by two, with the table in the low bits: type
        // reference row 5 becomes 5 * 4 + 1 = 21.
        blob.WriteCompressedInteger(CodedIndex.TypeDefOrRefOrSpec(Find(type)));
    }

    /// <summary>
    /// The lookup is by exact type, so an enum isn't found under its underlying type and is written
    /// by token as a value type.
    /// </summary>
    static readonly Dictionary<Type, SignatureTypeCode> Simple = new()
    {
        [typeof(void)] = SignatureTypeCode.Void,
        [typeof(bool)] = SignatureTypeCode.Boolean,
        [typeof(char)] = SignatureTypeCode.Char,
        [typeof(sbyte)] = SignatureTypeCode.SByte,
        [typeof(byte)] = SignatureTypeCode.Byte,
        [typeof(short)] = SignatureTypeCode.Int16,
        [typeof(ushort)] = SignatureTypeCode.UInt16,
        [typeof(int)] = SignatureTypeCode.Int32,
        [typeof(uint)] = SignatureTypeCode.UInt32,
        [typeof(long)] = SignatureTypeCode.Int64,
        [typeof(ulong)] = SignatureTypeCode.UInt64,
        [typeof(float)] = SignatureTypeCode.Single,
        [typeof(double)] = SignatureTypeCode.Double,
        [typeof(string)] = SignatureTypeCode.String,
        [typeof(object)] = SignatureTypeCode.Object,
        [typeof(nint)] = SignatureTypeCode.IntPtr,
        [typeof(nuint)] = SignatureTypeCode.UIntPtr,
        [typeof(TypedReference)] = SignatureTypeCode.TypedReference,
    };
}
