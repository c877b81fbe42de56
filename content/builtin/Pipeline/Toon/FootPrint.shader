// A sole and a heel behind the middle of the quad. The second coordinates are the time of the step and the life of its print.
@pass Color queue=3000 depth=test blend=alpha

@vertex
out vec2 at;
flat out float left;

void main()
{
    at = uv0;
    left = clamp(1.0 - (_Time.y - uv1.x) / uv1.y, 0.0, 1.0);
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
flat in float left;

void main()
{
    float away = min(length((at - vec2(0.5, 0.5)) / vec2(0.24, 0.19)), length((at - vec2(0.5, 0.18)) / vec2(0.19, 0.11)));
    color = vec4(0.8, 0.9, 0.85, 0.3 * left * (1.0 - smoothstep(0.8, 1.0, away)));
}
