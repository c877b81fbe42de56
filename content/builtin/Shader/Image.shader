// Pictures on a canvas.
@property _MainTex white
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
    color = shown(picture(at) * shade);
}
