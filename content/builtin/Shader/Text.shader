// Texts on a canvas. The whole part of a glyph's upright coordinate is its page.
@keywords ENGINEUI_GRAY
@pass Canvas queue=3000 cull=off depth=test blend=alpha

uniform sampler2DArray _Glyphs;

@vertex
out vec2 at;
out vec4 shade;

void main()
{
    at = uv0;
    shade = tint;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
in vec4 shade;

void main()
{
    float ink = texture(_Glyphs, vec3(at.x, fract(at.y), floor(at.y))).r;
    vec3 c = shade.rgb;
#ifdef ENGINEUI_GRAY
    c = vec3(dot(c, vec3(0.299, 0.587, 0.114)));
#endif
    color = shown(vec4(c, shade.a * ink));
}
