using System.Globalization;

namespace ClientTests;

/// <summary>For Clock.Wall. Stands still until it is set.</summary>
sealed class FixedClock(string utc) : TimeProvider
{
    public DateTimeOffset Now { get; set; } = DateTimeOffset.Parse(utc + "Z", CultureInfo.InvariantCulture);

    public override DateTimeOffset GetUtcNow() => Now;
}
