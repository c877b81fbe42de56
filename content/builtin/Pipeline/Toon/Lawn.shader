// Ground that takes the colours of the scene's terrain map, up to the height that the map reaches.
@property _Color 1,1,1,1
@pass Color

@vertex
out vec3 place;

void main()
{
    place = (_ToWorld * vec4(position, 1)).xyz;
    gl_Position = _ToClip * vec4(position, 1);
}

@fragment
in vec3 place;

uniform vec4 _Color;
uniform sampler2D _TerrainColorMap;
uniform vec4 _ColorMapParam;        // where the map begins, 1 / its width
uniform float _ColorMapStrength, _ColorMapHeight;

void main()
{
    vec3 map = texture(_TerrainColorMap, (place.xz - _ColorMapParam.xy) * _ColorMapParam.z).rgb;
    color = vec4(mix(_Color.rgb, map, _ColorMapStrength * clamp(1.0 + _ColorMapHeight - place.y, 0.0, 1.0)), 1);
}
