namespace Interpreter;

/// <summary>Somewhere the module puts <paramref name="Argument"/> in the place of one of its own type parameters.</summary>
sealed record TypeArgument(Type Parameter, Type Argument);
