// Draws the back of a fast model out along its way. Shaders without the property _MotionDir leave every place as it is.
uniform vec4 _MotionDir;                        // w: 1 while it stretches
uniform vec4 _MotionParam1, _MotionParam2;      // the bottom, and 1 for streaks; the top's height, and the number of samples
uniform float _MotionSamples[32];

vec3 stretched(vec3 place, vec3 facing)
{
    if (_MotionDir.w == 0.0) return place;

    float height = clamp((place.y - _MotionParam1.y) / max(_MotionParam2.y - _MotionParam1.y, 0.01), 0.0, 1.0);
    float streak = mix(1.0, 0.5 + 0.5 * sin(place.y * 70.0), _MotionParam1.w);
    return place + _MotionDir.xyz * _MotionSamples[int(height * (_MotionParam2.w - 1.0))] * streak * max(dot(facing, _MotionDir.xyz), 0.0);
}
