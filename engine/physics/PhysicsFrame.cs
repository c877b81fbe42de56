namespace Engine;

/// <summary>Contacts of colliders, after each fixed step.</summary>
static class PhysicsFrame
{
    internal static void FindContacts() { }

    internal static void Stop() { }
}
