/*
 * Makes a 1 x 1 texture from a named pixel when one is first asked for; ShaderFile tests defaults
 * against the names, and ShaderProgram binds the result to samplers without a usable texture.
 */
namespace Engine;

/// <summary>One pixel each, for shaders whose texture is missing.</summary>
static class PlainTextures
{
    static readonly Dictionary<string, (byte[] Pixel, GpuTexture? OnGpu)> _all = new()
    {
        ["black"] = ([0, 0, 0, 255], null),
        ["white"] = ([255, 255, 255, 255], null),
        ["grey"] = ([128, 128, 128, 255], null),
        ["clear"] = ([0, 0, 0, 0], null),
        ["normal"] = ([128, 128, 255, 255], null),
    };

    internal static bool Has(string name) => _all.ContainsKey(name);

    internal static GpuTexture Get(string? name)
    {
        name ??= "black";
        var (pixel, texture) = _all[name];
        // A texture that has become invalid is made again from the pixel kept beside it.
        if (texture is { IsValid: true }) return texture;

        texture = new GpuTexture(1, 1, PixelFormat.Rgba8);
        texture.Upload(pixel, []);
        _all[name] = (pixel, texture);
        return texture;
    }
}
