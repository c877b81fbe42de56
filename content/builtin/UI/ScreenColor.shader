// A picture on a canvas, coloured by where on the screen it lies.
@property _MainTex white
@property _Param 0,0,1,1
@property _Left 1,1,1,1
@property _Right 1,1,1,1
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

uniform vec4 _Param;        // its lower left corner and its size, in parts of the screen
uniform vec4 _Left, _Right; // at the screen's edges

void main()
{
    vec4 c = picture(at) * shade * vec4(toStored(mix(_Left.rgb, _Right.rgb, _Param.x + _Param.z / 2.0)), 1);
#ifdef ENGINEUI_GRAY
    c.rgb = vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114)));
#endif
    color = shown(c);
}
