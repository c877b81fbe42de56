/*
 * Contacts remembers the touching pairs from one step to the next, trigger first, so that
 * listeners hear of a meeting once when it begins and once when it ends. Colliders add and remove
 * themselves in the list as they are switched on and off. Each step drops ended pairs, then tests
 * each trigger against the whole list.
 */
namespace Engine;

/// <summary>Contacts of colliders, after each fixed step.</summary>
static class PhysicsFrame
{
    /// <summary>Those that are switched on.</summary>
    internal static readonly List<Collider> Colliders = [];

    static readonly HashSet<(Collider, Collider)> Contacts = [];

    internal static void FindContacts()
    {
        // Old pairs go first: if one of two touching triggers stops being a trigger, its pair ends
        // here and the other can enter it the other way round below.
        Contacts.RemoveWhere(static pair => HasEnded(pair.Item1, pair.Item2));
        for (int i = 0; i < Colliders.Count; i++)
            if (Colliders[i].IsTrigger) FindContacts(Colliders[i]);
    }

    static bool HasEnded(Collider trigger, Collider other)
    {
        // Switching a collider off is noticed only here, so its exit is told in the next step.
        if (trigger.ActiveAndEnabled && other.ActiveAndEnabled && trigger.IsTrigger && Touch(trigger, other)) return false;

        Tell(trigger, other, static (listener, collider) => listener.OnTriggerExit(collider));
        return true;
    }

    static void FindContacts(Collider trigger)
    {
        for (int i = 0; i < Colliders.Count; i++)    // listeners may switch others on and off
        {
            Collider other = Colliders[i];
            // Two triggers would find each other twice, so the mirrored pair is checked too. Add
            // returns false for a known pair, which keeps enter from repeating.
            if (ReferenceEquals(trigger, other) || Contacts.Contains((other, trigger)) || !Touch(trigger, other) || !Contacts.Add((trigger, other))) continue;

            Tell(trigger, other, static (listener, collider) => listener.OnTriggerEnter(collider));
        }
    }

    static bool Touch(Collider a, Collider b) => a.Solid is { } first && b.Solid is { } second && Solid.Touch(first, second);

    /// <summary>Both sides hear of each other.</summary>
    static void Tell(Collider a, Collider b, Action<ITrigger, Collider> call)
    {
        foreach (ITrigger listener in a.Owner.GetComponents<ITrigger>()) Hooks.Call(() => call(listener, b));
        foreach (ITrigger listener in b.Owner.GetComponents<ITrigger>()) Hooks.Call(() => call(listener, a));
    }

    internal static void Stop()
    {
        // Pairs are forgotten without any exit call.
        Colliders.Clear();
        Contacts.Clear();
    }
}
