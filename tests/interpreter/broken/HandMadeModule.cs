/*
 * Assembles a whole library image in memory from metadata rows and instruction bytes. Write runs
 * the constructor, which adds the references and fields, lets the caller's delegate emit the body
 * of Run with the handles offered as properties, then adds the type rows and serialises all of it
 * into Image. The order of steps matters, because rows are numbered as they are added and types
 * refer to their members by row number.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace InterpreterTests;

/// <summary>
/// Writes a module whose class "Broken" has one method "Run" with the given instructions, which no compiler would produce.
/// </summary>
sealed class HandMadeModule
{
    readonly MetadataBuilder _metadata = new();

    public EntityHandle TextLength { get; }
    public EntityHandle MissingInHost { get; }
    public EntityHandle MakeObject { get; }
    public EntityHandle Text { get; }

    /// <summary>An instance field of another class than <see cref="MakeOne"/> makes.</summary>
    public EntityHandle FieldOfOther { get; }
    public EntityHandle MakeOne { get; }
    public UserStringHandle Word { get; }

    HandMadeModule(Action<HandMadeModule, InstructionEncoder> write, Action<ExceptionRegionEncoder>? regions)
    {
        _metadata.AddModule(0, _metadata.GetOrAddString("broken"), _metadata.GetOrAddGuid(Guid.Empty), default, default);
        _metadata.AddAssembly(_metadata.GetOrAddString("broken"), new Version(1, 0), default, default, default, default);
        AssemblyReferenceHandle runtime = _metadata.AddAssemblyReference(_metadata.GetOrAddString("System.Runtime"), new Version(10, 0, 0, 0), default, default, default, default);
        TypeReferenceHandle objects = Type(runtime, "Object"), texts = Type(runtime, "String");
        TextLength = _metadata.AddMemberReference(texts, _metadata.GetOrAddString("get_Length"), Signature(instance: true, r => r.Type().Int32()));
        // String has no such getter: the reference is well formed, but its name leads to no
        // member.
        MissingInHost = _metadata.AddMemberReference(texts, _metadata.GetOrAddString("get_Colour"), Signature(instance: true, r => r.Type().Int32()));
        MakeObject = _metadata.AddMemberReference(objects, _metadata.GetOrAddString(".ctor"), Signature(instance: true, r => r.Void()));
        Word = _metadata.GetOrAddUserString("word");

        var code = new BlobBuilder();
        var bodies = new MethodBodyStreamEncoder(code);
        // Run's code needs this handle before the constructor of One has a row. Run becomes method
        // row 1 and .ctor row 2, so the number depends on the order of the two Method calls below.
        MakeOne = MetadataTokens.MethodDefinitionHandle(2);
        Text = Field("text", FieldAttributes.Static, f => f.String());
        FieldOfOther = Field("other", 0, f => f.String());

        // The delegate receives this object half built, so a handle it is to use must be set
        // before this line.
        int run = Body(bodies, e => write(this, e), regions);
        int constructor = Body(bodies, e => { e.LoadArgument(0); e.Call(MakeObject); e.OpCode(ILOpCode.Ret); });
        Method("Run", run, MethodAttributes.Static, Signature(instance: false, r => r.Type().String()));
        Method(".ctor", constructor, MethodAttributes.SpecialName | MethodAttributes.RTSpecialName, Signature(instance: true, r => r.Void()));

        // A type row names only its first field and method; its run ends where that of the next
        // type begins. So <Module> owns nothing, Broken owns field 1 and method 1, One owns only
        // method 2, and Other owns field 2 and no method, since method row 3 is past the end.
        Define("<Module>", default, field: 1, method: 1);
        Define("Broken", objects, field: 1, method: 1);
        Define("One", objects, field: 2, method: 2);
        Define("Other", objects, field: 2, method: 3);

        var image = new BlobBuilder();
        new ManagedPEBuilder(PEHeaderBuilder.CreateLibraryHeader(), new MetadataRootBuilder(_metadata), code).Serialize(image);
        Image = image.ToArray();
    }

    byte[] Image { get; }

    /// <summary>The locals are a number, a text and an object.</summary>
    public static byte[] Write(Action<HandMadeModule, InstructionEncoder> code, Action<ExceptionRegionEncoder>? regions = null) => new HandMadeModule(code, regions).Image;

    /// <summary>
    /// Both methods get the same three locals, at index 0, 1 and 2, and a stack limit of 8. The
    /// result is the offset in the shared code stream that the method row must carry.
    /// </summary>
    int Body(MethodBodyStreamEncoder bodies, Action<InstructionEncoder> write, Action<ExceptionRegionEncoder>? regions = null)
    {
        var instructions = new InstructionEncoder(new BlobBuilder());
        write(instructions);
        var locals = new BlobBuilder();
        LocalVariablesEncoder variables = new BlobEncoder(locals).LocalVariableSignature(3);
        variables.AddVariable().Type().Int32();
        variables.AddVariable().Type().String();
        variables.AddVariable().Type().Object();
        // This reserves room by length only; the instruction bytes and the exception region are
        // filled in afterwards. Room for one region is reserved when a delegate is given, so that
        // delegate has to add exactly one.
        MethodBodyStreamEncoder.MethodBody body = bodies.AddMethodBody(instructions.Offset, maxStack: 8, exceptionRegionCount: regions == null ? 0 : 1, localVariablesSignature: _metadata.AddStandaloneSignature(_metadata.GetOrAddBlob(locals)));
        new BlobWriter(body.Instructions).WriteBytes(instructions.CodeBuilder);
        regions?.Invoke(body.ExceptionRegions);
        return body.Offset;
    }

    BlobHandle Signature(bool instance, Action<ReturnTypeEncoder> result)
    {
        var blob = new BlobBuilder();
        // The instance flag records a hidden "this"; the count of declared parameters is zero
        // either way.
        new BlobEncoder(blob).MethodSignature(isInstanceMethod: instance).Parameters(0, result, _ => { });
        return _metadata.GetOrAddBlob(blob);
    }

    FieldDefinitionHandle Field(string name, FieldAttributes kind, Action<SignatureTypeEncoder> type)
    {
        var blob = new BlobBuilder();
        type(new BlobEncoder(blob).FieldSignature());
        return _metadata.AddFieldDefinition(FieldAttributes.Public | kind, _metadata.GetOrAddString(name), _metadata.GetOrAddBlob(blob));
    }

    TypeReferenceHandle Type(AssemblyReferenceHandle from, string name) => _metadata.AddTypeReference(from, _metadata.GetOrAddString("System"), _metadata.GetOrAddString(name));

    /// <summary>
    /// Parameter row 1 is the start of an empty table, which fits because neither method declares a
    /// parameter.
    /// </summary>
    void Method(string name, int body, MethodAttributes kind, BlobHandle signature) =>
        _metadata.AddMethodDefinition(MethodAttributes.Public | kind, MethodImplAttributes.IL, _metadata.GetOrAddString(name), signature, body, MetadataTokens.ParameterHandle(1));

    void Define(string name, EntityHandle parent, int field, int method) =>
        _metadata.AddTypeDefinition(TypeAttributes.Public, default, _metadata.GetOrAddString(name), parent, MetadataTokens.FieldDefinitionHandle(field), MetadataTokens.MethodDefinitionHandle(method));
}
