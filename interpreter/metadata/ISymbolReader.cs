namespace Interpreter;

/// <summary>Reads the debug symbols of a module.</summary>
public interface ISymbolReader
{
    /// <summary>Opens the symbols. <paramref name="moduleId"/> is the id that the module gives for them.</summary>
    /// <exception cref="SymbolsNotMatchingException">The symbols carry another id.</exception>
    void Open(Stream symbols, Guid moduleId);

    /// <summary>The places in a method where the code of a source line begins, in the order of the code.</summary>
    IEnumerable<SourcePoint> GetPoints(int methodToken);
}

/// <param name="Line">0 where code stands for no line of the source.</param>
public readonly record struct SourcePoint(int Offset, string File, int Line);
