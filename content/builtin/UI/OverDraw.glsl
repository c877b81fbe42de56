// The body of a pass that adds _Color for each surface.
uniform vec4 _Color;

@vertex
void main()
{
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
void main()
{
    color = _Color;
}
