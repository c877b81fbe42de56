using System.Collections.Concurrent;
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
    readonly ConcurrentDictionary<int, string> _refusals;

    ModuleTranslator(ScriptDomain domain, ModuleImage image, Module outline, ConcurrentDictionary<int, string> refusals)
    {
        _refusals = refusals;
        _domain = domain;
        _image = image;
        _writer = new ModuleWriter(image);
        _rows = new AddedRows(image.Metadata);
        Outline = outline;
        Signatures = new SignatureWriter(outline, _rows);
        Border = new BorderBuilder(domain, Signatures, _rows);
        Survey = new CodeSurvey(outline, image);
    }

    public Module Outline { get; }

    public MetadataReader Metadata => _image.Metadata;

    public SignatureWriter Signatures { get; }

    public BorderBuilder Border { get; }

    public CodeSurvey Survey { get; }

    public HostTypes HostTypes => _domain.Module.HostTypes;

    /// <summary>The new token of a text that old code loads, or null if the module doesn't have it.</summary>
    public int? FindText(int token) => _writer.FindText(token);

    public StandaloneSignatureHandle AddLocals(byte[] signature) => _rows.Locals(signature);

    /// <summary>Loads the module without code, for reflection only.</summary>
    /// <exception cref="BadImageFormatException">The module is damaged.</exception>
    public static Module LoadOutline(ModuleContext context, ModuleImage image)
    {
        try
        {
            var bodies = image.Metadata.MethodDefinitions.Select(handle => image.Metadata.GetMethodDefinition(handle)).Select(method =>
                method.RelativeVirtualAddress == 0 ? null : new TranslatedBody(s_nothing, 1, true, image.GetBody(method).LocalSignature, [], []));
            var rows = new AddedRows(image.Metadata);
            var file = Write(new ModuleWriter(image), [.. bodies], rows, new SignatureWriter(null, rows), _ => false);
            return context.LoadFromStream(new MemoryStream(file)).ManifestModule;
        }
        catch (Exception error) when (error is not (BadImageFormatException or OutOfMemoryException))
        {
            throw new BadImageFormatException($"The module is damaged: {error.Message}", error);
        }
    }

    static readonly byte[] s_nothing = [(byte)OpCodes.Ldnull.Value, (byte)OpCodes.Throw.Value];

    /// <summary>Loads the module that runs.</summary>
    /// <param name="refusals">Gets what is wrong with methods that can't be translated. They throw it when called.</param>
    public static Assembly Load(ScriptDomain domain, ModuleContext context, ModuleImage image, Module outline, ConcurrentDictionary<int, string> refusals)
    {
        var translator = new ModuleTranslator(domain, image, outline, refusals);
        var bodies = new TranslatedBody?[image.Metadata.MethodDefinitions.Count];
        Parallel.For(0, bodies.Length, row => bodies[row] = translator.Translate(MetadataTokens.MethodDefinitionHandle(row + 1)));

        var file = Write(translator._writer, bodies, translator._rows, translator.Signatures, type => translator.HostTypes.IsSplitClass(MetadataTokens.GetToken(type)));
        translator.Border.Connect(context.LoadFromStream(new MemoryStream(translator.Border.Write())));
        var symbols = domain.Module.Symbols is { } reader ? new MemoryStream(SymbolWriter.Write(reader, bodies, translator._writer.RowCounts)) : null;
        return context.LoadFromStream(new MemoryStream(file), symbols);
    }

    static byte[] Write(ModuleWriter writer, TranslatedBody?[] bodies, AddedRows rows, SignatureWriter signatures, Func<TypeDefinitionHandle, bool> isSplit)
    {
        var whole = signatures.Find(typeof(IScriptObject));
        var split = signatures.Find(typeof(ISplitObject));
        return writer.Write(bodies, rows, type => isSplit(type) ? split : whole, signatures.FindTextAttribute(typeof(IgnoresAccessChecksToAttribute)));
    }

    TranslatedBody? Translate(MethodDefinitionHandle handle)
    {
        var definition = Metadata.GetMethodDefinition(handle);
        if (definition.RelativeVirtualAddress == 0) return null;

        int number = _domain.Module.Methods[MetadataTokens.GetRowNumber(handle)];
        try
        {
            var method = Outline.ResolveMethod(MetadataTokens.GetToken(handle))!;
            return new MethodTranslator(this, method, number, _image.GetBody(definition)).Translate();
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            _refusals[number] = error.Message;
            return Refuse(number);
        }
    }

    /// <summary>A body that throws what is wrong with the method.</summary>
    TranslatedBody Refuse(int number)
    {
        var code = new CodeWriter(0);
        code.Write(OpCodes.Ldc_I4, number);
        code.Write(OpCodes.Call, Signatures.Find(typeof(ScriptRuntime).GetMethod(nameof(ScriptRuntime.Refuse))!));
        code.Write(OpCodes.Throw);
        return new TranslatedBody(code.Finish(), 1, true, default, [], []);
    }
}
