// For depth and shadows of objects whose own shader has no pass for it.
@pass Depth

@vertex
void main()
{
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
void main()
{
}
