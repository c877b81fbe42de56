// Plays an animation that is baked into _AnimaMap: a column for each corner, which its u names, and a row for each moment.
// A pixel is how far the corner has moved, from -1 to 1 metre.
@property _AnimaMap black
@property _Began 0
@property _Seconds 1
@property _DivertColor 0,0,0,0
@property _DivertColor2 0,0,0,0
@include Toon/Divert

@pass Color

@vertex
uniform sampler2D _AnimaMap;
uniform float _Began, _Seconds;
flat out vec3 shade;

vec3 moved(int row)
{
    ivec2 size = textureSize(_AnimaMap, 0);
    return (toStored(texelFetch(_AnimaMap, ivec2(uv0.x * size.x, row % size.y), 0).rgb) * 255.0 - 128.0) / 127.0;
}

void main()
{
    float row = fract((_Time.y - _Began) / _Seconds) * textureSize(_AnimaMap, 0).y;
    shade = diverted(tint.rgb);
    gl_Position = _ToClip * vec4(position + mix(moved(int(row)), moved(int(row) + 1), fract(row)), 1);
}

@fragment
flat in vec3 shade;

void main()
{
    color = vec4(shade, 1);
}
