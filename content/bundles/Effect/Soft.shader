// A round particle that fades towards its edge.
@pass Color blend=alpha depth=test queue=3000

@vertex
out vec2 at;
out vec4 shade;

void main()
{
    at = uv0 * 2.0 - 1.0;
    shade = tint;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
in vec4 shade;

void main()
{
    color = vec4(shade.rgb, shade.a * smoothstep(1.0, 0.5, length(at)));
}
