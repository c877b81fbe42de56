/*
 * Sets out the public face of clips, of the player that runs them by name, and of the animator
 * that goes by states and layers. It consists of signatures: each method throws
 * NotImplementedException when called, and only the properties give values.
 */
namespace Engine;

// field as in the text form: color.a, at.x
public sealed class AnimationClip : EngineObject
{
    /// <summary>
    /// Without a setter it keeps its default, 0.
    /// </summary>
    public float Length { get; } = default!;
    public bool Loop { get; set; } = default!;
    public void SetCurve(string path, Type component, string field, Curve curve) => throw new NotImplementedException();
    public void AddEvent(float time, string method) => throw new NotImplementedException();
}

// side by side
public sealed class ClipPlayer : Component
{
    public void Add(AnimationClip clip, string name) => throw new NotImplementedException();
    public void Play(string name) => throw new NotImplementedException();
    public void Stop(string name) => throw new NotImplementedException();
    public bool IsPlaying(string name) => throw new NotImplementedException();
}

public sealed class AnimatorController : EngineObject { }

public sealed class Animator : Component
{
    public AnimatorController? Controller { get; set; } = default!;
    /// <summary>
    /// With the name alone, this means layer 0 and a start at 0.
    /// </summary>
    public void Play(string state, int layer = 0, float at = 0) => throw new NotImplementedException();
    public bool IsIn(string state, int layer = 0) => throw new NotImplementedException();
    public void SetFloat(string name, float value) => throw new NotImplementedException();
}
