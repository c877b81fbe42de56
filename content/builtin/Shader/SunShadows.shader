// How much of the sun reaches what the camera sees.
@pass Resolve

uniform sampler2D _CameraDepthTexture;
uniform mat4 _ClipToWorld;

void main()
{
    vec4 far = _ClipToWorld * vec4(vec3(uv, texture(_CameraDepthTexture, uv).r) * 2.0 - 1.0, 1);
    vec3 place = far.xyz / far.w, facing = normalize(cross(dFdx(place), dFdy(place)));
    color = vec4(sunlight(place, facing * sign(dot(facing, _Eye - place))));
}
