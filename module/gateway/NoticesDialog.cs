/*
 * Builds a page and a dot for each announcement by copying templates, with the text filled in at
 * once. Pictures are downloaded and arrive later, through ShowPicture, which fits them into the
 * frame. The dialog owns the decoded ones it shows: _pictures holds them until OnDisabled destroys
 * them.
 */
using System.Globalization;
using Engine;
using Q7B3.UI;
using VTPublic.Notice;
using VTPublic.WebUtil;

namespace Q7B3;

/// <summary>A page for each announcement.</summary>
public class NoticesDialog : GameDialog
{
    const int SecondsForAPicture = 10;

    readonly List<Picture> _pictures = [];

    public static void Open(List<NoticeModel> notices)
    {
        NoticesDialog dialog = Show<NoticesDialog>("UI/Prefabs/Notices/GUI_Notices");
        foreach (NoticeModel notice in notices) dialog.AddPage(notice);
    }

    void AddPage(NoticeModel notice)
    {
        Transform page = Another("Page"), text = page.Child<Transform>("Text/Viewport/Content");
        text.Child<Label>("Heading").Text = notice.Title;
        text.Child<Label>("Date").Text = notice.StartTime > 0 ? notice.GetStartTime().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) : "";
        text.Child<Label>("Body").Text = notice.Content;
        Parts.Get<B3ScrollViewPage>("Pages")!.pageItems.Add(new PageItem { page = page, toggle = Another("Dot").Owner.GetComponent<Toggle>() });

        RawImage place = page.Child<RawImage>("Frame/Picture");
        // The page is complete without its picture: with no web address, or after a failed
        // download, ShowPicture is not reached.
        if (notice.ImageUrl.StartsWith("http", StringComparison.Ordinal)) HttpClient.Get(notice.ImageUrl, reply =>
        {
            if (reply.Error == "") Picture.Decode(reply.Bytes, picture => ShowPicture(place, picture));
        }, SecondsForAPicture);
    }

    Transform Another(string part)
    {
        Transform template = Parts.GetTS(part)!;
        SceneObject copy = EngineObject.Copy(template.Owner, template.Parent);
        copy.Active = true;
        return copy.Transform;
    }

    void ShowPicture(RawImage place, Picture? picture)
    {
        // The picture is null if decoding failed. The reply may also come after the dialog was
        // closed, when the frame is gone or the component is disabled.
        if (picture == null || place == null || !ActiveAndEnabled) return;

        _pictures.Add(picture);
        place.Texture = picture;
        // The frame's height is the limit for the picture's longer side, and the proportions are
        // kept. With a height of 300, a picture of 600 by 400 becomes 300 by 200, and one of 400
        // by 600 becomes 200 by 300.
        place.Transform.SizeDelta = new Vector2(picture.Width, picture.Height) * (place.Transform.SizeDelta.y / Math.Max(picture.Width, picture.Height));
        place.Owner.Active = true;
    }

    protected override void OnDisabled()
    {
        // The images are switched off first, so that none still draws a picture that is being
        // destroyed.
        foreach (RawImage place in Owner.FindAllBelow<RawImage>()) place.Enabled = false;
        foreach (Picture picture in _pictures) EngineObject.Destroy(picture);
    }
}
