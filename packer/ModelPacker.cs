/*
 * Splits a .glb model into assets and one block of text nodes. The constructor does the whole
 * work: it walks the default scene, where ObjectOf builds the nodes and RendererOf adds the
 * meshes, then adds materials with their pictures, then clips. Parts refer to each other by names
 * from NameOf, so a reference may be written before its asset exists. Errors are thrown and caught
 * in Read, so a model is taken whole or not at all; Content then files the assets and the block.
 */
using System.Globalization;
using System.Text;
using Engine;
using SharpGLTF.Schema2;
using Gltf = SharpGLTF.Schema2;

namespace Packer;

/// <summary>
/// Takes a glTF file apart, so that the game need not read it. Its meshes, pictures, materials and clips become assets below
/// the model's path, by their own names; its nodes become a block that has that path as its name.
/// </summary>
sealed class ModelPacker
{
    internal const string Ending = ".glb";

    readonly ContentFile _file;

    internal List<ContentFile> Assets { get; } = [];
    internal TextNode Block { get; }

    /// <summary>None for a file that can't be read.</summary>
    internal static ModelPacker? Read(ContentFile file, Faults faults)
    {
        try
        {
            return new ModelPacker(file, ModelRoot.ParseGLB(file.Read()));
        }
        catch (Exception error) when (error is SharpGLTF.Validation.ModelException or InvalidDataException or ArgumentException or IOException)
        {
            // The library's message may have several lines; a fault is kept to one.
            faults.Add(new TextPlace(file.Source, 1), "this is no model that can be read: " + error.Message.ReplaceLineEndings(" "));
            return null;
        }
    }

    ModelPacker(ContentFile file, ModelRoot model)
    {
        // Has to be set first, as Line and Add take the source and path from it.
        _file = file;
        Block = Line(NodeKind.Named, file.Path);
        // Nodes outside the default scene are left out, while materials and animations below are
        // taken from the whole file, used or not.
        foreach (Node node in model.DefaultScene?.VisualChildren ?? []) Block.Children.Add(ObjectOf(node));
        foreach (Gltf.Material material in model.LogicalMaterials) Add(NameOf(material), ".material", Encoding.UTF8.GetBytes(TextOf(material)));
        foreach (Animation animation in model.LogicalAnimations) Add(NameOf(animation), MotionFile.Ending, MotionFile.Write(ModelParts.ClipOf(animation)));
    }

    /// <summary>
    /// A part without a name gets its type and index, such as "Node2". References have to use this
    /// too, or they would miss unnamed parts.
    /// </summary>
    internal static string NameOf(LogicalChildOfRoot part) => string.IsNullOrEmpty(part.Name) ? part.GetType().Name + part.LogicalIndex : part.Name;

    /// <summary>Tells the asset's path.</summary>
    string Add(string name, string ending, byte[] bytes)
    {
        // The source stays the .glb, so that faults point to it, while Made supplies the bytes
        // that Read would otherwise take from the whole file.
        var asset = new ContentFile(_file.Source, $"{_file.Path}/{name}", ending) { Made = bytes };
        // A mesh and a material may share a name, as their endings differ. Two nodes of one name
        // that both have a mesh are refused, since one would overwrite the other.
        if (Assets.Exists(other => other.Path == asset.Path && other.Ending == ending)) throw new InvalidDataException($"two of its parts would be {name}{ending}");

        Assets.Add(asset);
        return asset.Path;
    }

    TextNode Line(NodeKind kind, string name) => new(kind, name, new TextPlace(_file.Source, 1));

    TextNode ObjectOf(Node node)
    {
        TextNode made = Line(NodeKind.Named, NameOf(node));
        var place = node.LocalTransform.GetDecomposed();
        // Only what differs from the default is written. A translation of 1,2,3 becomes "-1,2,3".
        if (place.Translation != default) made.Set("position", TextOf(ModelParts.Mirror(place.Translation)));
        if (!place.Rotation.IsIdentity) made.Set("rotation", TextOf(ModelParts.Mirror(place.Rotation).eulerAngles));
        // Not mirrored: a flip of the x axis before and after a scale cancels out.
        if (place.Scale != System.Numerics.Vector3.One) made.Set("scale", TextOf(new Vector3(place.Scale.X, place.Scale.Y, place.Scale.Z)));
        if (node.Mesh != null) made.Children.Add(RendererOf(node));
        foreach (Node child in node.VisualChildren) made.Children.Add(ObjectOf(child));
        return made;
    }

    TextNode RendererOf(Node node)
    {
        // Comes before MeshOf, which reads each part's material without asking for null.
        if (node.Mesh.Primitives.Any(part => part.Material == null)) throw new InvalidDataException($"a part of {NameOf(node)} has no material");

        TextNode renderer = Line(NodeKind.Component, node.Skin == null ? nameof(MeshRenderer) : nameof(SkinnedMeshRenderer));
        // Named after the node and not the mesh, so a mesh that two nodes share is written for
        // each of them.
        renderer.Set("mesh", Add(NameOf(node), MeshFile.Ending, MeshFile.Write(ModelParts.MeshOf(node))));
        // One for each part and in their order, which is also the order of the triangle lists in
        // MeshOf.
        renderer.Set("materials", string.Join(' ', node.Mesh.Primitives.Select(part => $"{_file.Path}/{NameOf(part.Material)}")));
        // Joint order matters: the vertices' bone numbers and the bind poses count by it.
        if (node.Skin != null) renderer.Set("bones", string.Join(' ', node.Skin.Joints.Select(NameOf)));
        return renderer;
    }

    /// <summary>A template that wants another look gives the renderer a material of its own.</summary>
    string TextOf(Gltf.Material material)
    {
        // Blending goes first, so a material that is both blended and unlit gets "Veil".
        string shader = material.Alpha == AlphaMode.BLEND ? "Veil" : material.Unlit ? "Flat" : "Character";
        var text = new StringBuilder($"shader=Pipeline/Toon/{shader}\n");
        if (material.FindChannel("BaseColor")?.Texture is { } texture)
        {
            var picture = texture.PrimaryImage.Content;
            // Adds the picture as an asset while the text is being built, and writes its path. It
            // bears the material's name, so a picture used by two materials is stored twice.
            text.Append("_MainTex=").Append(Add(NameOf(material), "." + picture.FileExtension, picture.Content.ToArray())).Append('\n');
            text.Append(shader == "Veil" ? "" : "keywords=_PICTURE\n");
            // Without a sampler, glTF repeats the picture, so only clamping leaves this line out.
            text.Append(texture.Sampler?.WrapS == TextureWrapMode.CLAMP_TO_EDGE ? "" : "repeat=true\n");
        }
        // The strength is multiplied in: a colour of 1,0.5,0 at strength 2 is written as "2,1,0".
        if (!material.Unlit && material.FindChannel("Emissive") is { } glow)
            text.Append("_Emission=").Append(TextOf(new Vector3(glow.Color.X, glow.Color.Y, glow.Color.Z) * glow.GetFactor("EmissiveStrength"))).Append('\n');
        return text.ToString();
    }

    /// <summary>
    /// With the system's culture, a decimal comma could mix with the commas between the numbers.
    /// </summary>
    static string TextOf(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"{v.x},{v.y},{v.z}");
}
