// The body of a pass that paints a surface in its own colour towards the sun, and in one darker tone away from it.
@vertex
@include Toon/Stretch
out vec2 at;
out vec3 shade;
out vec3 facing;

void main()
{
    at = uv0;
    shade = diverted(tint.rgb);
    facing = mat3(_ToWorld) * normal;
    gl_Position = _Projection * (_View * vec4(stretched((_ToWorld * vec4(position, 1)).xyz, facing), 1));
}

@fragment
in vec2 at;
in vec3 shade;
in vec3 facing;

uniform vec3 _SunDirection;
uniform vec3 _Emission;

void main()
{
    vec3 c = shade;
#ifdef _PICTURE
    c *= texture(_MainTex, at, -0.5).rgb;
#endif
    vec3 away = pow(c, vec3(1.3)) * vec3(0.72, 0.74, 0.80);
    color = vec4(mix(away, c, smoothstep(0.08, 0.12, dot(normalize(facing), _SunDirection))) + _Emission, 1);
}
