// Grades through a cube of colours.
@property _LUT3D white
@property _Lut3D_Params 0
@property _PostExposure 1
@pass Grade

uniform sampler3D _LUT3D;
uniform vec2 _Lut3D_Params;     // 1 / side, side - 1
uniform float _PostExposure;

void main()
{
    vec3 entry = clamp(toStored(pixelAt(uv).rgb * _PostExposure), 0.0, 1.0);
    color = vec4(texture(_LUT3D, (entry * _Lut3D_Params.y + 0.5) * _Lut3D_Params.x).rgb, 1);
}
