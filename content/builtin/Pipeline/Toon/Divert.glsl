// The tint of slow moments: light parts take the first colour, dark ones the second, each as far as its alpha says.
uniform vec4 _DivertColor, _DivertColor2;
uniform float _Is_UseDivertColor, _Is_UseDivertColor2, _DivertLevel1, _DivertLevel2;

vec3 diverted(vec3 c)
{
    float light = sqrt(dot(c, vec3(0.2126, 0.7152, 0.0722)));
    c = mix(c, _DivertColor.rgb * light, light * _DivertColor.a * _Is_UseDivertColor * _DivertLevel1);
    return mix(c, _DivertColor2.rgb * light, (1.0 - light) * _DivertColor2.a * _Is_UseDivertColor2 * _DivertLevel2);
}
