// Streaks that point at one place of the screen.
@property _ScreenMaskScale 0
@property _ScreebBlurStrength 3
@property _SampleDist 0.3
@property _Center 0.5,0.5
@pass Blur

uniform float _ScreenMaskScale;     // how far around the centre all stays sharp
uniform float _ScreebBlurStrength;  // how quickly the blur takes over from there
uniform float _SampleDist;          // the length of the streaks
uniform vec2 _Center;

void main()
{
    const int taps = 5;
    vec2 way = _Center - uv;

    // Each pixel starts its taps elsewhere, which hides how few they are
    float start = fract(dot(floor(gl_FragCoord.xy), vec2(0.7549, 0.5698)));
    vec3 sum = vec3(0);
    for (int i = 0; i < taps; i++) sum += pixelAt(uv + way * _SampleDist * 0.25 * (float(i) + start) / float(taps)).rgb;
    color = vec4(mix(pixelAt(uv).rgb, sum / float(taps), clamp((length(way) - _ScreenMaskScale) * _ScreebBlurStrength, 0.0, 1.0)), 1);
}
