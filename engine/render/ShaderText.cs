/*
 * Holds GLSL source as constant pieces that build on one another. Shared declares the uniforms and
 * the two colour conversions, so it has to stand before Fragment, whose picture and shown call
 * them, and before CoveringFragment, which reads _MainTex. The keywords LinearPicture,
 * LinearTarget and MaskShape choose at compile time what picture and shown do. CoveringVertex
 * passes uv on to CoveringFragment.
 */
namespace Engine;

/// <summary>GLSL that every shader begins with: what the engine sets is declared already.</summary>
static class ShaderText
{
    /// <summary>
    /// Both conversions work out the straight and the curved part of the sRGB curve, and mix takes
    /// one of them for each channel. The max with 0 is needed since pow is undefined for a negative
    /// base, even where its result is dropped. Stored 0.5 gives (0.555 / 1.055) ^ 2.4, about 0.214.
    /// </summary>
    internal const string Shared = """
        uniform sampler2D _MainTex;
        uniform mat4 _ToWorld;          // from the mesh
        uniform mat4 _ToClip;           // from the mesh
        uniform mat4 _View;
        uniform mat4 _Projection;
        uniform vec3 _Eye;
        uniform vec4 _CameraSize;       // pixels of its picture, then 1 by each
        uniform vec4 _Time;             // y: seconds

        vec3 toStored(vec3 light) { return mix(light * 12.92, 1.055 * pow(max(light, vec3(0)), vec3(1 / 2.4)) - 0.055, greaterThan(light, vec3(0.0031308))); }
        vec3 toLight(vec3 stored) { return mix(stored / 12.92, pow((max(stored, vec3(0)) + 0.055) / 1.055, vec3(2.4)), greaterThan(stored, vec3(0.04045))); }

        """;

    /// <summary>
    /// These locations must agree with the attribute numbers set where vertices are bound: UiBuffer
    /// fills 0, 1 and 2 with place, colour and uv, and leaves 3 and 4 off.
    /// </summary>
    internal const string Vertex = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 tint;
        layout(location = 2) in vec2 uv0;
        layout(location = 3) in vec2 uv1;
        layout(location = 4) in vec3 normal;

        """;

    // Canvases blend stored values. Other pictures are brought there, and back for a target that wants light.
    internal const string Fragment = """
        layout(location = 0) out vec4 color;

        vec4 picture(vec2 at)
        {
            vec4 c = texture(_MainTex, at);
        #ifdef LinearPicture
            c.rgb = toStored(c.rgb);
        #endif
            return c;
        }

        vec4 shown(vec4 c)
        {
        #ifdef MaskShape
            if (c.a < 0.1) discard;
        #endif
        #ifdef LinearTarget
            c.rgb = toLight(c.rgb);
        #endif
            return c;
        }

        uniform sampler2DShadow _SunShadows;
        uniform mat4 _ToSunShadows;
        uniform float _SunShadowStrength;
        uniform float _SunShadowPixel;      // its width in units

        // How much of the sun reaches a surface that faces this way
        float sunlight(vec3 place, vec3 facing)
        {
            // So far off the surface that it does not shade itself
            vec3 at = (_ToSunShadows * vec4(place + facing * 2.0 * _SunShadowPixel, 1)).xyz * 0.5 + 0.5;
            if (any(greaterThan(abs(at - 0.5), vec3(0.5)))) return 1.0;

            float lit = 0.0;
            vec2 pixel = 1.0 / vec2(textureSize(_SunShadows, 0));
            for (int i = 0; i < 4; i++) lit += texture(_SunShadows, at + vec3((vec2(i & 1, i >> 1) - 0.5) * pixel, 0));
            return 1.0 - _SunShadowStrength * (1.0 - lit / 4.0);
        }

        """;

    // One triangle over the whole target, as far away as can be: a sky is seen where nothing else is
    internal const string CoveringVertex = """
        out vec2 uv;
        void main()
        {
            uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
            gl_Position = vec4(uv * 2.0 - 1.0, 1, 1);
        }

        """;

    /// <summary>
    /// The uv runs from 0 to 1 over the visible part of the covering triangle. texelFetch neither
    /// wraps nor clamps, so pixelAt does: in a picture 256 wide, 0.5 reads column 128, and 1.0
    /// would be 256 and becomes 255.
    /// </summary>
    internal const string CoveringFragment = """
        in vec2 uv;

        // Without a filter, which makes it much quicker in software
        vec4 pixelAt(vec2 at)
        {
            ivec2 size = textureSize(_MainTex, 0);
            return texelFetch(_MainTex, clamp(ivec2(at * vec2(size)), ivec2(0), size - 1), 0);
        }

        """;
}
