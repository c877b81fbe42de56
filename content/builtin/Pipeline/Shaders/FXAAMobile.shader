// Finds edges by their contrast and blurs along them.
@property _Sharpness 4
@property _Threshold 0.2
@pass Smooth

uniform float _Sharpness;       // more keeps the blur shorter
uniform float _Threshold;       // the least contrast of an edge, as a part of its brightness

float brightness(vec3 c) { return sqrt(dot(min(c, 1.0), vec3(0.299, 0.587, 0.114))); }
vec3 tap(vec2 pixels) { return textureLod(_MainTex, uv + pixels * _CameraSize.zw, 0.0).rgb; }

void main()
{
    vec3 own = pixelAt(uv).rgb;
    float middle = brightness(own);
    float upLeft = brightness(tap(vec2(-0.5, 0.5))), upRight = brightness(tap(vec2(0.5, 0.5))) + 0.002;
    float downLeft = brightness(tap(vec2(-0.5, -0.5))), downRight = brightness(tap(vec2(0.5, -0.5)));
    float most = max(max(upLeft, upRight), max(downLeft, downRight)), least = min(min(upLeft, upRight), min(downLeft, downRight));
    color = vec4(own, 1);
    float contrast = max(most, middle) - min(least, middle);
    int taps = contrast < max(0.02, most * _Threshold) ? 0 : 4;

    vec2 slope = vec2(downLeft + downRight - upLeft - upRight, upRight + downRight - upLeft - downLeft);
    vec2 along = normalize(slope + 0.00001);
    vec2 far = clamp(along / (min(abs(along.x), abs(along.y)) * _Sharpness + 0.001), -2.0, 2.0) * 2.0;
    vec3 near = vec3(0), wide = vec3(0);
    // In software, pixels without an edge only leave out what is in a loop
    for (int i = 0; i < taps; i++)
    {
        vec3 c = tap((i < 2 ? along * 0.5 : far) * (i % 2 == 0 ? 1.0 : -1.0));
        if (i < 2) near += c * 0.5;
        else wide += c * 0.25;
    }
    if (taps == 0) return;

    wide += near * 0.5;
    float seen = brightness(wide);
    vec3 smoothed = seen < least || seen > most ? near : wide;      // the wide one may have crossed into something else

    // The sides of a thin line are alike, so no way is along it, and the blur would break it into dots
    color.rgb = mix(own, smoothed, smoothstep(0.6, 1.4, length(slope) / contrast));
}
