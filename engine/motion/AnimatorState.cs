namespace Engine;

/// <summary>The state that a layer of an animator is in.</summary>
/// <param name="Time">How far it has played; 1 is the end of its clip, and a loop goes on above it.</param>
public readonly record struct AnimatorState(string Name, float Time);
