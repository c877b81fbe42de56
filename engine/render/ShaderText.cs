namespace Engine;

/// <summary>GLSL that every shader begins with: what the engine sets is declared already.</summary>
static class ShaderText
{
    internal const string Shared = """
        uniform sampler2D _MainTex;
        uniform mat4 _ToWorld;          // from the mesh
        uniform mat4 _ToClip;           // from the mesh
        uniform mat4 _View;
        uniform mat4 _Projection;
        uniform vec3 _Eye;
        uniform vec4 _Time;             // y: seconds

        vec3 toStored(vec3 light) { return mix(light * 12.92, 1.055 * pow(max(light, vec3(0)), vec3(1 / 2.4)) - 0.055, greaterThan(light, vec3(0.0031308))); }
        vec3 toLight(vec3 stored) { return mix(stored / 12.92, pow((max(stored, vec3(0)) + 0.055) / 1.055, vec3(2.4)), greaterThan(stored, vec3(0.04045))); }

        """;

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

    internal const string CoveringFragment = """
        in vec2 uv;

        """;
}
