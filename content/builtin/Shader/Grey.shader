// Takes colour out of a picture.
@property _LuminosityAmount 1
@pass Grey

uniform float _LuminosityAmount;

void main()
{
    vec4 c = texture(_MainTex, uv);
    color = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), _LuminosityAmount), c.a);
}
