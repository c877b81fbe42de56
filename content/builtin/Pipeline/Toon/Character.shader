// Athletes and their gear: two tones, an outline and a flat shadow.
@property _MainTex white
@property _Emission 0,0,0
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@property _Color 0.006,0.032,0.025,1
@property _Border 1.2
@property _Width 0.0045
@property _MotionDir 0,1,0,0
@keywords _PICTURE
@include Toon/Divert

@pass Color
@include Toon/TwoTones

@pass OutLine cull=front
@include Toon/Hull

@pass PlaneShadow blend=alpha depth=test stencil=once
uniform vec3 _SunDirection;
uniform vec4 _ShadowDirection;      // towards the light; w: 1 takes it in place of the sun
uniform vec4 _ShadowColor;
uniform float _ShadowHeight, _Alpha;

@vertex
void main()
{
    vec3 place = (_ToWorld * vec4(position, 1)).xyz;
    vec3 towards = mix(_SunDirection, _ShadowDirection.xyz, _ShadowDirection.w);
    place -= towards * (place.y - _ShadowHeight) / max(towards.y, 0.05);
    gl_Position = _Projection * (_View * vec4(place, 1));
}

@fragment
void main()
{
    color = vec4(_ShadowColor.rgb, _Alpha);
}
