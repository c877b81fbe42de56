// Ground, park and sky in the colours of their vertices, whatever the light. It fills most of the screen, so pixels do the least.
@property _MainTex white
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@keywords _PICTURE
@include Toon/Divert

@pass Color

@vertex
out vec2 at;
flat out vec3 shade;

void main()
{
    at = uv0;
    shade = diverted(tint.rgb);
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
flat in vec3 shade;

void main()
{
    color = vec4(shade, 1);
#ifdef _PICTURE
    color.rgb *= texture(_MainTex, at).rgb;
#endif
}
