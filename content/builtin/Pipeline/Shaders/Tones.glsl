// What the lookup builders and those who look up must agree on.

// A lookup for the high range has its entries along this curve: from 0 to 1 for light up to 16, closest in the dark.
vec3 toLog(vec3 light) { return log2(max(light, vec3(0)) * 256.0 + 1.0) / 12.0; }
vec3 fromLog(vec3 entry) { return (exp2(entry * 12.0) - 1.0) / 256.0; }

vec3 toneMapped(vec3 c)
{
#if defined(_TONEMAP_ACES)
    c *= 0.8;
    c = c * (2.51 * c + 0.03) / (c * (2.43 * c + 0.59) + 0.14);     // a fit of the film curve
#elif defined(_TONEMAP_NEUTRAL)
    float over = max(max(c.r, max(c.g, c.b)) - 0.7, 0.0);           // keeps the hue, and all below 0.7
    c *= (0.7 + 0.3 * over / (over + 0.3)) / (0.7 + over);
#endif
    return clamp(c, 0.0, 1.0);
}
