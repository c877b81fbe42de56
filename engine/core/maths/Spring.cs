namespace Engine;

/// <summary>A spring that is damped just enough not to swing.</summary>
public static class Spring
{
    /// <summary>How much of a gap it closes in this step; most of it is gone after <paramref name="smoothSeconds"/>.</summary>
    public static float Step(float gap, ref float velocity, float smoothSeconds, float seconds)
    {
        float pull = 2 / Math.Max(smoothSeconds, 0.0001f), x = pull * seconds;
        float calm = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float drift = (velocity - pull * gap) * seconds;
        velocity = (velocity - pull * drift) * calm;
        float way = gap + (drift - gap) * calm;
        if (gap > 0 != way > gap) return way;

        velocity = 0;       // it would pass
        return gap;
    }
}
