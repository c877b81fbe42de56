using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>Reads symbols in the portable format.</summary>
public sealed class PortableSymbolReader : ISymbolReader
{
    MetadataReader? _symbols;
    MetadataReaderProvider? _provider;

    public void Open(Stream symbols, Guid moduleId)
    {
        MetadataReaderProvider provider;
        MetadataReader reader;
        try
        {
            provider = MetadataReaderProvider.FromPortablePdbStream(symbols, MetadataStreamOptions.PrefetchMetadata | MetadataStreamOptions.LeaveOpen);
            reader = provider.GetMetadataReader();
        }
        catch (BadImageFormatException error)
        {
            throw new SymbolsNotMatchingException($"The symbols can't be read: {error.Message}");
        }

        var id = new Guid(reader.DebugMetadataHeader!.Id.AsSpan()[..16]);
        if (id != moduleId) throw new SymbolsNotMatchingException($"The module wants the symbols {moduleId}, these are {id}.");

        _provider = provider;       // keeps the memory
        _symbols = reader;
    }

    public IEnumerable<SourcePoint> GetPoints(int methodToken)
    {
        if (_symbols == null) yield break;

        var method = (MethodDefinitionHandle)MetadataTokens.EntityHandle(methodToken);
        foreach (var point in _symbols.GetMethodDebugInformation(method).GetSequencePoints())
        {
            string file = point.Document.IsNil ? "" : _symbols.GetString(_symbols.GetDocument(point.Document).Name);
            yield return new SourcePoint(point.Offset, file, point.IsHidden ? 0 : point.StartLine);
        }
    }
}
