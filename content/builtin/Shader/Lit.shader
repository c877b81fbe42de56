// A dull surface under the sun, up to eight other lights and fog.
@property _Color 1,1,1,1
@property _MainTex white
@keywords _SUN_SHADOWS _LIGHTS _FOG

uniform vec4 _Color;

@pass Color

@vertex
out vec2 at;
out vec4 shade;
out vec3 place;
out vec3 facing;

void main()
{
    at = uv0;
    shade = tint * _Color;
    place = (_ToWorld * vec4(position, 1)).xyz;
    facing = mat3(_ToWorld) * normal;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
in vec4 shade;
in vec3 place;
in vec3 facing;

uniform vec3 _Ambient;
uniform vec3 _SunDirection;
uniform vec3 _SunColor;
uniform sampler2DShadow _SunShadows;
uniform mat4 _ToSunShadows;
uniform float _SunShadowStrength;
uniform int _LightCount;
uniform vec4 _LightPlaces[8];       // w: 1 / range
uniform vec4 _LightColors[8];
uniform vec3 _FogColor;
uniform vec2 _FogRange;             // start, 1 / length

#ifdef _SUN_SHADOWS
float sunlight(vec3 n)
{
    // A little off the surface, or it would shade itself
    vec3 at = (_ToSunShadows * vec4(place + n * 0.05, 1)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(at - 0.5), vec3(0.5)))) return 1.0;

    float lit = 0.0;
    vec2 pixel = 1.0 / vec2(textureSize(_SunShadows, 0));
    for (int i = 0; i < 4; i++) lit += texture(_SunShadows, at + vec3((vec2(i & 1, i >> 1) - 0.5) * pixel, 0));
    return 1.0 - _SunShadowStrength * (1.0 - lit / 4.0);
}
#endif

void main()
{
    vec3 n = normalize(facing);
    vec3 sun = _SunColor * max(dot(n, _SunDirection), 0.0);
#ifdef _SUN_SHADOWS
    sun *= sunlight(n);
#endif
    vec3 light = _Ambient + sun;
#ifdef _LIGHTS
    for (int i = 0; i < _LightCount; i++)
    {
        vec3 way = _LightPlaces[i].xyz - place;
        float length = length(way), near = clamp(1.0 - length * _LightPlaces[i].w, 0.0, 1.0);
        light += _LightColors[i].rgb * near * near * max(dot(n, way / length), 0.0);
    }
#endif

    vec4 surface = texture(_MainTex, at) * shade;
    color = vec4(surface.rgb * light, surface.a);
#ifdef _FOG
    color.rgb = mix(color.rgb, _FogColor, clamp((distance(place, _Eye) - _FogRange.x) * _FogRange.y, 0.0, 1.0));
#endif
}
