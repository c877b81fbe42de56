namespace GameTests;

/// <summary>The real date and time, and all the game time that a run has let pass.</summary>
sealed class SkippingClock : TimeProvider
{
    internal double Skipped { get; set; }

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddSeconds(Skipped);
}
