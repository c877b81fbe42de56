// The body of a pass that draws an outline: the back sides, pushed out by _Width metres, but at least _Border pixels of the picture.
uniform vec4 _Color;
uniform float _Border, _Width;

@vertex
@include Toon/Stretch

void main()
{
    vec3 place = stretched((_ToWorld * vec4(position, 1)).xyz, mat3(_ToWorld) * normal);
    vec4 from = _Projection * (_View * vec4(place, 1));
    vec4 to = from + _Projection * (_View * vec4(normalize(mat3(_ToWorld) * normal) * max(_Width, 0.0001), 0));
    vec2 way = (to.xy / to.w - from.xy / from.w) * 0.5 * _CameraSize.xy;
    float pixels = max(length(way), 0.0001);
    if (pixels < _Border) to.xy += way * (_Border / pixels - 1.0) * 2.0 * _CameraSize.zw * to.w;
    gl_Position = to;
}

@fragment
void main()
{
    color = _Color;
}
