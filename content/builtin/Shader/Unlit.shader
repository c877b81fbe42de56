// One colour or picture, whatever the light.
@property _Color 1,1,1,1
@property _MainTex white

uniform vec4 _Color;

@pass Color

@vertex
out vec2 at;
out vec4 shade;

void main()
{
    at = uv0;
    shade = tint * _Color;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
in vec4 shade;

void main()
{
    color = texture(_MainTex, at) * shade;
}
