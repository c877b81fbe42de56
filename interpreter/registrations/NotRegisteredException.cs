namespace Interpreter;

/// <summary>The module needs an adaptor, a callback signature or a converter that the host has not registered. The message names it.</summary>
public sealed class NotRegisteredException(string message) : InvalidOperationException(message);
