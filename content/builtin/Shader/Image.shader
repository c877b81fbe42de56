// Pictures on a canvas.
@property _MainTex white
@keywords ENGINEUI_GRAY
@pass Canvas queue=3000 cull=off depth=test blend=alpha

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
    vec4 c = picture(at) * shade;
#ifdef ENGINEUI_GRAY
    c.rgb = vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114)));
#endif
    color = shown(c);
}
