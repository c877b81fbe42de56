namespace Engine;

public interface IWait
{
    bool Done { get; }
}

public sealed class SceneTask : IWait
{
    public bool Done { get; } = default!;
}

public sealed class WaitSeconds
{
    public WaitSeconds(float seconds, bool realTime = false) => throw new NotImplementedException();
}

public sealed class WaitUntil
{
    public WaitUntil(Func<bool> condition) => throw new NotImplementedException();
}

public static class Wait
{
    public static object Drawn { get; } = default!;
}
