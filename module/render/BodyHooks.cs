using Engine;

namespace Q7B3;

public static class BodyHooks
{
    /// <summary>Gives an athlete a copy of the template to hold. Place, angles and scale count from the hook.</summary>
    public static SceneObject Attach(this ModelLink model, SceneObject template, string hook, Vector3 place, Vector3 angles, Vector3 scale)
    {
        Transform held = EngineObject.Copy(template, model.GetBodyHookObject(hook)!.Transform).Transform;
        (held.LocalPosition, held.LocalEulerAngles, held.LocalScale) = (place, angles, scale);
        return held.Owner;
    }
}
