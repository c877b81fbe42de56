namespace Interpreter;

/// <summary>Reads symbols in the portable format.</summary>
public sealed class PortableSymbolReader : ISymbolReader
{
    public void Open(Stream symbols, Guid moduleId) => throw new NotImplementedException();

    public SourceLine? Find(int methodToken, int offset) => throw new NotImplementedException();
}
