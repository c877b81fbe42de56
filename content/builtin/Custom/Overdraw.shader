// Stands in for all shaders while over-draw is measured: each layer adds one step to a pixel of 8 bits.
@pass Count blend=add depth=off

@vertex
void main()
{
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
void main()
{
    color = vec4(vec3(1.0 / 255.0), 1);
}
