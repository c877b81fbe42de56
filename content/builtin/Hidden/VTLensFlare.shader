// The pieces of a flare, over everything. Their corners are counted from the camera.
@property _MainTex white
@pass Flare queue=3100 cull=off depth=off blend=add

@vertex
out vec2 at;
out vec4 shade;

void main()
{
    at = uv0;
    shade = tint;
    gl_Position = _Projection * vec4(position, 1);
    gl_Position.z = 0.0;        // however short the camera's sight
}

@fragment
in vec2 at;
in vec4 shade;

void main()
{
    color = texture(_MainTex, at) * shade;
}
