using System.Buffers.Text;
using Engine;

namespace VTPublic.YhSdk.UI.Common;

/// <summary>A picture to be read and typed. It is hidden until a refusal brings one; a press on it fetches another.</summary>
public class PanelCaptcha : YHDialogBehavior
{
    Sprite? _shown;

    InputField Field => Transform.Child<InputField>("InputFieldVerificationCode");

    Image Image => Transform.Child<Transform>("ButtonChangeVerificationCode")[0].Owner.GetComponent<Image>()!;

    /// <summary>What the service knows the picture by.</summary>
    public string? ImgCodeKey { get; private set; }

    public string InputImgCode => Field.Text.Trim();

    protected override void OnCreated() => Transform.OnClick("ButtonChangeVerificationCode", () => YHImplGS.RequestImgCode(reply =>
    {
        if (reply.Accepted()) SetImgCode(reply.Data());
    }));

    /// <summary>False, and the player is told, while it is shown and nothing is typed.</summary>
    internal bool IsAnswered() => !Opening || Field.ReadCode() != null;

    /// <summary>As <see cref="WebReply.Accepted"/>, and shows the picture that a refusal brings.</summary>
    internal bool Accepts(IResult reply)
    {
        if (reply.Code() != Constants.SUCCESS) SetImgCode(reply.Data());
        return reply.Accepted();
    }

    public void SetImgCode(Dictionary<string, object?>? data)
    {
        if (data == null) return;

        string? key = data.GetValueOrDefault("vkey") as string, encoded = data.GetValueOrDefault("img") as string;
        if (string.IsNullOrEmpty(key) || string.IsNullOrEmpty(encoded))
        {
            ImgCodeKey = key;
            return;
        }
        Picture.Decode(Base64.IsValid(encoded) ? Convert.FromBase64String(encoded) : [], picture => Show(key, picture));
    }

    void Show(string key, Picture? picture)
    {
        if (picture == null) YunheLogger.Warn("The captcha is no picture");
        if (picture == null || this == null) return;

        FreePicture();
        _shown = new Sprite(picture, new Rect(0, 0, picture.Width, picture.Height), new Vector2(0.5f, 0.5f));
        (ImgCodeKey, Image.Sprite, Image.Enabled) = (key, _shown, true);
        Open();
    }

    protected override void OnDestroyed() => FreePicture();

    void FreePicture()
    {
        if (_shown == null) return;

        Destroy(_shown.Texture);
        Destroy(_shown);
    }

    public override void Open()
    {
        base.Open();
        Image.Owner.Active = true;
    }

    public override void Close()
    {
        base.Close();
        Field.Text = "";
    }
}
