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

#ifdef _HIGH_QUALITY_SAMPLING
const int skip = 1;     // all four pixels below this one
#else
const int skip = 3;     // two of them, across
#endif

// Pixel by pixel: a filter would mix sharp and blurred ones before they are weighted
void main()
{
    color = weighted = vec4(0);
    for (int i = 0; i < 4; i += skip)
    {
        ivec2 at = ivec2(uv * _CameraSize.xy - 0.5) + ivec2(i & 1, i >> 1);
        float confusion = texelFetch(_FullCoCTexture, at, 0).r / float(3 / skip + 1);
        color += confusion;
        weighted += texelFetch(_ColorTexture, at, 0) * confusion;
    }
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
