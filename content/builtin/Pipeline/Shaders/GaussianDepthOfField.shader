// Blurs the picture the more, the farther away it is. What is sharp does not bleed into the blur behind it.
@property _CoCParams 10,30,1
@keywords _HIGH_QUALITY_SAMPLING

uniform vec4 _CoCParams;        // where the blur begins, where it is full, its radius
uniform sampler2D _CameraDepthTexture, _ColorTexture, _FullCoCTexture, _HalfCoCTexture;

// Colours at half size are multiplied by their confusion; the weights are divided out again in the end.
vec4 blurred(vec2 way)
{
    float own = texelFetch(_HalfCoCTexture, ivec2(gl_FragCoord.xy), 0).r;
    vec2 d = way * 1.3333 * _CoCParams.z * own / vec2(textureSize(_MainTex, 0));
    vec3 sum = 0.294 * pixelAt(uv).rgb + 0.353 * (texture(_MainTex, uv - d).rgb + texture(_MainTex, uv + d).rgb);
    float weight = 0.294 * own + 0.353 * (texture(_HalfCoCTexture, uv - d).r + texture(_HalfCoCTexture, uv + d).r);
    return vec4(sum / max(weight, 0.0001), own);
}

@pass Confusion
void main()
{
    float z = texelFetch(_CameraDepthTexture, ivec2(gl_FragCoord.xy), 0).r * 2.0 - 1.0;
    float away = (_Projection[3][2] - z * _Projection[3][3]) / (z * _Projection[2][3] - _Projection[2][2]);
    color = vec4(clamp((away - _CoCParams.x) / max(_CoCParams.y - _CoCParams.x, 0.0001), 0.0, 1.0));
}

@pass Halve
layout(location = 1) out vec4 weighted;

void main()
{
#ifdef _HIGH_QUALITY_SAMPLING
    color = vec4(0);
    weighted = vec4(0);
    for (int i = 0; i < 4; i++)
    {
        vec2 at = uv + (vec2(i & 1, i >> 1) - 0.5) * 1.8 * _CameraSize.zw;
        float confusion = texture(_FullCoCTexture, at).r / 4.0;
        color += confusion;
        weighted += texture(_ColorTexture, at) * confusion;
    }
#else
    color = vec4(texture(_FullCoCTexture, uv).r);
    weighted = texture(_ColorTexture, uv) * color.r;
#endif
}

@pass BlurAcross
void main()
{
    color = blurred(vec2(1, 0));
    color.rgb *= color.a;
}

@pass BlurUp
void main()
{
    color = blurred(vec2(0, 1));
    color.rgb *= color.a;
}

@pass Composite
void main()
{
    float confusion = texelFetch(_FullCoCTexture, ivec2(gl_FragCoord.xy), 0).r, weight = texture(_HalfCoCTexture, uv).r;
    vec3 far = texture(_ColorTexture, uv).rgb / max(weight, 0.0001);
    color = vec4(mix(pixelAt(uv).rgb, far, sqrt(confusion) * step(0.004, weight)), 1);
}
