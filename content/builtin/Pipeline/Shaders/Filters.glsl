// Blurs of a picture, whose taps lie so many of its pixels apart.
vec3 box(sampler2D picture, vec2 at, float pixels)
{
    vec2 d = pixels / vec2(textureSize(picture, 0));
    return (texture(picture, at - d).rgb + texture(picture, at + d).rgb
        + texture(picture, at + vec2(d.x, -d.y)).rgb + texture(picture, at + vec2(-d.x, d.y)).rgb) * 0.25;
}

vec3 plus(sampler2D picture, vec2 at, float pixels)
{
    vec3 d = vec3(pixels / vec2(textureSize(picture, 0)), 0);
    return (texture(picture, at - d.xz).rgb + texture(picture, at + d.xz).rgb
        + texture(picture, at - d.zy).rgb + texture(picture, at + d.zy).rgb) * 0.25;
}

// Nine taps
vec3 tent(sampler2D picture, vec2 at, float pixels)
{
    return 0.25 * texture(picture, at).rgb + 0.5 * plus(picture, at, pixels) + 0.25 * box(picture, at, pixels);
}

// Thirteen taps: small bright things don't flicker as they move
vec3 steady(sampler2D picture, vec2 at)
{
    return 0.5 * (box(picture, at, 1.0) + tent(picture, at, 2.0));
}
