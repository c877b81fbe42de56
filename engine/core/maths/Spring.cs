namespace Engine;

/// <summary>A spring that is damped just enough not to swing.</summary>
public static class Spring
{
    /// <summary>How much of a gap it closes in this step; most of it is gone after <paramref name="smoothSeconds"/>.</summary>
    public static float Step(float gap, ref float velocity, float smoothSeconds, float seconds)
    {
        float pull = 2 / Math.Max(smoothSeconds, 0.001f);
        float calm = MathF.Exp(-pull * seconds);
        float drift = (velocity - pull * gap) * seconds;
        velocity = (velocity - pull * drift) * calm;
        return gap + (drift - gap) * calm;
    }
}
