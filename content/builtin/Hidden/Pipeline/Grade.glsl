// The grading that both lookup builders bake.
@property _CurveMaster black
@property _CurveRed black
@property _CurveGreen black
@property _CurveBlue black
@property _CurveHueVsHue grey
@property _CurveHueVsSat grey
@property _CurveSatVsSat grey
@property _CurveLumVsSat grey
@include Shaders/Tones

uniform vec4 _Lut_Params;       // the height, half a pixel across, half a pixel up, height / (height - 1)
uniform vec3 _ColorBalance, _ColorFilter, _HueSatCon;
uniform vec3 _ChannelMixerRed, _ChannelMixerGreen, _ChannelMixerBlue;
uniform vec3 _Lift, _Gamma, _Gain;
uniform vec3 _Shadows, _Midtones, _Highlights;
uniform vec4 _ShaHiLimits, _SplitShadows, _SplitHighlights;
uniform sampler2D _CurveMaster, _CurveRed, _CurveGreen, _CurveBlue, _CurveHueVsHue, _CurveHueVsSat, _CurveSatVsSat, _CurveLumVsSat;

// Which colour this pixel of the strip stands for
vec3 entry()
{
    vec2 at = uv - _Lut_Params.yz;
    float square = floor(uv.x * _Lut_Params.x);
    return vec3(at.x * _Lut_Params.x - square, at.y, square / _Lut_Params.x) * _Lut_Params.w;
}

float luminance(vec3 c) { return dot(c, vec3(0.2126, 0.7152, 0.0722)); }

// Pixel i holds the value at i / 128; beyond the last one the curve goes on straight
float curve(sampler2D values, float x)
{
    float place = clamp(x, 0.0, 1.0) * 128.0;
    int left = min(int(place), 126);
    return mix(texelFetch(values, ivec2(left, 0), 0).r, texelFetch(values, ivec2(left + 1, 0), 0).r, place - float(left));
}

vec3 balanced(vec3 c)
{
    const mat3 toCones = mat3(0.390405, 0.070842, 0.023108, 0.549941, 0.963172, 0.128021, 0.008926, 0.001358, 0.936245);
    return inverse(toCones) * (toCones * c * _ColorBalance);
}

// Half grey leaves all as it is
vec3 softLight(vec3 c, vec3 over) { return pow(max(c, 0.0), exp2(1.0 - 2.0 * over)); }

vec3 splitToned(vec3 c)
{
    float light = clamp(min(luminance(c), 1.0) + _SplitShadows.w, 0.0, 1.0);
    return softLight(softLight(c, mix(_SplitShadows.rgb, vec3(0.5), light)), mix(vec3(0.5), _SplitHighlights.rgb, light));
}

float ramp(float from, float to, float x) { return smoothstep(from, max(to, from + 0.0001), x); }

vec3 byRanges(vec3 c)
{
    float dark = 1.0 - ramp(_ShaHiLimits.x, _ShaHiLimits.y, luminance(c)), light = ramp(_ShaHiLimits.z, _ShaHiLimits.w, luminance(c));
    return c * (_Shadows * dark + _Midtones * (1.0 - dark - light) + _Highlights * light);
}

vec3 hueAndSaturation(vec3 c)
{
    float most = max(c.r, max(c.g, c.b)), spread = most - min(c.r, min(c.g, c.b));
    vec3 sides = (c.gbr - c.brg) / max(spread, 0.00001) + vec3(0, 2, 4);
    float hue = fract((most == c.r ? sides.x : most == c.g ? sides.y : sides.z) / 6.0);
    float factor = 8.0 * curve(_CurveHueVsSat, hue) * curve(_CurveSatVsSat, spread / max(most, 0.00001)) * curve(_CurveLumVsSat, luminance(c));

    hue = fract(hue + _HueSatCon.x);
    hue += curve(_CurveHueVsHue, hue) - 0.5;
    c = most - spread * (1.0 - clamp(abs(fract(hue + vec3(0, 2, 1) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0));
    return max(mix(vec3(luminance(c)), c, _HueSatCon.y * factor), 0.0);
}

vec3 graded(vec3 c)
{
    const float middleGrey = 0.18;
    c = middleGrey * pow(max(balanced(c), 0.000001) / middleGrey, vec3(_HueSatCon.z)) * _ColorFilter;
    c = splitToned(c);
    c = byRanges(max(vec3(dot(c, _ChannelMixerRed), dot(c, _ChannelMixerGreen), dot(c, _ChannelMixerBlue)), 0.0));
    return hueAndSaturation(pow(max(c * _Gain + _Lift, 0.0), _Gamma));
}

// For light from 0 to 1. Curves are drawn over stored values.
vec3 curved(vec3 c)
{
    c = toStored(c);
    c = vec3(curve(_CurveMaster, c.r), curve(_CurveMaster, c.g), curve(_CurveMaster, c.b));
    return toLight(vec3(curve(_CurveRed, c.r), curve(_CurveGreen, c.g), curve(_CurveBlue, c.b)));
}
