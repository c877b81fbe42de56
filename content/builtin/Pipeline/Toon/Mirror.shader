// A polished plane. It shows the scene's planar reflection or, with _OWN_IMAGE, the image that a mirror camera gives its material.
@property _Color 1,1,1,1
@property _Gloss 0.5
@property _ReflectImage black
@keywords _OWN_IMAGE
@pass Color

@vertex
out vec4 seen;

void main()
{
    gl_Position = seen = _ToClip * vec4(position, 1);
}

@fragment
in vec4 seen;

uniform vec4 _Color;
uniform float _Gloss;
uniform sampler2D _PlanarReflectionTexture, _ReflectImage;

void main()
{
    vec2 at = seen.xy / seen.w * 0.5 + 0.5;
#ifdef _OWN_IMAGE
    vec3 image = texture(_ReflectImage, at).rgb;
#else
    vec3 image = texture(_PlanarReflectionTexture, at).rgb;
#endif
    color = vec4(mix(_Color.rgb, image, _Gloss), 1);
}
