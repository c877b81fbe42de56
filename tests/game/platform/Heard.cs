using System.Collections.Concurrent;

namespace GameTests;

/// <summary>What callbacks inside a player's game were told, for the run to ask for.</summary>
static class Heard
{
    static readonly ConcurrentQueue<string> Notes = [];
    static int _mainThread;

    /// <summary>Must be called inside the game.</summary>
    internal static Action<string> Listener()
    {
        _mainThread = Environment.CurrentManagedThreadId;
        return text => Notes.Enqueue(Environment.CurrentManagedThreadId == _mainThread ? text : text + " (other thread)");
    }

    internal static Player Hears(this Player player, params string[] all)
    {
        int count = all.Length;
        player.Until(() => Notes.Count >= count).Step(2);
        Assert.Equal(all, player.Ask(TakeAll));
        return player;
    }

    static string[] TakeAll()
    {
        string[] all = [.. Notes];
        Notes.Clear();
        return all;
    }
}
