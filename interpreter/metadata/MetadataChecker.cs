using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// Reads all signatures of a module to their ends, and follows types to those around them. The runtime trusts both: a type
/// that contains itself ends the process with a full stack.
/// </summary>
sealed class MetadataChecker
{
    const int DeepestNesting = 100;

    readonly MetadataReader _module;

    MetadataChecker(MetadataReader module) => _module = module;

    /// <exception cref="BadImageFormatException">The metadata is damaged.</exception>
    public static void Check(MetadataReader module)
    {
        var checker = new MetadataChecker(module);
        foreach (var handle in module.MethodDefinitions) checker.CheckMember(module.GetMethodDefinition(handle).Signature);
        foreach (var handle in module.FieldDefinitions) checker.CheckMember(module.GetFieldDefinition(handle).Signature);
        foreach (var handle in module.PropertyDefinitions) checker.CheckMember(module.GetPropertyDefinition(handle).Signature);
        foreach (var handle in module.MemberReferences) checker.CheckMember(module.GetMemberReference(handle).Signature);
        foreach (int row in Rows(module, TableIndex.StandAloneSig)) checker.CheckMember(module.GetStandaloneSignature(MetadataTokens.StandaloneSignatureHandle(row)).Signature);
        foreach (int row in Rows(module, TableIndex.MethodSpec)) checker.CheckMember(module.GetMethodSpecification(MetadataTokens.MethodSpecificationHandle(row)).Signature);
        foreach (int row in Rows(module, TableIndex.TypeSpec)) checker.CheckType(module.GetTypeSpecification(MetadataTokens.TypeSpecificationHandle(row)).Signature);

        foreach (int row in Rows(module, TableIndex.TypeRef)) CheckNesting(MetadataTokens.TypeReferenceHandle(row), checker.OuterOf, type => type.IsNil);
        foreach (var handle in module.TypeDefinitions) CheckNesting(handle, checker.OuterOf, type => type.IsNil);
    }

    /// <summary>The type around a reference; none where the scope is an assembly or a module.</summary>
    TypeReferenceHandle OuterOf(TypeReferenceHandle type)
    {
        var scope = _module.GetTypeReference(type).ResolutionScope;
        return scope.Kind == HandleKind.TypeReference ? (TypeReferenceHandle)scope : default;
    }

    TypeDefinitionHandle OuterOf(TypeDefinitionHandle type) => _module.GetTypeDefinition(type).GetDeclaringType();

    static IEnumerable<int> Rows(MetadataReader module, TableIndex table) => Enumerable.Range(1, module.GetTableRowCount(table));

    static void CheckNesting<T>(T type, Func<T, T> getOuter, Func<T, bool> isNil)
    {
        for (int depth = 0; !isNil(type); depth++, type = getOuter(type))
            if (depth > DeepestNesting)
                throw new BadImageFormatException("A type is nested in itself.");
    }

    delegate void Read(ref BlobReader reader);

    void CheckWhole(BlobHandle signature, Read read)
    {
        var reader = _module.GetBlobReader(signature);
        read(ref reader);
        if (reader.RemainingBytes > 0) throw Damaged(signature);
    }

    BadImageFormatException Damaged(BlobHandle signature) => new($"The signature at {_module.GetHeapMetadataOffset(HeapIndex.Blob) + MetadataTokens.GetHeapOffset(signature):x} of the metadata is damaged.");

    void CheckType(BlobHandle signature) => CheckWhole(signature, (ref reader) => ReadType(ref reader, 0));

    void CheckMember(BlobHandle signature) => CheckWhole(signature, (ref reader) =>
    {
        var header = reader.ReadSignatureHeader();
        switch (header.Kind)
        {
            case SignatureKind.Field:
                ReadType(ref reader, 0);
                break;
            case SignatureKind.LocalVariables or SignatureKind.MethodSpecification:
                ReadTypes(ref reader, reader.ReadCompressedInteger(), 0);
                break;
            case SignatureKind.Method or SignatureKind.Property:
                ReadMethod(ref reader, header, 0);
                break;
            default:
                throw Damaged(signature);
        }
    });

    void ReadMethod(ref BlobReader reader, SignatureHeader header, int depth)
    {
        if (header.IsGeneric) reader.ReadCompressedInteger();
        ReadTypes(ref reader, reader.ReadCompressedInteger() + 1, depth);      // the result comes first
    }

    void ReadTypes(ref BlobReader reader, int count, int depth)
    {
        for (int i = 0; i < count; i++) ReadType(ref reader, depth);
    }

    void ReadType(ref BlobReader reader, int depth)
    {
        if (depth > DeepestNesting) throw new BadImageFormatException("A type contains itself.");

        var code = reader.ReadSignatureTypeCode();
        switch (code)
        {
            case SignatureTypeCode.TypeHandle:
                ReadToken(ref reader, depth);
                break;
            case SignatureTypeCode.RequiredModifier or SignatureTypeCode.OptionalModifier:
                ReadToken(ref reader, depth);
                ReadType(ref reader, depth + 1);
                break;
            case SignatureTypeCode.Pointer or SignatureTypeCode.ByReference or SignatureTypeCode.SZArray or SignatureTypeCode.Pinned or SignatureTypeCode.Sentinel:
                ReadType(ref reader, depth + 1);
                break;
            case SignatureTypeCode.Array:
                ReadType(ref reader, depth + 1);
                reader.ReadCompressedInteger();
                for (int sizes = reader.ReadCompressedInteger(); sizes > 0; sizes--) reader.ReadCompressedInteger();
                for (int bounds = reader.ReadCompressedInteger(); bounds > 0; bounds--) reader.ReadCompressedSignedInteger();
                break;
            case SignatureTypeCode.GenericTypeInstance:
                ReadType(ref reader, depth + 1);
                ReadTypes(ref reader, reader.ReadCompressedInteger(), depth + 1);
                break;
            case SignatureTypeCode.GenericTypeParameter or SignatureTypeCode.GenericMethodParameter:
                reader.ReadCompressedInteger();
                break;
            case SignatureTypeCode.FunctionPointer:
                ReadMethod(ref reader, reader.ReadSignatureHeader(), depth + 1);
                break;
            case >= SignatureTypeCode.Void and <= SignatureTypeCode.String or SignatureTypeCode.Object or SignatureTypeCode.IntPtr or SignatureTypeCode.UIntPtr or SignatureTypeCode.TypedReference:
                break;
            default:
                throw new BadImageFormatException($"{(int)code:x2} is no type.");
        }
    }

    void ReadToken(ref BlobReader reader, int depth)
    {
        var type = reader.ReadTypeHandle();
        var table = type.Kind switch { HandleKind.TypeDefinition => TableIndex.TypeDef, HandleKind.TypeReference => TableIndex.TypeRef, _ => TableIndex.TypeSpec };
        if (type.IsNil || MetadataTokens.GetRowNumber(type) > _module.GetTableRowCount(table)) throw new BadImageFormatException($"The module has no type {MetadataTokens.GetToken(type):x8}.");
        if (type.Kind != HandleKind.TypeSpecification) return;

        var inner = _module.GetBlobReader(_module.GetTypeSpecification((TypeSpecificationHandle)type).Signature);
        ReadType(ref inner, depth + 1);
    }
}
