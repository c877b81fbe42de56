/*
 * Applies a list of image and path pairs at start and again on each language event. Every refresh
 * walks the whole list and hands each pair to the installed setter, or to the default one if there
 * is none. The season variant installs its own setter on creation and refreshes again whenever its
 * number is set.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Q7B3.UI;

[Stored]
public class ImageMapper
{
    public B3Image? image;
    public string path = "";

    /// <summary>For authoring tools.</summary>
    public void OnImageChanged() { }
}

/// <summary>Gives images their pictures by path, and again when the language changes.</summary>
public class ImageMapperLink : Component
{
    public List<ImageMapper> imageMappers = [];

    Action<ImageMapper>? m_ImageSetter;

    /// <summary>Takes the place of <see cref="DefaultImageSetter"/>.</summary>
    public void SetImageSetterFunc(Action<ImageMapper>? setter) => m_ImageSetter = setter;

    protected override void OnStarted()
    {
        RefreshImage();
        LanguageManager.Instance.languageUpdateEvent += RefreshImage;
    }

    protected override void OnDestroyed()
    {
        // The manager may be gone before this object, so it is only asked for while it exists.
        if (LanguageManager.HasInstance()) LanguageManager.Instance.languageUpdateEvent -= RefreshImage;
    }

    public void RefreshImage()
    {
        foreach (ImageMapper mapper in imageMappers)
        {
            // An installed setter gets the pair unchecked, even without an image or path; only the
            // default one skips those.
            if (m_ImageSetter != null) m_ImageSetter(mapper);
            else DefaultImageSetter(mapper.image, mapper.path);
        }
    }

    public void DefaultImageSetter(B3Image? image, string imagePath)
    {
        if (image != null && !string.IsNullOrEmpty(imagePath)) image.SetPath(imagePath);
    }
}

/// <summary>Shows the pictures of a season: each "s3" in their paths becomes "s" and its number.</summary>
public partial class PassportImageLink : ImageMapperLink
{
    int m_PassportId;

    [GeneratedRegex(@"s(\d+)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    static partial Regex m_TextureDirRegex { get; }

    protected override void OnCreated() => SetImageSetterFunc(SetImage);

    public void SetPassportId(int passportId)
    {
        m_PassportId = passportId;
        RefreshImage();
    }

    public void SetImage(ImageMapper mapper)
    {
        // Until a number above 0 is set, images stay as they are. With 12, "ui/S3/icons4" gives
        // "ui/s12/icons12": case is ignored and a match inside a word counts. The stored path
        // stays unchanged, so the next number starts from it again.
        if (m_PassportId > 0) DefaultImageSetter(mapper.image, m_TextureDirRegex.Replace(mapper.path, "s" + m_PassportId.ToString(CultureInfo.InvariantCulture)));
    }
}
