/*
 * Copies the state of the lights and the fog into the global shader values, where later draws read
 * it. Execute sets sun, ambient light and fog itself, then SetLights packs the near lights into
 * two flat arrays, four floats for each light.
 */
namespace Engine;

/// <summary>Tells shaders of the sun, of the nearest other lights and of the fog.</summary>
public sealed class LightConstantsPass : RenderPass
{
    readonly float[] _places = new float[4 * NearLights.Most], _colors = new float[4 * NearLights.Most];

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        var global = ShaderValues.Global;
        var sun = Light.Sun;
        // Negated, so that it points towards the sun; without a sun both values are zero.
        global.Set("_SunDirection", sun ? (Vector4)(-sun.Transform.Forward) : default);
        global.Set("_SunColor", sun ? sun.LinearColor : default);
        global.Set("_Ambient", Rendering.Ambient);
        global.Set("_FogColor", Rendering.FogColor);
        // Kept above zero, since its inverse is passed on: fog from 10 to 60 gives 1 / 50 = 0.02.
        float length = MathF.Max(Rendering.FogEnd - Rendering.FogStart, 0.001f);
        global.Set("_FogRange", new Vector4(Rendering.FogStart, 1 / length));
        global.SetKeyword("_FOG", Rendering.Fog);
        SetLights(frame.Lights);
    }

    void SetLights(NearLights lights)
    {
        // Entries from Count on keep older values, so shaders must stop at _LightCount.
        for (int i = 0; i < lights.Count; i++)
        {
            var light = lights[i];
            Vector3 place = light.Transform.Position;
            Put(_places, i, new Vector4(place.x, place.y, place.z, 1 / light.Range));
            Put(_colors, i, light.LinearColor);
        }
        var global = ShaderValues.Global;
        global.SetKeyword("_LIGHTS", lights.Count > 0);
        global.Set("_LightCount", lights.Count);
        global.Set("_LightPlaces", _places);
        global.Set("_LightColors", _colors);
    }

    static void Put(float[] into, int place, Vector4 value) => (into[4 * place], into[4 * place + 1], into[4 * place + 2], into[4 * place + 3]) = (value.x, value.y, value.z, value.w);
}
