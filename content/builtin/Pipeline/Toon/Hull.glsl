// The body of a pass that draws an outline: the back sides, pushed out by _Border pixels or _Width metres, whichever is more.
uniform vec4 _Color;
uniform float _Border, _Width;

@vertex
@include Toon/Stretch

void main()
{
    vec3 place = stretched((_ToWorld * vec4(position, 1)).xyz, mat3(_ToWorld) * normal);
    float pixel = 2.0 * _CameraSize.w / _Projection[1][1] * (_ToClip * vec4(position, 1)).w;
    place += normalize(mat3(_ToWorld) * normal) * max(_Width, _Border * pixel);
    gl_Position = _Projection * (_View * vec4(place, 1));
}

@fragment
void main()
{
    color = _Color;
}
