// Lines, net and strings: pictures with holes, whose smaller copies keep thin threads smooth from afar.
@property _MainTex white
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@include Toon/Divert

@pass Color queue=3000 cull=off depth=test blend=alpha

@vertex
out vec2 at;
flat out vec4 shade;

void main()
{
    at = uv0;
    shade = vec4(diverted(tint.rgb), tint.a);
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;
flat in vec4 shade;

void main()
{
    color = texture(_MainTex, at, -0.6) * shade;      // sharper: the ground is seen at a flat angle
}

// Only depth, and only where the threads are. Who needs it draws this too.
@pass Threads cull=off blend=alpha

@vertex
out vec2 at;

void main()
{
    at = uv0;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec2 at;

void main()
{
    vec4 seen = texture(_MainTex, at, -0.6);
    if (seen.g * seen.a < 0.12) discard;        // threads are light; between them it is dark or clear
    color = vec4(0);
}
