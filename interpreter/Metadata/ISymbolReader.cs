namespace Interpreter;

/// <summary>Reads the debug symbols of a module.</summary>
public interface ISymbolReader
{
    /// <summary>Opens the symbols. <paramref name="moduleId"/> is the id that the module gives for them.</summary>
    /// <exception cref="SymbolsNotMatchingException">The symbols carry another id.</exception>
    void Open(Stream symbols, Guid moduleId);

    /// <summary>The source line of an instruction, or null if the symbols have none.</summary>
    SourceLine? Find(int methodToken, int offset);
}

public readonly record struct SourceLine(string File, int Line);
