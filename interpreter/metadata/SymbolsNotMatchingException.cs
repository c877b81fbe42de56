namespace Interpreter;

/// <summary>The symbols belong to another build than the module.</summary>
public sealed class SymbolsNotMatchingException(string message) : Exception(message);
