using System.Collections.Immutable;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Interpreter;

/// <summary>
/// Writes the module anew with other method bodies. Rows keep their numbers, so tokens in code and signatures stay valid;
/// what the reader can't make sense of never reaches the runtime's own loader.
/// </summary>
sealed class ModuleWriter
{
    readonly ModuleImage _image;
    readonly MetadataReader _module;
    readonly MetadataBuilder _rows = new();
    readonly BlobBuilder _code = new();
    readonly BlobBuilder _fieldData = new();
    readonly Dictionary<InterfaceImplementationHandle, InterfaceImplementationHandle> _interfaces = [];
    readonly Dictionary<int, int> _texts = [];

    public ModuleWriter(ModuleImage image)
    {
        _image = image;
        _module = image.Metadata;
        CopyTexts();
    }

    /// <summary>The new token of a text that the old code loads; null if there is no text at this place.</summary>
    public int? FindText(int oldToken) => _texts.TryGetValue(oldToken, out int token) ? token : null;

    /// <param name="bodies">By method row, from 0; null for methods without a body.</param>
    /// <param name="getMarker">The interface that a module class gets if it extends none of the module.</param>
    /// <param name="shells">The classes that get another base.</param>
    /// <param name="openAccess">The constructor of the attribute that opens the interpreter's own members to the new code.</param>
    /// <param name="name">Of the assembly, if it is not to have the module's own.</param>
    public byte[] Write(TranslatedBody?[] bodies, AddedRows added, Func<TypeDefinitionHandle, EntityHandle> getMarker, Dictionary<TypeDefinitionHandle, EntityHandle> shells, EntityHandle openAccess, string? name = null)
    {
        CopyManifest(added, name);
        CopyTypes(getMarker, shells);
        CopyFields();
        CopyMethods(bodies);
        CopyMembersOfTypes();
        CopyGenericParameters();
        CopyReferences(added);
        CopyAttributes();
        OpenAccess(openAccess);
        return Serialize();
    }

    /// <summary>The size of each table, as symbols for the written module want it.</summary>
    public ImmutableArray<int> RowCounts => _rows.GetRowCounts();

    void CopyTexts()
    {
        if (_module.GetHeapSize(HeapIndex.UserString) == 0) return;

        for (var text = _module.GetNextHandle(default(UserStringHandle)); !text.IsNil; text = _module.GetNextHandle(text))
            _texts[MetadataTokens.GetToken(text)] = MetadataTokens.GetToken(_rows.GetOrAddUserString(_module.GetUserString(text)));
    }

    void CopyManifest(AddedRows added, string? name)
    {
        var module = _module.GetModuleDefinition();
        _rows.AddModule(module.Generation, Text(module.Name), _rows.GetOrAddGuid(_module.GetGuid(module.Mvid)), default, default);

        var assembly = _module.GetAssemblyDefinition();
        _rows.AddAssembly(name == null ? Text(assembly.Name) : _rows.GetOrAddString(name), assembly.Version, Text(assembly.Culture), Blob(assembly.PublicKey), assembly.Flags, assembly.HashAlgorithm);

        foreach (int row in Rows(TableIndex.AssemblyRef))
        {
            var reference = _module.GetAssemblyReference(MetadataTokens.AssemblyReferenceHandle(row));
            _rows.AddAssemblyReference(Text(reference.Name), reference.Version, Text(reference.Culture), Blob(reference.PublicKeyOrToken), reference.Flags, Blob(reference.HashValue));
        }
        foreach (var row in added.Of<AddedRows.AssemblyRow>(TableIndex.AssemblyRef))
        {
            var token = row.Name.GetPublicKeyToken() is { Length: > 0 } bytes ? _rows.GetOrAddBlob(bytes) : default;
            _rows.AddAssemblyReference(_rows.GetOrAddString(row.Name.Name!), row.Name.Version ?? new Version(), default, token, default, default);
        }

        foreach (int row in Rows(TableIndex.ModuleRef))
            _rows.AddModuleReference(Text(_module.GetModuleReference(MetadataTokens.ModuleReferenceHandle(row)).Name));

        foreach (var handle in _module.ExportedTypes)
        {
            var type = _module.GetExportedType(handle);
            _rows.AddExportedType(type.Attributes, Text(type.Namespace), Text(type.Name), type.Implementation, type.GetTypeDefinitionId());
        }
        foreach (var handle in _module.ManifestResources)
        {
            var resource = _module.GetManifestResource(handle);
            if (resource.Implementation.IsNil) _rows.AddManifestResource(resource.Attributes, Text(resource.Name), default, (uint)resource.Offset);
        }
    }

    void CopyTypes(Func<TypeDefinitionHandle, EntityHandle> getMarker, Dictionary<TypeDefinitionHandle, EntityHandle> shells)
    {
        int field = 1, method = 1;
        foreach (var handle in _module.TypeDefinitions)
        {
            var type = _module.GetTypeDefinition(handle);
            _rows.AddTypeDefinition(type.Attributes, Text(type.Namespace), Text(type.Name), shells.GetValueOrDefault(handle, type.BaseType), MetadataTokens.FieldDefinitionHandle(field), MetadataTokens.MethodDefinitionHandle(method));
            field += type.GetFields().Count;
            method += type.GetMethods().Count;

            foreach (var old in type.GetInterfaceImplementations())
                _interfaces[old] = _rows.AddInterfaceImplementation(handle, _module.GetInterfaceImplementation(old).Interface);
            if (IsRootClass(type)) _rows.AddInterfaceImplementation(handle, getMarker(handle));

            var layout = type.GetLayout();
            if (!layout.IsDefault) _rows.AddTypeLayout(handle, (ushort)layout.PackingSize, (uint)layout.Size);

            if (!type.GetDeclaringType().IsNil) _rows.AddNestedType(handle, type.GetDeclaringType());

            foreach (var old in type.GetMethodImplementations())
            {
                var implementation = _module.GetMethodImplementation(old);
                _rows.AddMethodImplementation(handle, implementation.MethodBody, implementation.MethodDeclaration);
            }
        }
    }

    // Value types, callback types and static classes never stand for a script object.
    bool IsRootClass(TypeDefinition type)
    {
        const TypeAttributes Static = TypeAttributes.Abstract | TypeAttributes.Sealed;
        if ((type.Attributes & TypeAttributes.Interface) != 0 || (type.Attributes & Static) == Static) return false;
        if (type.BaseType.Kind == HandleKind.TypeSpecification) return true;
        if (type.BaseType.IsNil || type.BaseType.Kind != HandleKind.TypeReference) return false;

        var parent = _module.GetTypeReference((TypeReferenceHandle)type.BaseType);
        if (!_module.StringComparer.Equals(parent.Namespace, "System")) return true;
        return _module.GetString(parent.Name) is not ("ValueType" or "Enum" or "MulticastDelegate" or "Delegate");
    }

    void CopyFields()
    {
        foreach (var handle in _module.FieldDefinitions)
        {
            var field = _module.GetFieldDefinition(handle);
            _rows.AddFieldDefinition(field.Attributes, Text(field.Name), Blob(field.Signature));
            if (field.GetOffset() >= 0) _rows.AddFieldLayout(handle, field.GetOffset());
            if (!field.GetDefaultValue().IsNil) CopyConstant(handle, field.GetDefaultValue());
            if (!field.GetMarshallingDescriptor().IsNil) _rows.AddMarshallingDescriptor(handle, Blob(field.GetMarshallingDescriptor()));

            int address = field.GetRelativeVirtualAddress();
            if (address == 0) continue;

            _fieldData.Align(ManagedPEBuilder.MappedFieldDataAlignment);
            _rows.AddFieldRelativeVirtualAddress(handle, _fieldData.Count);
            _fieldData.WriteBytes(_image.GetFieldData(address, SizeOf(field)));
        }
    }

    int SizeOf(FieldDefinition field)
    {
        var signature = _module.GetBlobReader(field.Signature);
        signature.ReadSignatureHeader();
        switch ((SignatureTypeCode)signature.ReadCompressedInteger())
        {
            case SignatureTypeCode.Boolean or SignatureTypeCode.SByte or SignatureTypeCode.Byte: return 1;
            case SignatureTypeCode.Char or SignatureTypeCode.Int16 or SignatureTypeCode.UInt16: return 2;
            case SignatureTypeCode.Int32 or SignatureTypeCode.UInt32 or SignatureTypeCode.Single: return 4;
            case SignatureTypeCode.Int64 or SignatureTypeCode.UInt64 or SignatureTypeCode.Double: return 8;
            case (SignatureTypeCode)SignatureTypeKind.ValueType when signature.ReadTypeHandle() is { Kind: HandleKind.TypeDefinition } type:
                return _module.GetTypeDefinition((TypeDefinitionHandle)type).GetLayout().Size;
            default: throw new BadImageFormatException($"The field {_module.GetString(field.Name)} has data, but its type has no fixed size.");
        }
    }

    void CopyConstant(EntityHandle parent, ConstantHandle handle)
    {
        var constant = _module.GetConstant(handle);
        _rows.AddConstant(parent, _module.GetBlobReader(constant.Value).ReadConstant(constant.TypeCode));
    }

    void CopyMethods(TranslatedBody?[] bodies)
    {
        var code = new MethodBodyStreamEncoder(_code);
        int parameter = 1;
        foreach (var handle in _module.MethodDefinitions)
        {
            var method = _module.GetMethodDefinition(handle);
            var body = bodies[MetadataTokens.GetRowNumber(handle) - 1];
            var implementation = body is { StaysWhole: true } ? method.ImplAttributes & ~MethodImplAttributes.AggressiveInlining | MethodImplAttributes.NoInlining : method.ImplAttributes;
            _rows.AddMethodDefinition(method.Attributes, implementation, Text(method.Name), Blob(method.Signature), body == null ? -1 : WriteBody(code, body), MetadataTokens.ParameterHandle(parameter));

            foreach (var old in method.GetParameters())
            {
                var definition = _module.GetParameter(old);
                _rows.AddParameter(definition.Attributes, Text(definition.Name), definition.SequenceNumber);
                if (!definition.GetDefaultValue().IsNil) CopyConstant(old, definition.GetDefaultValue());
                if (!definition.GetMarshallingDescriptor().IsNil) _rows.AddMarshallingDescriptor(old, Blob(definition.GetMarshallingDescriptor()));
                parameter++;
            }

            if ((method.Attributes & MethodAttributes.PinvokeImpl) == 0) continue;

            var import = method.GetImport();
            _rows.AddMethodImport(handle, import.Attributes, Text(import.Name), import.Module);
        }
    }

    static int WriteBody(MethodBodyStreamEncoder code, TranslatedBody body)
    {
        var attributes = body.InitLocals ? MethodBodyAttributes.InitLocals : MethodBodyAttributes.None;
        var written = code.AddMethodBody(body.Code.Length, body.MaxStack, body.Regions.Count, hasSmallExceptionRegions: false, body.Locals, attributes);
        new BlobWriter(written.Instructions).WriteBytes(body.Code);
        foreach (var region in body.Regions)
            written.ExceptionRegions.Add(region.Kind, region.Try, region.TryEnd - region.Try, region.Handler, region.HandlerEnd - region.Handler, region.CatchType, region.Filter);
        return written.Offset;
    }

    void CopyMembersOfTypes()
    {
        int lastEvent = 0, lastProperty = 0;
        foreach (var handle in _module.TypeDefinitions)
        {
            var type = _module.GetTypeDefinition(handle);
            foreach (var old in type.GetEvents())
            {
                var definition = _module.GetEventDefinition(old);
                var added = _rows.AddEvent(definition.Attributes, Text(definition.Name), definition.Type);
                if (MetadataTokens.GetRowNumber(added) != ++lastEvent || added != old) throw new BadImageFormatException("The module's events are out of order.");
                if (old == type.GetEvents().First()) _rows.AddEventMap(handle, added);

                var accessors = definition.GetAccessors();
                AddAccessor(added, MethodSemanticsAttributes.Adder, accessors.Adder);
                AddAccessor(added, MethodSemanticsAttributes.Remover, accessors.Remover);
                AddAccessor(added, MethodSemanticsAttributes.Raiser, accessors.Raiser);
                foreach (var other in accessors.Others) AddAccessor(added, MethodSemanticsAttributes.Other, other);
            }
            foreach (var old in type.GetProperties())
            {
                var definition = _module.GetPropertyDefinition(old);
                var added = _rows.AddProperty(definition.Attributes, Text(definition.Name), Blob(definition.Signature));
                if (MetadataTokens.GetRowNumber(added) != ++lastProperty || added != old) throw new BadImageFormatException("The module's properties are out of order.");
                if (old == type.GetProperties().First()) _rows.AddPropertyMap(handle, added);
                if (!definition.GetDefaultValue().IsNil) CopyConstant(added, definition.GetDefaultValue());

                var accessors = definition.GetAccessors();
                AddAccessor(added, MethodSemanticsAttributes.Getter, accessors.Getter);
                AddAccessor(added, MethodSemanticsAttributes.Setter, accessors.Setter);
                foreach (var other in accessors.Others) AddAccessor(added, MethodSemanticsAttributes.Other, other);
            }
        }
    }

    void AddAccessor(EntityHandle owner, MethodSemanticsAttributes kind, MethodDefinitionHandle method)
    {
        if (!method.IsNil) _rows.AddMethodSemantics(owner, kind, method);
    }

    void CopyGenericParameters()
    {
        foreach (int row in Rows(TableIndex.GenericParam))
        {
            var parameter = _module.GetGenericParameter(MetadataTokens.GenericParameterHandle(row));
            _rows.AddGenericParameter(parameter.Parent, parameter.Attributes, Text(parameter.Name), parameter.Index);
        }
        foreach (int row in Rows(TableIndex.GenericParamConstraint))
        {
            var constraint = _module.GetGenericParameterConstraint(MetadataTokens.GenericParameterConstraintHandle(row));
            _rows.AddGenericParameterConstraint(constraint.Parameter, constraint.Type);
        }
    }

    void CopyReferences(AddedRows added)
    {
        foreach (int row in Rows(TableIndex.TypeRef))
        {
            var type = _module.GetTypeReference(MetadataTokens.TypeReferenceHandle(row));
            _rows.AddTypeReference(type.ResolutionScope, Text(type.Namespace), Text(type.Name));
        }
        foreach (var row in added.Of<AddedRows.TypeRow>(TableIndex.TypeRef))
            _rows.AddTypeReference(row.Scope, _rows.GetOrAddString(row.Namespace), _rows.GetOrAddString(row.Name));

        foreach (int row in Rows(TableIndex.TypeSpec))
            _rows.AddTypeSpecification(Blob(_module.GetTypeSpecification(MetadataTokens.TypeSpecificationHandle(row)).Signature));
        foreach (var row in added.Of<AddedRows.BlobRow>(TableIndex.TypeSpec))
            _rows.AddTypeSpecification(_rows.GetOrAddBlob(row.Signature));

        foreach (int row in Rows(TableIndex.StandAloneSig))
            _rows.AddStandaloneSignature(Blob(_module.GetStandaloneSignature(MetadataTokens.StandaloneSignatureHandle(row)).Signature));
        foreach (var row in added.Of<AddedRows.BlobRow>(TableIndex.StandAloneSig))
            _rows.AddStandaloneSignature(_rows.GetOrAddBlob(row.Signature));

        foreach (int row in Rows(TableIndex.MemberRef))
        {
            var member = _module.GetMemberReference(MetadataTokens.MemberReferenceHandle(row));
            _rows.AddMemberReference(member.Parent, Text(member.Name), Blob(member.Signature));
        }
        foreach (var row in added.Of<AddedRows.MemberRow>(TableIndex.MemberRef))
            _rows.AddMemberReference(row.Parent, _rows.GetOrAddString(row.Name), _rows.GetOrAddBlob(row.Signature));

        foreach (int row in Rows(TableIndex.MethodSpec))
        {
            var method = _module.GetMethodSpecification(MetadataTokens.MethodSpecificationHandle(row));
            _rows.AddMethodSpecification(method.Method, Blob(method.Signature));
        }
        foreach (var row in added.Of<AddedRows.InstanceRow>(TableIndex.MethodSpec))
            _rows.AddMethodSpecification(row.Method, _rows.GetOrAddBlob(row.Arguments));
    }

    void CopyAttributes()
    {
        foreach (var handle in _module.CustomAttributes)
        {
            var attribute = _module.GetCustomAttribute(handle);
            var parent = attribute.Parent.Kind == HandleKind.InterfaceImplementation ? _interfaces[(InterfaceImplementationHandle)attribute.Parent] : attribute.Parent;
            _rows.AddCustomAttribute(parent, attribute.Constructor, Blob(attribute.Value));
        }
    }

    void OpenAccess(EntityHandle constructor)
    {
        var value = new BlobBuilder();
        new BlobEncoder(value).CustomAttributeSignature(
            arguments => arguments.AddArgument().Scalar().Constant(typeof(ScriptDomain).Assembly.GetName().Name),
            named => named.Count(0));
        _rows.AddCustomAttribute(EntityHandle.AssemblyDefinition, constructor, _rows.GetOrAddBlob(value));
    }

    byte[] Serialize()
    {
        var resources = new BlobBuilder();
        resources.WriteBytes(_image.GetResources());
        var file = new ManagedPEBuilder(PEHeaderBuilder.CreateLibraryHeader(), new MetadataRootBuilder(_rows), _code, _fieldData, resources);
        var bytes = new BlobBuilder();
        file.Serialize(bytes);
        return bytes.ToArray();
    }

    IEnumerable<int> Rows(TableIndex table) => Enumerable.Range(1, _module.GetTableRowCount(table));

    StringHandle Text(StringHandle text) => text.IsNil ? default : _rows.GetOrAddString(_module.GetString(text));

    BlobHandle Blob(BlobHandle blob) => blob.IsNil ? default : _rows.GetOrAddBlob(_module.GetBlobBytes(blob));
}
