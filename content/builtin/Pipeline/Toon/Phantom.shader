// An afterimage: a pale shape, stronger at its rim, that goes as _Value falls from 1 to 0.
@property _Value 1

@pass Color queue=3000 depth=test blend=alpha

@vertex
out float rim;

void main()
{
    vec3 place = (_ToWorld * vec4(position, 1)).xyz, sight = normalize(place - _Eye);
    rim = 1.0 - abs(dot(normalize(mat3(_ToWorld) * normal), sight));
    gl_Position = _Projection * (_View * vec4(place + 0.3 * sight, 1));     // behind the athlete himself
}

@fragment
in float rim;
uniform float _Value;

void main()
{
    color = vec4(1.0, 0.85, 0.4, _Value * (0.25 + 0.5 * rim));
}
