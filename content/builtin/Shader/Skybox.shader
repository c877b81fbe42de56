// A plain sky: two colours above the horizon, one below, and the sun.
@property _Top 0.09,0.35,0.62
@property _Horizon 0.62,0.86,0.85
@property _Ground 0.10,0.18,0.16

uniform vec4 _Top, _Horizon, _Ground;
uniform vec3 _SunDirection;
uniform vec3 _SunColor;
uniform mat4 _ClipToWorld;

@pass Sky depth=test

void main()
{
    vec4 far = _ClipToWorld * vec4(uv * 2.0 - 1.0, 1, 1);
    vec3 towards = normalize(far.xyz / far.w - _Eye);
    vec3 air = mix(_Horizon.rgb, _Top.rgb, sqrt(clamp(towards.y, 0.0, 1.0)));
    vec3 sky = mix(_Ground.rgb, air, smoothstep(-0.02, 0.02, towards.y));
    color = vec4(sky + _SunColor * smoothstep(0.9995, 0.9998, dot(towards, _SunDirection)), 1);
}
