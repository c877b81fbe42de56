using Engine;

namespace Utility.Camera;

/// <summary>Marks the object of a close-up for the game logic.</summary>
public class CloseUpEffectHandler : Component;
