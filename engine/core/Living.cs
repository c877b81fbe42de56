namespace Engine;

/// <summary>Marks an answer that is null or alive, never a destroyed object, so that ?. ?? and "is { }" are right for it.</summary>
[AttributeUsage(AttributeTargets.ReturnValue | AttributeTargets.Property)]
public sealed class LivingAttribute : Attribute;

public static class LivingObjects
{
    /// <summary>Null once the object has been destroyed: for references that were kept, or came out of a list.</summary>
    [return: Living]
    public static T? Living<T>(this T? kept) where T : class => EngineObject.IsAlive(kept) ? kept : null;
}
