/*
 * Maps file endings to asset types and to the functions that read them. A bundle asks Of for the
 * kinds of each zip entry and indexes the entry once per kind; Read runs only when the asset is
 * loaded. Readers take bytes, text or tree from the AssetFile and put what is wrong with the
 * content into its Faults.
 */
using StbImageSharp;

namespace Engine;

/// <summary>
/// What the files with one ending load as. A check, where there is one, reads as much as can find faults in the text; the
/// packer runs it, and gives it no assets.
/// </summary>
sealed record AssetKind(string Ending, Type Type, Func<AssetFile, EngineObject?> Read, Action<AssetFile>? Check = null);

/// <summary>All kinds of assets.</summary>
static class AssetKinds
{
    /// <summary>
    /// Both load as SceneObject, so Bundle.FindScene tells a scene from a template by the ending
    /// alone.
    /// </summary>
    internal const string TemplateEnding = ".ui", SceneEnding = ".scene";

    /// <summary>
    /// Endings carry their dot, as Path.GetExtension gives it. A bundle passes over a file whose
    /// ending is not listed. Sprites have no check: ReadSprite needs assets, and the picture's own
    /// line already checks the same bytes.
    /// </summary>
    static readonly AssetKind[] Kinds =
    [
        new(TemplateEnding, typeof(SceneObject), TemplateReader.ReadTemplate, f => TemplateReader.ReadTemplate(f)),
        new(SceneEnding, typeof(SceneObject), TemplateReader.ReadScene, f => TemplateReader.ReadScene(f)),
        new(".data", typeof(DataAsset), DataAsset.Read, f => DataAsset.Read(f)),
        new(".png", typeof(Picture), ReadPicture, CheckPicture),
        new(".png", typeof(Sprite), ReadSprite),
        new(".jpg", typeof(Picture), ReadPicture, CheckPicture),
        new(".jpg", typeof(Sprite), ReadSprite),
        new(".atlas", typeof(SpriteAtlas), SpriteAtlas.Read),
        new(".txt", typeof(TextAsset), ReadText),
        new(".json", typeof(TextAsset), ReadText),
        new(".xml", typeof(TextAsset), ReadText),
        new(".plist", typeof(TextAsset), ReadText),
        new(".ini", typeof(TextAsset), ReadText),
        new(".bytes", typeof(TextAsset), ReadText),
        new(".glsl", typeof(TextAsset), ReadText),
        new(".ttf", typeof(Font), f => new Font(f.Bytes)),
        new(".shader", typeof(Shader), Shader.Read, f => Shader.Read(f)),
        new(".compute", typeof(ComputeProgram), f => new ComputeProgram(f.Path, f.Text)),
        new(".material", typeof(Material), MaterialReader.Read, f => MaterialReader.Read(f)),
        new(".texture", typeof(RenderTexture), RenderTexture.Read, f => RenderTexture.Read(f)),
        new(".cube", typeof(ColorCube), ColorCube.Read, f => ColorCube.Read(f)),
        new(".timeline", typeof(Timeline), Timeline.Read, f => Timeline.Read(f)),
        new(MeshFile.Ending, typeof(Mesh), MeshFile.Read),
        new(MotionFile.Ending, typeof(AnimationClip), MotionFile.Read),
        new(".clip", typeof(AnimationClip), ClipReader.Read, f => ClipReader.Read(f)),
        new(".animator", typeof(AnimatorController), AnimatorController.Read, f => AnimatorController.Read(f)),
        new(".video", typeof(VideoClip), VideoClip.Read, f => VideoClip.Read(f)),
        new(".wav", typeof(AudioClip), ReadClip, f => ReadClip(f)),
        new(".ogg", typeof(AudioClip), ReadClip, f => ReadClip(f)),
        new(".manifest", typeof(BundleManifest), f => new BundleManifest(f.Tree)),
    ];

    /// <summary>A file may load as several kinds: a picture is a sprite, too.</summary>
    internal static IEnumerable<AssetKind> Of(string ending) => Kinds.Where(k => k.Ending.Equals(ending, StringComparison.OrdinalIgnoreCase));

    static Picture? ReadPicture(AssetFile file) => Picture.Load(file.Bytes);

    static void CheckPicture(AssetFile file)
    {
        if (ImageInfo.FromStream(new MemoryStream(file.Bytes)) == null) file.Faults.Add(new TextPlace(file.Path, 1), "this is no picture");
    }

    /// <summary>
    /// Asks for the picture under its own path but with another type, so the sprite shares the
    /// Picture that the bundle keeps instead of decoding the bytes again. A picture of 64 by 32
    /// gives the rect (0, 0, 64, 32) with the pivot in its middle.
    /// </summary>
    static Sprite? ReadSprite(AssetFile file)
    {
        var picture = (Picture?)file.Assets.Find(file.Path, typeof(Picture), new TextPlace(file.Path, 1));
        return picture == null ? null : new Sprite(picture, new Rect(0, 0, picture.Width, picture.Height), new Vector2(0.5f, 0.5f));
    }

    static TextAsset ReadText(AssetFile file) => new(file.Bytes);

    /// <summary>
    /// Damaged sound data becomes a fault and null. Other exceptions pass through to the caller;
    /// Bundle.Load logs them.
    /// </summary>
    static AudioClip? ReadClip(AssetFile file)
    {
        try
        {
            return AudioClip.Read(Path.GetFileName(file.Path), file.Bytes);
        }
        catch (InvalidDataException error)
        {
            file.Faults.Add(new TextPlace(file.Path, 1), error.Message);
            return null;
        }
    }
}
