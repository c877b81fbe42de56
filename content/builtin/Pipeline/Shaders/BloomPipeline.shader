// The steps of the bloom's pyramid. The fast variant follows each.
@property _Threshold 1,0.5,1,0.5
@property _Params 65472
@property _SampleScale 1
@include Shaders/Filters

uniform vec4 _Threshold;        // the threshold, where its knee begins, the knee's width, 1 / (2 * width)
uniform vec4 _Params;           // x: the most light that counts
uniform float _SampleScale;
uniform sampler2D _BloomTex;    // on the way up: the same level from the way down

vec4 bright(vec3 c)
{
    c = min(c, _Params.x);
    float most = max(c.r, max(c.g, c.b)), knee = clamp(most - _Threshold.y, 0.0, _Threshold.z);
    return vec4(c * max(knee * knee * _Threshold.w, most - _Threshold.x) / max(most, 0.0001), 1);
}

@pass Prefilter
void main() { color = bright(steady(_MainTex, uv)); }

@pass PrefilterFast
void main() { color = bright(texture(_MainTex, uv).rgb); }      // one tap between four pixels is their mean

@pass Downsample
void main() { color = vec4(steady(_MainTex, uv), 1); }

@pass DownsampleFast
void main() { color = vec4(box(_MainTex, uv, 1.0), 1); }

@pass Upsample
void main() { color = vec4(tent(_MainTex, uv, _SampleScale) + texelFetch(_BloomTex, ivec2(gl_FragCoord.xy), 0).rgb, 1); }

@pass UpsampleFast
void main() { color = vec4(box(_MainTex, uv, 0.5 * _SampleScale) + texelFetch(_BloomTex, ivec2(gl_FragCoord.xy), 0).rgb, 1); }
