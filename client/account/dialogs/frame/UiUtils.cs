/*
 * Finds controls in a dialog's prefab by path, gives them handlers and texts, and switches buttons
 * between a usable and an unusable state. Nothing is kept here: a path is looked up again on each
 * call, so the calls need no order among themselves. Both pairs of enable and disable methods go
 * through SetUsable and then differ in what they change, the plate's picture or the label's
 * colour.
 */
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>What the dialogs do with their controls.</summary>
public static class UiUtils
{
    /// <summary>In place of all that listened before, the template's own included.</summary>
    public static void OnClick(this Button button, Action call)
    {
        // Clearing first lets a dialog wire the same button at each opening, and one press still
        // runs one handler.
        button.Clicked.Clear(stored: true);
        button.Clicked.Add(call);
    }

    /// <inheritdoc cref="OnClick(Button, Action)"/>
    public static Button OnClick(this Transform parent, string path, Action call)
    {
        Button button = parent.Child<Button>(path);
        button.OnClick(call);
        return button;
    }

    /// <inheritdoc cref="OnClick(Button, Action)"/>
    public static void OnChange(this InputField field, Action<string> call)
    {
        field.Changed.Clear(stored: true);
        field.Changed.Add(call);
    }

    public static void Show(this Transform parent, string path, bool shown) => parent.Child<Transform>(path).Owner.Active = shown;

    /// <param name="values">For "{0}", "{1}" and so on.</param>
    public static void Say(this PubText text, string key, params string[] values) => text.SetKey(key, values.Index().ToDictionary(value => $"{{{value.Index}}}", value => value.Item));

    /// <inheritdoc cref="Say(PubText, string, string[])"/>
    public static void Say(this Transform parent, string path, string key, params string[] values) => parent.Child<PubText>(path).Say(key, values);

    /// <summary>Starts or stops the wheel of a loading dialog.</summary>
    internal static void Spin(this Transform dialog, bool spins)
    {
        Animator wheel = dialog.Child<Animator>("ImageLoadingBg/ImageLoading");
        wheel.Enabled = spins;
        if (spins) wheel.Play("loading");
    }

    /// <summary>Lays a mask right beneath its sibling. Taking it out of its place shifts those behind it.</summary>
    internal static void LayBeneath(this Transform mask, Transform dialog) => mask.Index = mask.Index < dialog.Index ? dialog.Index - 1 : dialog.Index;

    /// <summary>
    /// The field's placeholder has to be a PubText, as the cast throws for another kind of text.
    /// </summary>
    public static PubText GetPlaceHolderComponent(InputField field) => (PubText)field.Placeholder!;

    public static void EnableButton(Button button) => SetPlate(button, true, "Res/ui/img/NewRes/anniu");

    public static void DisableButton(Button button) => SetPlate(button, false, "Res/ui/img9/button_grey");

    static void SetPlate(Button button, bool usable, string picture)
    {
        const float PixelsPerUnit = 200;

        // Comes before the checks below, so a button without an image or sprite still starts or
        // stops taking presses.
        SetUsable(button, usable);
        var image = button.Target as Image;
        if (image == null || image.Sprite == null) return;

        Picture? plate = AssetLoader.LoadAsset<Picture>(picture, "png");
        // The new sprite takes over the border of the image's own sprite, so that the plate
        // stretches as before. If the picture can't be loaded, the old one stays although the
        // button's state has changed.
        if (plate != null) image.OverrideSprite = new Sprite(plate, new Rect(0, 0, plate.Width, plate.Height), Vector2.zero, PixelsPerUnit, image.Sprite.Border);
    }

    public static void EnableSmsButton(Button button) => SetLettering(button, true, new Color(217 / 255f, 60 / 255f, 47 / 255f));

    public static void DisableSmsButton(Button button) => SetLettering(button, false, new Color(131 / 255f, 131 / 255f, 131 / 255f));

    static void SetLettering(Button button, bool usable, Color color)
    {
        SetUsable(button, usable);
        button.Owner.GetComponent<Image>()?.Enabled = false;
        // The label is found even while it is switched off, and there must be one; the image above
        // may be missing.
        button.Owner.FindBelow<Label>(inactive: true)!.Color = color;
    }

    /// <summary>
    /// With the control's own look change off, the picture or colour set by the callers alone shows
    /// the state.
    /// </summary>
    static void SetUsable(Button button, bool usable) => (button.LookChange, button.Interactable) = (LookChange.None, usable);
}
