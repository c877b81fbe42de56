// Bloom, vignette and grading, in one pass over the picture.
@property _Bloom_Settings 1,0
@property _BloomColorTint 1,1,1,1
@property _Vignette_Params1 0,0,0,1
@property _Vignette_Params2 0.5,0.5,0,1
@property _Lut_Params 0
@property _UserLut white
@property _UserLut_Params 0
@keywords _EnableBloom_Low _EnableBloom _EnableColorGrading _HDR_GRADING _TONEMAP_ACES _TONEMAP_NEUTRAL
@include Shaders/Filters
@include Shaders/Tones
@pass PostEffect

uniform sampler2D _BloomTex, _InternalLut;
uniform vec4 _Bloom_Settings;       // the filter's width, the strength
uniform vec4 _BloomColorTint;
uniform vec4 _Vignette_Params1;     // its colour, the aspect that makes it round
uniform vec4 _Vignette_Params2;     // its middle, strength and smoothness
uniform vec4 _Lut_Params;           // 1 / width, 1 / height, height - 1, the exposure

vec3 lookUp(vec3 entry)
{
    entry = clamp(entry, 0.0, 1.0) * _Lut_Params.z;
    float square = floor(entry.b);
    vec2 at = (entry.rg + 0.5) * _Lut_Params.xy + vec2(square * _Lut_Params.y, 0);
    return mix(texture(_InternalLut, at).rgb, texture(_InternalLut, at + vec2(_Lut_Params.y, 0)).rgb, entry.b - square);
}

void main()
{
    vec3 c = pixelAt(uv).rgb;
#if defined(_EnableBloom)
    c += tent(_BloomTex, uv, _Bloom_Settings.x) * _Bloom_Settings.y * _BloomColorTint.rgb;
#elif defined(_EnableBloom_Low)
    c += texture(_BloomTex, uv).rgb * _Bloom_Settings.y * _BloomColorTint.rgb;
#endif

    vec2 away = (uv - _Vignette_Params2.xy) * _Vignette_Params2.z * vec2(_Vignette_Params1.w, 1);
    c *= mix(_Vignette_Params1.rgb, vec3(1), pow(max(1.0 - dot(away, away), 0.0001), _Vignette_Params2.w));

#if defined(_HDR_GRADING)
    c = lookUp(toLog(c * _Lut_Params.w));
#elif defined(_EnableColorGrading)
    c = lookUp(toStored(toneMapped(c * _Lut_Params.w)));
#endif
    color = vec4(c, 1);
}
