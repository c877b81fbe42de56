using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;

namespace Interpreter;

/// <summary>
/// Translates a module in two steps. First the runtime gets an outline without code, so that reflection answers all
/// questions about types and members. Then, with the first call, the bodies are checked and rewritten, and the runtime
/// gets the module that really runs. Tokens are the same in both.
/// </summary>
sealed class ModuleTranslator
{
    readonly ScriptDomain _domain;
    readonly ModuleImage _image;
    readonly ModuleWriter _writer;
    readonly AddedRows _rows;

    ModuleTranslator(ScriptDomain domain, ModuleImage image, Module outline)
    {
        _domain = domain;
        _image = image;
        _writer = new ModuleWriter(image);
        _rows = new AddedRows(image.Metadata);
        Outline = outline;
        Signatures = new SignatureWriter(outline, _rows);
        Border = new BorderBuilder(domain, Signatures, _rows);
        Survey = new CodeSurvey(outline, image, domain.Registrations);
        HostTypes.Read(Survey.TypeArguments);
    }

    public Module Outline { get; }

    public MetadataReader Metadata => _image.Metadata;

    public SignatureWriter Signatures { get; }

    public BorderBuilder Border { get; }

    public CodeSurvey Survey { get; }

    public HostTypes HostTypes => _domain.Module.HostTypes;

    /// <summary>The token of a list of variables that the module lacks.</summary>
    public StandaloneSignatureHandle AddLocals(byte[] signature) => _rows.Locals(signature);

    /// <summary>The new token of a text that old code loads, or null if the module doesn't have it.</summary>
    public int? FindText(int token) => _writer.FindText(token);

    /// <summary>Loads the module without code, for reflection only.</summary>
    /// <exception cref="BadImageFormatException">The module is damaged.</exception>
    public static Module LoadOutline(ModuleContext context, ModuleImage image)
    {
        try
        {
            var bodies = image.Metadata.MethodDefinitions.Select(handle => image.Metadata.GetMethodDefinition(handle)).Select(method =>
                method.RelativeVirtualAddress == 0 ? null : new TranslatedBody(_nothing, 1, true, image.GetBody(method).LocalSignature, [], []));
            var rows = new AddedRows(image.Metadata);
            byte[] file = Write(new ModuleWriter(image), [.. bodies], rows, new SignatureWriter(null, rows), _ => false, [], OutlineName);
            return context.LoadFromStream(new MemoryStream(file)).ManifestModule;
        }
        catch (Exception error) when (error is not (BadImageFormatException or OutOfMemoryException))
        {
            throw new BadImageFormatException($"The module is damaged: {error.Message}", error);
        }
    }

    // Whoever looks for a type by its name and that of its assembly has to find the one that runs.
    const string OutlineName = "script outline";

    static readonly byte[] _nothing = [(byte)OpCodes.Ldnull.Value, (byte)OpCodes.Throw.Value];

    /// <summary>Loads the module that runs.</summary>
    /// <param name="translated">By method row, from 0. Methods that can't be translated throw the reason when called.</param>
    public static Assembly Load(ScriptDomain domain, ModuleContext context, ModuleImage image, Module outline, out TranslatedBody?[] translated)
    {
        var translator = new ModuleTranslator(domain, image, outline);
        var bodies = translated = new TranslatedBody?[image.Metadata.MethodDefinitions.Count];
        Parallel.For(0, bodies.Length, row => bodies[row] = translator.Translate(MetadataTokens.MethodDefinitionHandle(row + 1)));

        byte[] file = Write(translator._writer, bodies, translator._rows, translator.Signatures, type => translator.HostTypes.IsSplitClass(MetadataTokens.GetToken(type)), translator.DefineShells());
        translator.Border.Connect(context.LoadFromStream(new MemoryStream(translator.Border.Write())));
        var symbols = domain.Module.Symbols is { } reader ? new MemoryStream(SymbolWriter.Write(reader, bodies, translator._writer.RowCounts)) : null;
        return context.LoadFromStream(new MemoryStream(file), symbols);
    }

    Dictionary<TypeDefinitionHandle, EntityHandle> DefineShells()
    {
        var shells = new Dictionary<TypeDefinitionHandle, EntityHandle>();
        foreach (var root in HostTypes.SplitRoots) shells[(TypeDefinitionHandle)MetadataTokens.EntityHandle(root.MetadataToken)] = Border.FindShell(root.BaseType!);
        return shells;
    }

    static byte[] Write(ModuleWriter writer, TranslatedBody?[] bodies, AddedRows rows, SignatureWriter signatures, Func<TypeDefinitionHandle, bool> isSplit,
        Dictionary<TypeDefinitionHandle, EntityHandle> shells, string? name = null)
    {
        var whole = signatures.Find(typeof(IScriptObject));
        var split = signatures.Find(typeof(ISplitObject));
        return writer.Write(bodies, rows, type => isSplit(type) ? split : whole, shells, signatures.FindTextAttribute(typeof(IgnoresAccessChecksToAttribute)), name);
    }

    TranslatedBody? Translate(MethodDefinitionHandle handle)
    {
        var definition = Metadata.GetMethodDefinition(handle);
        if (definition.RelativeVirtualAddress == 0) return null;

        try
        {
            var method = Outline.ResolveMethod(MetadataTokens.GetToken(handle))!;
            return new MethodTranslator(this, method, _image.GetBody(definition)).Translate();
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return Refuse(handle, error.Message);
        }
    }

    /// <summary>A body that throws what is wrong with the method.</summary>
    TranslatedBody Refuse(MethodDefinitionHandle method, string reason)
    {
        var code = new CodeWriter(0);
        code.Write(OpCodes.Ldtoken, Metadata.GetMethodDefinition(method).GetDeclaringType());
        code.Write(OpCodes.Ldc_I4, MetadataTokens.GetToken(method));
        code.Write(OpCodes.Call, Signatures.Find(typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Refuse))!));
        code.Write(OpCodes.Throw);
        return new TranslatedBody(code.Finish(), 2, true, default, [], [], Refusal: reason);
    }
}
