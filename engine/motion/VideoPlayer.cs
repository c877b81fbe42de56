namespace Engine;

/// <summary>Plays a video on a texture.</summary>
public sealed class VideoPlayer : Component;
