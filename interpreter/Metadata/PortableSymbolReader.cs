using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>Reads symbols in the portable format.</summary>
public sealed class PortableSymbolReader : ISymbolReader
{
    MetadataReader? _symbols;

    public void Open(Stream symbols, Guid moduleId)
    {
        MetadataReader reader = MetadataReaderProvider.FromPortablePdbStream(symbols, MetadataStreamOptions.PrefetchMetadata).GetMetadataReader();
        var id = new Guid(reader.DebugMetadataHeader!.Id.AsSpan()[..16]);
        if (id != moduleId) throw new SymbolsNotMatchingException($"The symbols {id} do not belong to the module, which names {moduleId}.");

        _symbols = reader;
    }

    public SourceLine? Find(int methodToken, int offset)
    {
        if (_symbols == null) return null;

        var handle = (MethodDefinitionHandle)MetadataTokens.EntityHandle(methodToken);
        SourceLine? found = null;
        foreach (SequencePoint point in _symbols.GetMethodDebugInformation(handle.ToDebugInformationHandle()).GetSequencePoints())
        {
            if (point.Offset > offset) break;
            if (!point.IsHidden) found = new SourceLine(_symbols.GetString(_symbols.GetDocument(point.Document).Name), point.StartLine);
        }

        return found;
    }
}
