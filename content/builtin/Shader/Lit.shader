// A dull surface under the sun, up to eight other lights and fog.
@property _Color 1,1,1,1
@property _MainTex white
@keywords _SUN_SHADOWS _RESOLVED_SHADOWS _LIGHTS _LIGHT_SHADOWS _FOG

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
uniform sampler2D _ResolvedShadows;
uniform int _LightCount;
uniform vec4 _LightPlaces[8];       // w: 1 / range
uniform vec4 _LightColors[8];
uniform vec3 _FogColor;
uniform vec2 _FogRange;             // start, 1 / length

#ifdef _LIGHT_SHADOWS
uniform sampler2DShadow _LightShadows;      // a row for each light, in it its sides: both ways along x, y and z
uniform float _LightShadowStrengths[8];

// How much of a light reaches a place, counted from there
float lamplight(int light, vec3 way)
{
    const float nearest = 0.05;
    float range = 1.0 / _LightPlaces[light].w, size = 256.0;
    vec3 sides = abs(way);
    int axis = sides.x > max(sides.y, sides.z) ? 0 : sides.y > sides.z ? 1 : 2;
    float depth = sides[axis], direction = sign(way[axis]);
    vec2 at = vec2(way[(axis + 1) % 3] * direction, way[(axis + 2) % 3]) / depth * 0.5 + 0.5;
    vec2 pixel = (vec2(2 * axis + (direction < 0.0 ? 1 : 0), light) * size + clamp(at * size, 0.5, size - 0.5));
    float lit = texture(_LightShadows, vec3(pixel / vec2(textureSize(_LightShadows, 0)), range * (1.0 - nearest / depth) / (range - nearest)));
    return 1.0 - _LightShadowStrengths[light] * (1.0 - lit);
}
#endif

void main()
{
    vec3 n = normalize(facing);
    vec3 sun = _SunColor * max(dot(n, _SunDirection), 0.0);
#if defined(_RESOLVED_SHADOWS)
    vec4 seen = _Projection * (_View * vec4(place, 1));
    sun *= texture(_ResolvedShadows, seen.xy / seen.w * 0.5 + 0.5).r;
#elif defined(_SUN_SHADOWS)
    sun *= sunlight(place, n);
#endif
    vec3 light = _Ambient + sun;
#ifdef _LIGHTS
    for (int i = 0; i < _LightCount; i++)
    {
        vec3 way = _LightPlaces[i].xyz - place;
        float length = length(way), near = clamp(1.0 - length * _LightPlaces[i].w, 0.0, 1.0);
        vec3 lamp = _LightColors[i].rgb * near * near * max(dot(n, way / length), 0.0);
#ifdef _LIGHT_SHADOWS
        lamp *= lamplight(i, n * (0.01 + 0.015 * length) - way);      // its shadows' pixels grow with the distance
#endif
        light += lamp;
    }
#endif

    vec4 surface = texture(_MainTex, at) * shade;
    color = vec4(surface.rgb * light, surface.a);
#ifdef _FOG
    color.rgb = mix(color.rgb, _FogColor, clamp((distance(place, _Eye) - _FogRange.x) * _FogRange.y, 0.0, 1.0));
#endif
}
