/*
 * Turns a material's text into a Material. Read finds the shader first, since the other fields are
 * checked against its properties, then hands each field to Set, which stores the value and says
 * whether it fitted. Set leaves plain numbers and colours to SetNumbers. Repeat comes last, when
 * the textures are in place. Only a missing shader gives null; a bad field adds a fault and the
 * rest of the material stands.
 */
namespace Engine;

/// <summary>
/// Reads a material's text: "shader=Shader/Lit", perhaps "queue=3000", "keywords=_HIGH,_SOFT" and "repeat=true" for its
/// textures, and a value for each property that is not to have the shader's default: numbers, a colour or a texture.
/// </summary>
static class MaterialReader
{
    internal static Material? Read(AssetFile file)
    {
        var fields = file.Tree.Fields;
        int at = file.Tree.FieldAt("shader");
        if (at < 0) { file.Faults.Add(file.Tree.Place, "a material needs a shader"); return null; }
        // The pattern also catches null, so a name that leads to no shader ends the reading here.
        if (file.Assets.Find(fields[at].Value, typeof(Shader), fields[at].Place) is not Shader shader) return null;

        // The constructor names a material after its shader; the empty name replaces that.
        var material = new Material(shader) { Name = "" };
        foreach (var field in fields)
            if (field.Name != "shader" && !Set(material, field, file.Assets)) file.Faults.Add(field.Place, $"{field.Name}={field.Value} does not fit the shader");
        // Waits for the loop, so "repeat" may stand before the textures in the text.
        // "repeat=false" is accepted by Set and changes nothing.
        if (file.Tree.Get("repeat") == "true") Repeat(material);
        return material;
    }

    static void Repeat(Material material)
    {
        // Repeat belongs to the texture, not to the material: whoever else uses the same texture
        // object sees it repeat too. Properties without a living texture are passed over.
        foreach (var property in material.Shader.File.Properties)
            material.Values.GetTexture(property.Name).Living()?.Repeat = true;
    }

    /// <summary>
    /// False makes Read add a fault. The three names in the switch come before the shader's
    /// properties, so a property called "queue" could not be set from a text.
    /// </summary>
    static bool Set(Material material, TextField field, IAssetSource assets)
    {
        switch (field.Name)
        {
            case "queue":
                bool isNumber = TextValues.TryRead(field.Value, out int queue);
                // After an unreadable number the material keeps following the shader's queue.
                if (isNumber) material.Queue = queue;
                return isNumber;
            case "repeat":
                return field.Value is "true" or "false";
            case "keywords":
                // "_HIGH,_SOFT" switches on both. Spaces beside a comma stay part of the keyword,
                // and one that the shader does not know is not reported here.
                foreach (string keyword in field.Value.Split(',')) material.Values.SetKeyword(keyword, true);
                return true;
        }

        var property = material.Shader.File.Properties.Find(p => p.Name == field.Name);
        // Find gives a default value when nothing matches, which shows by its missing name.
        if (property.Name == null) return false;
        if (property.Texture == null) return SetNumbers(material.Values, field);

        // True even when no texture was found, so Read does not add that the field does not fit.
        material.Values.Set(field.Name, (Texture?)assets.Find(field.Value, typeof(Texture), field.Place));
        return true;
    }

    static bool SetNumbers(ShaderValues values, TextField field)
    {
        // A leading # picks the Color overload, anything else is stored as a Vector4, whatever the
        // count of numbers.
        if (field.Value.StartsWith('#'))
        {
            bool isColor = TextValues.TryRead(field.Value, out Color color);
            values.Set(field.Name, color);
            return isColor;
        }

        bool areNumbers = ShaderFile.TryReadNumbers(field.Value, out Vector4 numbers);
        values.Set(field.Name, numbers);
        return areNumbers;
    }
}
